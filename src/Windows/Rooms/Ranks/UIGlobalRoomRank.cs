using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The rooms in which most was given lately, with the clubs of their members.</summary>
public sealed class UIGlobalRoomRank : MovePopup
{
    [Bind] readonly Button m_helpBtn = null!;
    [Bind] readonly Text m_time = null!;
    [Bind] readonly Node m_tips = null!;
    [Bind] readonly List m_viewRefresh = null!;

    Action<int>? m_loadCallback;

    static BindProperty<ClientGlobalRoomControl> Ranking => RoomLogic.Inst.LogicData.roomGlobalRoomView;

    /// <summary>Whoever has no points yet has no place.</summary>
    static List<MGGlobalRankingItem> Rooms => Ranking.Value?.GetRankMembers().FindAll(static room => room.Score > 0) ?? [];

    protected override void InitComponent()
    {
        m_viewRefresh.Rows(static () => Rooms, static room => room.Room.RoomId, static (RoomGlobalRankItem row, MGGlobalRankingItem room) => row.RefreshItem(room));
        m_viewRefresh.OnPull(done =>
        {
            m_loadCallback = done;
            Ask();
        }, null);
        Bind(m_helpBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGlobalRoomRankRule));
    }

    protected override void RegisterEvents()
    {
        Hear(Ranking, RefreshGlobalRankView);
    }

    public override void Display()
    {
        base.Display();
        RefreshGlobalRankView(Ranking.Value);
        m_viewRefresh.MoveTo(0);
        m_tips.SetActive(false);
    }

    protected override void Ask() => RoomLogic.Inst.RequestMGGlobalRanking(null, () =>
    {
        UIManager.Inst.ToastByID("ids_toast_noNetError");
        RefreshGlobalRankView(Ranking.Value);
    });

    void RefreshGlobalRankView(ClientGlobalRoomControl? ranking)
    {
        m_tips.SetActive(Rooms.Count == 0);
        m_time.Node.SetActive(ranking != null);
        if (ranking != null)
            m_time.Content = THelper.LastTime(ranking.GetLastUpdateTs(), "room_global_refresh");
        var done = m_loadCallback;
        m_loadCallback = null;
        done?.Invoke(0);
        m_viewRefresh.Refresh();
    }
}

/// <summary>A room in the ranking of all. A tap leads there.</summary>
public sealed class RoomGlobalRankItem : Component
{
    [Bind] readonly RankMark mark = null!;
    [Bind] readonly RoomPicture cover = null!;
    [Bind] readonly EmojiText.EmojiText m_name = null!;
    [Bind] readonly Text m_ClubName = null!;
    [Bind] readonly Text m_points = null!;

    MGGlobalRankingItem? room;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(Enter);

    public void RefreshItem(MGGlobalRankingItem shown)
    {
        room = shown;
        GetComponent<Image>()!.Style = shown.Room.RoomId == RoomLogic.Inst.LogicData.roomId ? "row self" : "row";
        mark.Show(shown.Ranking);
        cover.Show(shown.Room.Image);
        m_name.OptimizeName(shown.Room.Name ?? "", 16, maxWidth: 344);
        m_ClubName.Content = string.IsNullOrEmpty(shown.Room.MgName) ? LocalizationManager.GetLocalizationData("club_default_name") : Text.Literal(shown.Room.MgName);
        m_points.Content = KestroHelper.ShortSum(shown.Score);
    }

    void Enter()
    {
        if (room != null)
            UIHelper.EnterChatRoom(room.Room.RoomId);
    }
}
