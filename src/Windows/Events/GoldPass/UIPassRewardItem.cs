using System.Globalization;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>A level of the pass: its number, its prizes, and the way to have it now.</summary>
public sealed class UIPassRewardItem : BaseBehaviour
{
    const float Burst = 0.4f;

    [Bind] readonly Image m_lvImage = null!;
    [Bind("m_lvImage/text")] readonly Text m_lvNum = null!;
    [Bind] readonly Image above = null!;
    [Bind] readonly Image below = null!;
    [Bind] readonly Button m_uplevelBtn = null!;
    [Bind] readonly PassRewardItem passItem = null!;
    [Bind] readonly PassRewardItem freeItem = null!;

    int m_level, m_levelSpends, m_seasonId;

    protected override void OnCreated() => Bind(m_uplevelBtn, () =>
    {
        UIDataMgr.UIEventPass.Tell(EventPassOp.CLOSEDESC);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPassLvUpTips, (m_levelSpends, m_seasonId));
    });

    protected override void OnEnabled() => Hear(EventManager.Inst.EventPassUpLevel, OnUpLevel);

    public void SetBasicInfo(AccountRewardModels info, AccountGoldPass account, GoldPassConfig config)
    {
        (m_level, m_levelSpends, m_seasonId) = (info.level.Value, config.levelSpends.Value, config.id.Value);
        var own = account.level.Value;
        var isReached = m_level <= own;
        m_lvNum.Content = m_level.ToString(CultureInfo.InvariantCulture);
        m_lvImage.Fill = isReached ? "saffron" : "plate";
        m_lvImage.Shadow = isReached ? "drop 0 6 0 #C9650A" : "drop 0 6 0 #072A45";
        m_lvNum.OutlineColor = isReached ? new SkiaSharp.SKColor(0xC9, 0x65, 0x0A) : null;
        above.Node.SetActive(m_level > 0);
        above.Fill = isReached ? "bar" : "#04203880";
        below.Node.SetActive(m_level < config.maxLevel.Value);
        below.Fill = m_level < own ? "bar" : "#04203880";
        m_uplevelBtn.Node.SetActive(m_level == own + 1);
        passItem.SetInfo(true, info, account, m_seasonId);
        freeItem.SetInfo(false, info, account, m_seasonId);
    }

    /// <summary>The level that was bought opens, and then it is celebrated.</summary>
    void OnUpLevel(JsonNode reply)
    {
        if (!m_uplevelBtn.Node.ActiveSelf)
            return;
        m_uplevelBtn.Node.SetActive(false);
        m_lvImage.Node.ScaleTo(1.3f, Burst).Repeat(2, backAndForth: true);
        After(Burst, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPassLevelLock, reply));
    }
}
