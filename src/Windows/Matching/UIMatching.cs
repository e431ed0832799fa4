using System.Collections;
using Common;
using GameHall;
using Vorna.Engine;
using ErrorCode = GameHall.ErrorCode;
using PlayerShowInfo = GameHall.PlayerShowInfo;

namespace Vorna;

/// <summary>The seats of a public game fill up; then it leads to the table.</summary>
public sealed class UIMatching : WaitingForPlayers
{
    const int LostLineTime = 20;

    /// <summary>The way out lies where the way in was: whoever taps twice doesn't leave at once.</summary>
    const double SecondTap = 0.4;

    const float CloseBack = 10, MeetTime2 = 1.1f, MeetTime4 = 1, StartTime = 1, EffectEnd = 0.5f;

    [Bind("Close")] readonly Button m_close = null!;
    [Bind("title")] readonly Text title = null!;
    [Bind("Player2")] readonly Node m_2p = null!;
    [Bind("Player4")] readonly Node m_4p = null!;
    [Bind] readonly MatchingHead[] m_2MatchinghedInfoList = null!;
    [Bind] readonly MatchingHead[] m_4MatchinghedInfoList = null!;
    [Bind("Info/2")] readonly MatchInfoItem m_2Info = null!;
    [Bind("Info/4")] readonly MatchInfoItem m_4Info = null!;
    [Bind("vfx2")] readonly Node matchVfx2 = null!;
    [Bind("vfx4")] readonly Node matchVfx4 = null!;
    [Bind("Player2/badge")] readonly Node badge2 = null!;
    [Bind("Player4/badge")] readonly Node badge4 = null!;

    readonly List<PlayerShowInfo> m_playerInfos = [];
    MatchGameRequest? m_request;

    /// <summary>The table that the player is being led to.</summary>
    MatchGameStartResponse? found;

    double openedAt;

    static int OwnId => PlayerData.Inst.id;

    bool IsTwo => m_request?.playerNum == 2;

