using Game;
using Vorna.Engine;

namespace Vorna;

/// <summary>One prize of a level: closed, to collect, collected, or still to come.</summary>
public sealed class PassRewardItem : BaseBehaviour
{
    const float Faded = 0.5f;

    [Bind("prize")] readonly AlphaGroup prize = null!;
    [Bind("prize/m_reward")] readonly Image m_reward = null!;
    [Bind("prize/m_head")] readonly HeadInfo m_head = null!;
    [Bind("prize/m_num")] readonly Text m_num = null!;
    [Bind("prize/m_loading")] readonly Node m_loading = null!;
    [Bind] readonly Node m_lock = null!;
    [Bind] readonly Node m_collected = null!;
    [Bind] readonly Node collect = null!;
    [Bind("collect/amount")] readonly Text aboveCollect = null!;

    int m_rewardType, m_value, m_propType, sourceId, m_lv, m_seasonId;
    bool isCanCollect, m_isBuy;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnClickDown);

    /// <param name="isPass">The prize of the pass, not the one for everybody.</param>
    public void SetInfo(bool isPass, AccountRewardModels info, AccountGoldPass account, int seasonId)
    {
        (m_lv, m_seasonId, m_isBuy) = (info.level.Value, seasonId, isPass);
        var status = isPass ? info.passStatus.Value : info.status.Value;
        isCanCollect = m_lv == (isPass ? account.FindEventCollectIndex() : account.FindFreeCollectIndex());
        m_lock.SetActive(isPass && !account.isBuy.Value);
        m_collected.SetActive(status == 1);
        collect.SetActive(isCanCollect);
        prize.Alpha = status == 1 ? Faded : 1;
        var card = GetComponent<Image>()!;
        card.Style = isCanCollect ? "row self" : "card";
        card.Fill = isPass && !isCanCollect ? "quality-4" : "";
        var (type, value, source, url, prop) = isPass
            ? (info.passRewardType, info.passRewardValue, info.passRewardSourceId, info.passRewardUrl, info.passPropType)
            : (info.rewardType, info.rewardValue, info.rewardSourceId, info.rewardUrl, info.propType);
        (m_rewardType, m_value, sourceId, m_propType) = (type.Value, value.Value, source.Value, prop.Value);
        Show((LocalAssetType)type.Value, value.Value, url.Value);
    }

    void Show(LocalAssetType type, int value, string url)
    {
        aboveCollect.Content = m_num.Content = type == LocalAssetType.Skin ? LocalizationManager.GetLocalizationData("reward_skin")
            : type is >= LocalAssetType.Chest1 and <= LocalAssetType.Chest4 ? LocalizationManager.GetLocalizationData(RewardPicture.ChestName(type))
            : RewardKind.Of(type).AmountOf(value, value);
        m_num.Node.SetActive(!isCanCollect);
        var isFrame = type == LocalAssetType.HeadFrame;
        m_head.Node.SetActive(isFrame);
        m_reward.Hide();
        m_loading.SetActive(false);
        if (isFrame)
            m_head.ShowMe(sourceId);
        else
            GameRewardsMgr.Inst.GetRewardSprite(m_reward, m_loading, url, type, value, m_propType);
    }

    void OnClickDown()
    {
        if (isCanCollect)
        {
            UIDataMgr.UIEventPass.Tell(EventPassOp.SHOWMASK, true);
            PlazaHttpRequest.Inst.GetGoldPassReceiveReward(m_lv, m_isBuy, m_seasonId);
        }
        else if ((GoldPassRewardType)m_rewardType is var type && type is GoldPassRewardType.Skin or GoldPassRewardType.Head)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGoldPassPreview, (type, sourceId, type == GoldPassRewardType.Skin && m_isBuy && m_lv == 0, type == GoldPassRewardType.Skin && m_isBuy));
        else if (RewardKind.Of((LocalAssetType)m_rewardType).Say(m_value, m_propType) is { } words)
            UIDataMgr.UIEventPass.Tell(EventPassOp.SETDESCPOS, Node, words);
    }
}
