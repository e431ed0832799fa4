using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who has given most in the room during the last seven days, and how much all have given together.</summary>
public sealed class UIRoomRank : MovePopup
{
    const int SixDaysBefore = -6;

    [Bind] readonly Text m_score = null!;
    [Bind] readonly Text m_time = null!;
    [Bind] readonly Text m_title = null!;
    [Bind] readonly Button m_textNode = null!;
    [Bind] readonly Node m_tips = null!;
    [Bind] readonly Node own = null!;
    [Bind("own/m_myRank")] readonly RoomRankItem m_myRank = null!;
    [Bind] readonly Button m_helpBtn = null!;
    [Bind] readonly List m_viewRefresh = null!;

    List<ClientMemberContrib> members = [];
    Action<int>? m_loadCallback;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        m_viewRefresh.Rows(() => members, static member => member.GetUserId(), static (RoomRankItem row, ClientMemberContrib member) => row.RefreshItem(member));
        m_viewRefresh.OnPull(done =>
        {
            m_loadCallback = done;
            RoomLogic.Inst.RequestContribRank();
        }, null);
        Bind(m_helpBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomRankRule));
        Bind(m_textNode, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGlobalRoomRank));
    }

    protected override void RegisterEvents() => Hear(Room.roomContribRank, RefreshView);

    protected override void Ask() => RoomLogic.Inst.RequestContribRank();

    /// <summary>What is known is seen until the news is there.</summary>
    public override void Display()
    {
        base.Display();
        foreach (var part in (Node[])[m_textNode.Node, own, m_tips])
            part.SetActive(false);
        m_viewRefresh.MoveTo(0);
        if (Room.roomContribRank.Value is { } known)
            RefreshView(known);
        else
        {
            ShowMembers([]);
            m_tips.SetActive(false);
        }
    }

    void RefreshView(ClientRoomContribRank? rank)
    {
        ShowMembers(rank?.GetRankMembers() ?? []);
        if (rank == null || members.Count == 0)
            return;
        var seen = rank.GetLastUpdateTs();
        m_myRank.RefreshItem(rank.GetMyRank());
        m_score.Content = RoomRankItem.Short(rank.GetPoints());
        m_time.Content = THelper.LastTime(seen, "cr_contrib_time");
        m_title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("period_time"),
            TimeHelper.Range(TimeHelper.GetWestFiveDate(seen, SixDaysBefore), TimeHelper.GetWestFiveDate(seen)));
    }

    void ShowMembers(List<ClientMemberContrib> found)
    {
        members = found;
        foreach (var part in (Node[])[m_textNode.Node, own])
            WindowMotion.Show(part, members.Count > 0);
        WindowMotion.Show(m_tips, members.Count == 0);
        var done = m_loadCallback;
        m_loadCallback = null;
        done?.Invoke(0);
        m_viewRefresh.Refresh();
    }
}

/// <summary>Somebody who has given something in the room.</summary>
public sealed class RoomRankItem : Component
{
    const int LastTold = 50;

    [Bind] readonly RankMark mark = null!;
    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/first/level")] readonly Node level = null!;
    [Bind] readonly RoleAndID role = null!;
    [Bind] readonly Node guest = null!;
    [Bind] readonly WornMedals medals = null!;
    [Bind] readonly Text points = null!;

    ClientMemberContrib? member;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnClickRank);

    /// <param name="number">What stands there in place of his points.</param>
    public void RefreshItem(ClientMemberContrib shown, long? number = null)
    {
        member = shown;
        mark.Show(shown.GetRank(), shown.GetPoints() == 0 ? "–" : shown.GetRank() > LastTold ? $"{LastTold}+" : null);
        // Only of those who are here it is known whether they are members.
        var present = RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(shown.GetUserId());
        IUserModel known = present is null ? shown : present;
        line.Show(shown);
        foreach (var part in (Node[])[level, line.Note.Node])
            part.SetActive(false);
        role.Show(known);
        guest.SetActive(present != null && !RoleAndID.HasRole(known));
        medals.Show(shown);
        points.Content = Short(number ?? shown.GetPoints());
    }

    /// <summary>Up to a million there is room for all digits.</summary>
    public static string Short(long points) => points < 1_000_000 ? $"{points:N0}" : KestroHelper.OptimizeMoneyKeepTwo(points);

    /// <summary>His card takes the place of the ranks.</summary>
    void OnClickRank()
    {
        if (member is not IUserModel person)
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomRank);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UICRGiftContributeRank);
        global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = person.GetIdx(),
            PlayerInfo = person,
            isShowMute = !person.IsMySelf,
            rModule = ReportModule.GAME,
            PlayerInfoStyle = PlayerInfoStyle.Hall,
        }, false);
    }
}
