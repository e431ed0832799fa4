using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The heads of the most important people in the room, and how many there are.</summary>
public sealed class RoomOnlineView : Component
{
    const int MostHeads = 8, Ranked = 3;

    /// <summary>Gold, silver and bronze.</summary>
    internal static readonly string[] metals = ["saffron", "silver-deep", "bronze"];

    [Bind] readonly Node people = null!;
    [Bind] readonly Button online = null!;
    [Bind] readonly Text onlineCount = null!;

    readonly List<(HeadInfo Head, Image Rank, Text Place)> heads = [];

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        // They sleep until there is somebody to show.
        people[0].SetActive(false);
        while (heads.Count < MostHeads)
        {
            var one = heads.Count == 0 ? people[0] : people[0].Copy(people);
            var head = one.GetComponentInChildren<HeadInfo>(true)!;
            one.GetComponent<Button>()!.onClick.Add(() => ShowCard(head.PlayerId));
            heads.Add((head, one.Find("rank")!.GetComponent<Image>()!, one.Find("rank/place")!.GetComponent<Text>()!));
        }
        online.onClick.Add(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
            TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", "onlines_users_click", "btn_id", "100044", "current_page_name", "intoroom");
        });
    }

    static void ShowCard(int player)
    {
        if (Room.GetOnlineUserModelByUid(player) is { } user)
            MicOperateHelper.PlayerCard(user, PermissionHelper.KickPermission.Sofa);
    }

    protected override void OnEnabled()
    {
        Hear(Room.onlineCnt, ShowCount);
        ShowCount(Room.onlineCnt.Value);
        RefreshView();
    }

    /// <summary>Nothing until it is known: the player himself is one of them.</summary>
    void ShowCount(int count) => onlineCount.Content = count > 0 ? $"{count:N0}" : "";

    public void RefreshView()
    {
        foreach (var (place, (head, rank, number)) in heads.Index())
        {
            var user = Room.GetOnlineUserModel(place);
            var one = head.Node.Parent!;
            if (one.ActiveSelf && user?.GetUserId() != head.PlayerId)
                Surprise.Note(one, time: Surprise.Reflex);
            one.SetActive(user != null);
            if (user == null)
                continue;
            head.Show(user);
            var standing = Room.roomModel.Value?.GetRankByUid(user.GetUserId()) ?? 0;
            rank.Node.SetActive(standing is > 0 and <= Ranked);
            if (!rank.Node.ActiveSelf)
                continue;
            rank.Fill = metals[standing - 1];
            number.Content = $"{standing}";
        }
    }
}
