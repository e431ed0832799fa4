using System.Collections;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Two teams find each other; then it leads to the table.</summary>
public sealed class UITeamMatch : TeamWindow, IOpensWith<TeamMatchData>
{
    const float CloseBack = 8, MeetTime = 1, StartTime = 0.5f;
    const int Players = 4;

    [Bind] readonly TeamMatchingHead[] m_heads = null!;
    [Bind("Info")] readonly MatchInfoItem m_matchInfoItem = null!;
    [Bind("Team/vfxGold")] readonly Node vfxGold = null!;

    readonly List<int> m_insedPlayersId = [];
    TeamMatchData? m_teamMatchData;
    TeamResponse m_selfInfo = new();

    /// <summary>The table that the player is being led to.</summary>
    TeamStartResponse? found;

    double m_openTime;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.onApplicationResume, OnResume);
        Hear(TeamMatchOP.SETINFO, SetInfo);
        Hear(TeamMatchOP.PLAYER_MATCHED, OnPlayerMatched);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        m_close.Node.SetActive(false);
        vfxGold.SetActive(false);
        if (!HallNet.Inst.IsOpen())
            UIManager.Inst.ShowBigLoading();
    }

    protected override void RemoveEvents()
    {
        StopRoutines();
        Connect();
    }

    public void Display(TeamMatchData arg)
    {
        MusicManager.Inst.StopPlayMusic();
        SetInfo(arg);
    }

    /// <summary>While another page lay over it, others may have come, or the search has ended.</summary>
    protected override void RedisplayOnce()
    {
        MusicManager.Inst.StopPlayMusic();
        if (m_teamMatchData is { } data && GameData.Inst.Team is { } team)
            SetInfo(new TeamMatchData(team, data.Type));
        else
            After(0, OnPlaceLost);
    }

    /// <summary>News without players keep those who are here.</summary>
    void SetInfo(TeamMatchData data)
    {
        m_teamMatchData = data;
        if (data.Reply.Players.Count > 0)
            m_selfInfo = data.Reply;
        var room = LDGameManager.Inst.RoomInfo;
        (room.playerNum, room.roomType) = (Players, (ChessGame.RoomType)m_selfInfo.gameType);
        m_matchInfoItem.SetBasicInfos(GameData.Inst.GetRankInfo(2, m_selfInfo.gamePay * 2L), m_selfInfo.gamePay);

        m_insedPlayersId.Clear();
        var order = OrderFor(m_selfInfo.Players.FindIndex(static player => player.Idx == OwnId));
        for (var i = 0; i < m_heads.Length; i++)
        {
            var player = m_selfInfo.Players.ElementAtOrDefault(order[i]);
            m_heads[i].SetOtherInfo(player, false);
            if (player != null)
                m_insedPlayersId.Add(player.Idx);
        }

        ShowTeamType(m_selfInfo.teamType);
        m_openTime = Clock.RealTime;
        CancelScheduled(nameof(ShowClose));
        if (data.Type == TeamMatchType.QUICK)
            ShowClose();
        else
            AfterIfSeen(CloseBack, ShowClose);
    }

    /// <summary>The player comes first, then his partner, then the other team.</summary>
    static int[] OrderFor(int own) => own switch
    {
        1 => [1, 0, 2, 3],
        2 => [2, 3, 0, 1],
        3 => [3, 2, 0, 1],
        _ => [0, 1, 2, 3],
    };

    void ShowClose() => WindowMotion.Show(m_close.Node, true, m_close.Node);

    void OnResume(int seconds)
    {
        if (m_teamMatchData?.Type != TeamMatchType.TEAM)
            return;
        AfterIfSeen(Math.Max(0, CloseBack - (float)(Clock.RealTime - m_openTime)), ShowClose);
    }

    // The start

    void OnPlayerMatched(TeamStartResponse start)
    {
        var room = LDGameManager.Inst.RoomInfo;
        (room.playerNum, room.MatchType) = (Players, MatchType.TEAM);
        CancelScheduled(nameof(ShowClose));
        WindowMotion.Show(m_close.Node, false);
        var order = OrderFor(start.Players.FindIndex(static player => player.Idx == OwnId));
        if (start.Players.Exists(player => !m_insedPlayersId.Contains(player.Idx)))
        {
            for (var i = 0; i < m_heads.Length; i++)
                m_heads[i].SetOtherInfo(start.Players.ElementAtOrDefault(order[i]), true);
        }
        found = start;
        StartRoutine(GoToTable());
    }

    IEnumerator GoToTable()
    {
        foreach (var head in m_heads)
            head.Play();
        yield return Wait.Seconds(MeetTime);
        vfxGold.SetActive(true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.READY_GO);
        yield return Wait.Seconds(StartTime);
        Connect();
    }

    /// <summary>The stake is paid: also whoever turns to another page in the last moment comes to the table.</summary>
    void Connect()
    {
        if (found is { } table && PlayerData.Inst.IsLogined)
        {
            LDGameManager.Inst.TicketToken = table.Token;
            LDGameManager.Inst.RoomInfo.roomId = table.Roomid;
            GameNet.Inst.StartConnect(table.Host);
        }
        found = null;
    }

    // Leaving

    /// <summary>The window stays until the server has let go. On a dead line it has done so already.</summary>
    protected override void OnCloseBtnDown()
    {
        var team = m_selfInfo;
        if (!HallNet.Inst.IsOpen())
            CloseUIForm();
        else if (m_teamMatchData?.Type == TeamMatchType.TEAM)
            MatchLogic.Inst.CancelTeamMatch(OwnId, team.gamePay, team.gameType, team.teamType);
        else
            MatchLogic.Inst.CancelQuickMatch(OwnId, team.teamCode, team.gamePay, team.gameGroup, (int)GameID.LUDO, team.gameType, team.teamType);
    }

    /// <summary>The back key does what the button does, and nothing while there is none.</summary>
    public override bool GoBack()
    {
        if (m_close.Node.ActiveSelf)
            OnCloseBtnDown();
        return true;
    }

    protected override void Leave()
    {
        OnCloseBtnDown();
        CloseUIForm();
    }
}
