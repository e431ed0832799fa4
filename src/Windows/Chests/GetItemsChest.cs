using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Something that lay in a chest. Parts of a skin can be doubled once, for a film or for diamonds.</summary>
public sealed class GetItemsChest : BaseBehaviour
{
    [Bind] readonly GetObjectItemWidget card = null!;
    [Bind] readonly Button m_btnDouble = null!;

    TreasureInfoModel? m_rewards;

    protected override void OnCreated() => Bind(m_btnDouble, Double);

    protected override void OnEnabled()
    {
        AdRewardLogic.Inst.Register(AdType.Chest);
        EventManager.Inst.OnDoubleSkinChest += ChangeCount;
    }

    protected override void OnDisabled()
    {
        AdRewardLogic.Inst.Unregister(AdType.Chest);
        EventManager.Inst.OnDoubleSkinChest -= ChangeCount;
    }

    public void SetBasicInfos(TreasureInfoModel rewards)
    {
        m_rewards = rewards;
        card.Load(UIGetObjectData.ItemsOf([rewards])[0]);
        m_btnDouble.Node.SetActive(rewards.rewardRaiseType > 0);
    }

    void Double()
    {
        if (m_rewards is not { } reward)
            return;
        var hasFilm = reward.adReceiveNum < reward.adLimitNum && GameData.Inst.Channel != DownloadChannel.HUAWEI;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAdMsgBox, new AdMsgBoxInfo
        {
            TextValue = hasFilm ? "double_tip3" : "double_tip2",
            Params = [reward.rewardRaiseCost],
            RightSprite = hasFilm ? Pictures.Load("Textures/Icons/monitor-play-fill") : null,
            FuncOK = () =>
            {
                if (hasFilm)
                    AdRewardLogic.Inst.PlayAdvert(AdType.Chest, film => SkinBoxLogic.SendSkinChestRewardRaise(reward, film.uuid));
                else if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, (long)reward.rewardRaiseCost, LackCurrencyTip.Toast))
                    SkinBoxLogic.SendSkinChestRewardRaise(reward, null);
            },
        });
    }

    void ChangeCount(int more, int rewardId)
    {
        m_btnDouble.Node.SetActive(false);
        if (m_rewards is not { } reward || reward.rewardId != rewardId)
            return;
        reward.rewardCount += more;
        reward.rewardRaiseType = 0;
        card.Load(UIGetObjectData.ItemsOf([reward])[0]);
        card.Node.Scale = new(1.3f);
        card.Node.ScaleTo(1, 0.5f).With(Eases.OutBack);
    }
}
