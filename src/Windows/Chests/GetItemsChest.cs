using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Something that lay in a chest. It comes with its back to the player and turns round. Parts of a skin can be doubled once, for a film or for money.</summary>
public sealed class GetItemsChest : BaseBehaviour
{
    const float Arrival = 0.3f, TurnTime = 0.5f, Edge = 90, Around = 180, InviteTime = 0.45f, Inviting = 1.07f;
    const int Invitations = 8;
    const string Page = "treasure_chest_ad_popup";

    [Bind] readonly Node m_rotate = null!;
    [Bind("m_rotate/unknown")] readonly Node unknown = null!;
    [Bind("m_rotate/card")] readonly GetObjectItemWidget card = null!;
    [Bind] readonly Button m_btnDouble = null!;

    TreasureInfoModel? m_rewards;

    public bool CanDouble => m_rewards is { rewardRaiseType: > 0 };

    protected override void OnCreated() => Bind(m_btnDouble, Double);

    protected override void OnEnabled()
    {
        AdRewardLogic.Inst.Register(AdType.Chest);
        Hear(EventManager.Inst.OnDoubleSkinChest, ChangeCount);
    }

    protected override void OnDisabled() => AdRewardLogic.Inst.Unregister(AdType.Chest);

    public void SetBasicInfos(TreasureInfoModel rewards)
    {
        m_rewards = rewards;
        card.Load(UIGetObjectData.ItemsOf([rewards])[0]);
        Node.Scale = Vector2.Zero;
        m_btnDouble.Node.SetActive(false);
        Turn(0);
    }

    public void Play(float delay)
    {
        Node.ScaleTo(1, Arrival).With(Eases.OutBack).After(delay);
        Tweens.Value(0, Around, TurnTime, Turn).On(Node).After(delay + Arrival).Then(Invite);
    }

    void Turn(float angle)
    {
        m_rotate.Scale = new Vector2(MathF.Abs(MathF.Cos(float.DegreesToRadians(angle))), 1);
        unknown.SetActive(angle < Edge);
        card.Node.SetActive(angle >= Edge);
    }

    void Invite()
    {
        m_btnDouble.Node.SetActive(CanDouble);
        m_btnDouble.Node.Scale = Vector2.One;
        m_btnDouble.Node.ScaleTo(Inviting, InviteTime).With(Eases.InOutSine).Repeat(Invitations, backAndForth: true);
    }

    void Double()
    {
        if (m_rewards is not { } reward)
            return;
        var hasFilm = reward.adReceiveNum < reward.adLimitNum && GameData.Inst.Channel != DownloadChannel.HUAWEI;
        if (hasFilm)
            TrackEventManager.TagExpo("1000035", "ad_expo", Page);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAdMsgBox, new AdMsgBoxInfo
        {
            TextValue = hasFilm ? "double_tip3" : $"double_tip{reward.rewardRaiseType}",
            Params = [reward.rewardRaiseCost],
            RightSprite = hasFilm ? Pictures.Load("Textures/Icons/monitor-play-fill") : null,
            FuncOK = () => Raise(reward, hasFilm),
            FuncCancel = () => TellRefused(hasFilm),
            FuncClose = () => TellRefused(hasFilm),
        });
    }

    static void TellRefused(bool film)
    {
        if (film)
            TrackEventManager.TagClick(Page, "treasure_chest_ad_popup_exit_click", "100210");
    }

    static void Raise(TreasureInfoModel reward, bool withFilm)
    {
        if (withFilm)
        {
            TrackEventManager.TagClick(Page, "treasure_chest_ad_click", "100209");
            AdRewardLogic.Inst.PlayAdvert(AdType.Chest, film => SkinBoxLogic.SendSkinChestRewardRaise(reward, film.uuid));
        }
        else if (PlayerData.Inst.CostMoney((MoneyType)(reward.rewardRaiseType - 1), (long)reward.rewardRaiseCost, LackCurrencyTip.Toast))
            SkinBoxLogic.SendSkinChestRewardRaise(reward, null);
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
