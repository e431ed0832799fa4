using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The gold pass in the tab of events: how far the player is, whether a prize waits, or that the season is over.</summary>
public sealed class UIGoldPassLevel : EventItem
{
    /// <summary>Seconds until the next season is asked for again.</summary>
    const float Patience = 3;

    [Bind] readonly Text season = null!;
    [Bind] readonly Text level = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind("progress/text")] readonly Text experience = null!;
    [Bind] readonly Node mark = null!;
    [Bind] readonly Node goldPassStateOver = null!;

    GoldPassState m_currentState;
    bool m_sending;

    protected override void OnEnabled()
    {
        m_sending = false;
        Hear(EventManager.Inst.GoldPassLevelState, _ => Show());
        Hear(EventManager.Inst.languageChanged, _ => Show());
        Show();
    }

    void Show()
    {
        var data = GoldPassMode.Instance.data;
        m_currentState = GoldPassMode.Instance.State;
        mark.SetActive(m_currentState == GoldPassState.ReceiveReward);
        goldPassStateOver.SetActive(m_currentState == GoldPassState.SeasonOver);
        season.Content = GoldPassMode.Instance.isBuyPass.fSeasonId.Value is > 0 and var number ? TextFormat.Fill(LocalizationManager.GetLocalizationData("eventpass_season"), number) : "";
        level.Content = data.level.Value.ToString(CultureInfo.InvariantCulture);
        var whole = data.levelExp.Value;
        bar.FillAmount = whole > 0 ? (float)data.experience.Value / whole : 0;
        experience.Content = string.Create(CultureInfo.InvariantCulture, $"{data.experience.Value:N0} / {whole:N0}");
    }

    /// <summary>The next season follows at once.</summary>
    protected override void OnUpdate()
    {
        if (m_sending || GoldPassMode.Instance.data.endTimeSpan.Value <= 0 || GoldPassMode.Instance.GetGoldPassLeftTime() >= -0.5f)
            return;
        Show();
        m_sending = true;
        PlazaHttpRequest.Inst.GetNextGoldPass();
        After(Patience, () => m_sending = false);
    }

    protected override void OnClickEvent()
    {
        if (m_currentState is GoldPassState.SeasonOver or GoldPassState.None)
        {
            UIManager.Inst.ToastByID("ids_toast_goldpassexpired");
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TrackEventManager.Tag("1000026", "res_click", "events", 1, "res_id", $"{GoldPassMode.Instance.data.level.Value}", "res_name", "EventPass");
    }
}
