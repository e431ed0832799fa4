using GameHall;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>The way into the race while its event runs.</summary>
public sealed class UIGameGankMode : Component
{
    /// <summary>Seconds. The hall is seen first.</summary>
    const float AskDelay = 0.1f;

    [Bind] readonly Text m_txtTime = null!;
    [Bind] readonly Button m_btnGankEnter = null!;

    protected override void OnCreated() => m_btnGankEnter.onClick.Add(OnClickEnterGankMode);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.GetGankGameConfig, UpdateGankInfo);
        Hear(EventManager.Inst.languageChanged, _ => UpdateState());
        GuideManager.Inst.StartGuide(GuideType.WEAK_GUIDE_GANK_MAIN_SHOW, 1);
        After(AskDelay, HallNet.Inst.SendGankGameConfigRequest);
        UpdateState();
    }

    void UpdateGankInfo(GankGameConfigResponse reply) => UpdateState();

    void UpdateState()
    {
        var race = GameData.Inst.gameGankInfo;
        var now = TimeHelper.ServerSeconds;
        WindowMotion.Show(m_btnGankEnter.Node, race is { startTime: > 0 } && now >= race.startTime && now <= race.endTime, m_btnGankEnter.Node);
        m_txtTime.Content = DatesOf(race);
    }

    /// <summary>From the first day to the last.</summary>
    public static string DatesOf(GankGameConfig? race) =>
        race == null ? "" : TimeHelper.Range(TimeHelper.ToLocalDateTime(race.startTime, second: true), TimeHelper.LastDayBefore(race.endTime, second: true));

    static void OnClickEnterGankMode()
    {
        var room = LDGameManager.Inst.RoomInfo;
        var mode = room.playerNum == 2 ? GameMode.PELMARI_1v1 : GameMode.PELMARI_4P;
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectGank, new SelectLudoData(false, room.playerNum, room.bet, mode, 0, 0, GameType.Gank, SelectLudoType.PUBLIC));
        TrackEventManager.Tag("1000024", "button_click", "gank_mode", 1);
    }
}
