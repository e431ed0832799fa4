using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A team before its search: its number to share, the leader, and his partner or room for him.</summary>
public sealed class UITeamReady : TeamWindow, IOpensWith<TeamResponse>
{
    const int CountFrom = 5, LeaderTakes = 3;

    [Bind("Ready/Play")] readonly Button m_play = null!;
    [Bind("Ready/count")] readonly Node count = null!;
    [Bind("Ready/count/Sec")] readonly Text m_sec = null!;
    [Bind("Ready/wait")] readonly Node wait = null!;
    [Bind("terms/way")] readonly Text way = null!;
    [Bind("terms/stake")] readonly Text stake = null!;
    [Bind("Team/Copy")] readonly Button m_roomIDCopy = null!;
    [Bind("Team/Num")] readonly Text m_teamNum = null!;
    [Bind] readonly PrivateRoomHead[] m_heads = null!;

    TeamResponse teamRes = new();
    bool m_isLeader;
    bool m_sending, isAsked;

    protected override void InitComponent()
    {
        foreach (var head in m_heads)
            head.SetTeamMode(true);
        HallManager.Inst.IsAuto = true;
        Bind(m_play, OnPlayDown);
        Bind(m_roomIDCopy, OnClickIDCopy);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        m_sending = false;
        ChatRoom.RoomBreak.Inst.Begin();
    }

    protected override void RemoveEvents() => StopCount();

    /// <summary>Nobody is invited to a team that has ended, or asked whether he leaves it.</summary>
    protected override void BeforeClose()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
        if (isAsked)
            UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        isAsked = false;
    }

    public void Display(TeamResponse team)
    {
        count.SetActive(false);
        StopCount();
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
        m_teamNum.Content = team.teamCode.Length == 6 ? team.teamCode.Insert(3, "\u2004") : team.teamCode;
        ShowTeamType(team.teamType);
        UpdateTeamMembers(team);
    }

    /// <summary>While another page lay over it, the team may have changed or ended.</summary>
    protected override void RedisplayOnce()
    {
        if (GameData.Inst.Team is { teamCode.Length: > 0 } team)
            UpdateTeamMembers(team);
        else
            After(0, OnPlaceLost);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(TeamReadyOP.UPDATE_TEAM_MEMBERS, UpdateTeamMembers);
        Hear(TeamReadyOP.START_TEAM_MATCH, OnSearch);
        Hear(TeamReadyOP.CANCEL_TEAM, OnDissolved);
        Hear(TeamReadyOP.RESET, OnFailed);
        Hear(TeamMatchOP.LEAVETEAM, OnSomebodyLeft);
    }

    void OnSearch()
    {
        m_sending = false;
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITeamMatch, new TeamMatchData(teamRes, TeamMatchType.TEAM));
    }

    void OnDissolved()
    {
        if (!m_isLeader)
            UIManager.Inst.ToastByID("ids_toast_roomcanceled");
        CloseUIForm();
    }

    void OnFailed()
    {
        if (m_sending)
            WindowMotion.Show(count, false);
        m_sending = false;
    }

    void OnSomebodyLeft(TeamResponse team)
    {
        StopCount();
        if (team.Players.FirstOrDefault()?.Idx == OwnId)
            UpdateTeamMembers(team);
        else
            CloseUIForm();
    }

    void UpdateTeamMembers(TeamResponse team)
    {
        teamRes = team;
        var leader = team.Players.FindLast(static player => player.teamCreator);
        var partner = team.Players.FindLast(static player => !player.teamCreator);
        m_isLeader = leader?.Idx == OwnId;
        if (leader != null)
            m_heads[0].SetHeadInfo(leader, leader.Idx, leader.nikeName, team.gamePay);
        var room = new FriendListData(0, GameID.LUDO, team.gameType, team.gameGroup, InviteType.TEAM, team.gamePay, 0, "", team.teamType);
        m_heads[1].SetOtherInfo(partner, partner?.nikeName ?? "", m_isLeader, partner?.Idx ?? 0, room, 1);
        m_play.Node.SetActive(m_isLeader);
        ShowTerms(team);
        StopCount();
        if (leader != null && partner != null)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
            StartCount();
        }
        else if (leader != null && !m_isLeader)
        {
            UIManager.Inst.ToastByID("ids_toast_kickedroom");
            CloseUIForm();
        }
    }

    /// <summary>Whoever came with the team's number reads here what it plays, and what that costs him.</summary>
    void ShowTerms(TeamResponse team)
    {
        way.Content = $"{GameData.Inst.GameTypeToStr(team.gameType)} · {LocalizationManager.GetLocalizationData("match_stake")}";
        stake.Content = $"{team.gamePay:N0}";
    }

    // The start

    void StartCount()
    {
        m_play.Interactable = true;
        WindowMotion.Show(count, true, count);
        WindowMotion.Show(wait, false);
        CountDown(CountFrom + LeaderTakes, ShowTime, inTheDark: true);
    }

    void StopCount()
    {
        CancelScheduled(nameof(CountDown));
        WindowMotion.Show(count, false);
        WindowMotion.Show(wait, true);
        m_play.Interactable = false;
    }

    /// <summary>Both see the seconds go by; the leader's client starts the search.</summary>
    void ShowTime(int left)
    {
        if (left > LeaderTakes)
            m_sec.Content = UISelectLudoPublic.Text(left - LeaderTakes);
        else if (m_isLeader)
            OnPlayDown();
        else if (left == 0)
            // The leader's line is silent. The server tells what becomes of the team when it has waited long enough.
            StopCount();
    }

    void OnPlayDown()
    {
        if (m_sending)
            return;
        m_sending = true;
        CancelScheduled(nameof(CountDown));
        MatchLogic.Inst.StartTeamMatch(OwnId, GameData.Inst.m_teamCode, teamRes.gameType, teamRes.teamType);
    }

    void OnClickIDCopy()
    {
        Clipboard.Text = teamRes.teamCode;
        UIManager.Inst.ToastByID("id_copy_success");
    }

    /// <summary>The back key takes no partner away by a slip.</summary>
    public override bool GoBack()
    {
        if (!WindowMotion.IsShown(count))
            return base.GoBack();
        isAsked = true;
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, "team_is_there", () => Answer(OnCloseBtnDown), () => Answer(null), "table_leave", "stay", "gotit");
        return true;
    }

    void Answer(Action? then)
    {
        isAsked = false;
        then?.Invoke();
    }

    /// <summary>The window stays until the server has let go.</summary>
    protected override void OnCloseBtnDown()
    {
        var code = GameData.Inst.m_teamCode;
        if (string.IsNullOrEmpty(code) || !HallNet.Inst.IsOpen())
            CloseUIForm();
        else if (m_isLeader)
            MatchLogic.Inst.CancelTeam(OwnId, code, teamRes.gameType, teamRes.teamType);
        else
            MatchLogic.Inst.LeaveTeam(OwnId, code, teamRes.gameType, teamRes.teamType);
    }

    protected override void LostNet()
    {
        m_sending = false;
        base.LostNet();
    }

    protected override void Leave() => CloseUIForm();
}