    MatchingHead[] Seats => IsTwo ? m_2MatchinghedInfoList : m_4MatchinghedInfoList;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<MatchGameInfoResponse>(Command.MatchGameInfo, OnPlayerMatchInfoRes);
        Hear<MatchGameStartResponse>(Command.MatchGameStart, OnPlayerMatched);
        Hear(EventManager.Inst.GamePunishedRes, GamePunishedRes);
        Hear(MatchOP.SET_INFO, SetInfo);
        Hear(MatchOP.MATCHFAIL, ReportRefusal);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LDGameManager.Inst.OnQuitRoom(false);
    }

    protected override void RemoveEvents()
    {
        StopRoutines();
        Connect();
        m_playerInfos.Clear();
    }

    /// <summary>While another page lay over it, the line may have broken: then the search is over, or has led to a game.</summary>
    protected override void RedisplayOnce()
    {
        MusicManager.Inst.StopPlayMusic();
        ShowClose();
        if (m_request == null || MatchLogic.Inst.IsSearching)
            return;
        UIMain.AskAboutRunningGame();
        After(0, CloseUIForm);
    }

    protected override void UpdateInfo() => MusicManager.Inst.StopPlayMusic();

    void SetInfo(int bet, MatchGameRequest request)
    {
        (m_request, openedAt) = (request, Clock.RealTime);
        title.Key = IsTwo ? "match_2_players" : "match_4_players";
        m_2p.SetActive(IsTwo);
        m_4p.SetActive(!IsTwo);
        matchVfx2.SetActive(false);
        matchVfx4.SetActive(false);
        ShowClose();

        Seats[0].SetMyselfInfo();
        foreach (var seat in Seats.Skip(1))
            seat.SetOtherDefaultInfo();

        m_2Info.Node.SetActive(IsTwo);
        m_4Info.Node.SetActive(!IsTwo);
        (IsTwo ? m_2Info : m_4Info).SetBasicInfos(GameData.Inst.GetRankInfo(request.playerNum, (long)bet * request.playerNum), bet);
    }

    // Players come

    void OnPlayerMatchInfoRes(MatchGameInfoResponse res)
    {
        if (m_request == null || res.isPrivate == 1)
            return;
        var isFull = res.Players.Count >= m_request.playerNum;
        CancelScheduled(nameof(ShowClose));
        if (isFull)
        {
            WindowMotion.Show(m_close.Node, false);
            AfterIfSeen(CloseBack, ShowClose);
        }
        else
            ShowClose();

        m_playerInfos.Clear();
        m_playerInfos.AddRange(res.Players.Where(player => player.Idx != OwnId));
        if (!IsTwo)
        {
            for (var i = 1; i < Seats.Length; i++)
                Seats[i].SetOtherInfo(m_playerInfos.ElementAtOrDefault(i - 1));
        }
        else
        {
            Seats[1].SetOtherInfo(m_playerInfos.LastOrDefault());
        }
    }

    /// <summary>Nobody has to wait without a way out when the start does not come.</summary>
    void ShowClose() => WindowMotion.Show(m_close.Node, true, m_close.Node);

    void OnPlayerMatched(MatchGameStartResponse res)
    {
        if (m_request == null || res.isPrivate == 1)
            return;
        CancelScheduled(nameof(ShowClose));
        WindowMotion.Show(m_close.Node, false);
        PlazaHttpRequest.Inst.SendMatchEnterStatistic(res.Roomid, MatchLogic.Inst.StopWatch(res.Roomid, 0));
        found = res;
        StartRoutine(GoToTable());
    }

    IEnumerator GoToTable()
    {
        var seats = Seats;
        foreach (var seat in seats)
            seat.Play();
        yield return Wait.Seconds(IsTwo ? MeetTime2 : MeetTime4);

        (IsTwo ? matchVfx2 : matchVfx4).SetActive(true);
        (IsTwo ? badge2 : badge4).ScaleTo(1.3f, 0.18f).With(Eases.OutQuad).Repeat(2, backAndForth: true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.READY_GO);
        yield return Wait.Seconds(StartTime);

        Connect();
        yield return Wait.Seconds(EffectEnd);
        foreach (var seat in seats)
            seat.Stop();
    }

    /// <summary>The stake is paid: also whoever turns to another page in the last moment comes to the table.</summary>
    void Connect()
    {
        if (found is { } table && PlayerData.Inst.IsLogined)
            GameNet.Inst.StartConnect(table.Host, table.hostExtra);
        found = null;
    }

    // Leaving

    /// <summary>The window stays until the server has let go. On a dead line it has done so already.</summary>
    protected override void OnCloseBtnDown()
    {
        if (Clock.RealTime < openedAt + SecondTap)
            return;
        if (HallNet.Inst.IsOpen())
            MatchLogic.Inst.SendCancelMatch();
        else
            MatchLogic.Inst.OnMatchCancel();
    }

    void ReportRefusal(ErrorCode? code, CustomToast? toast)
    {
        // The punishment says for itself how long it lasts.
        if (code == ErrorCode.QuitGamePunish)
            return;
        if (code == ErrorCode.MatchGameFaildInmatch && toast == null)
        {
            UIMain.AskAboutRunningGame();
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMatching);
            return;
        }
        var own = toast?.Content;
        ShowNote(
            string.IsNullOrEmpty(own)
                ? new MsgBoxInfo { MsgValueFrom = MsgValueFrom.Toast, TextValue = code == ErrorCode.AccountBeFrozen ? "ids_toast_account_frozen" : "ids_toast_matchFail" }
                : new MsgBoxInfo { MsgValueFrom = MsgValueFrom.None, TextValue = own },
            () =>
            {
                if (toast != null)
                    UIMain.AskAboutRunningGame();
                Leave(true);
            });
    }

    void GamePunishedRes(long punishEndTime) => ShowNote(
        new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = "ids_toast_leave_game_punished",
            Params = [TimeHelper.ConvertTimeStampToTimeSpan(punishEndTime, "00:00") ?? ""],
        },
        () => Leave(false));

    static void ShowNote(MsgBoxInfo info, Action then)
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        (info.MsgBoxType, info.FuncOK) = (MsgBoxType.OK, then);
        UIManager.Inst.ShowMsgBox(info);
    }

    static void Leave(bool animated)
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMatching, null, animated);
        MatchLogic.Inst.SendCancelMatch();
    }

    // The line

    protected override void OnReConnectStart()
    {
        if (!HasQuestion)
            UIManager.Inst.ShowBigLoading(LostLineTime, true, "ids_toast_reconnect", TellLost);
    }

    /// <summary>The player reads something already, or hears from the line to the table, which speaks for itself.</summary>
    static bool HasQuestion => UIManager.Inst.ExistUIs(UIDataMgr.UIMsgBox, UIDataMgr.UISelect, UIDataMgr.UIReconnect, UIDataMgr.UIReconnectBox);

    /// <summary>By now the server has given the place among the waiting players away.</summary>
    static void TellLost()
    {
        if (!HasQuestion)
            ShowNote(new MsgBoxInfo { MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_noNet" }, MatchLogic.Inst.OnMatchCancel);
    }

    protected override void OnPlaceLost()
    {
        if (MatchLogic.Inst.IsSearching)
            return;
        MatchLogic.Inst.SendCancelMatch();
        TellLost();
    }
}
