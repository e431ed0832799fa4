using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How far the room has come, and by what today.</summary>
public sealed class UICRLevel : PopupUIBase
{
    const int Seats = 1, Diamonds = 3, Coins = 4, Together = 5, LongestName = 16;

    [Bind] readonly RoomPicture image = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;
    [Bind] readonly Text level = null!;
    [Bind] readonly Node stand = null!;
    [Bind] readonly Text limit = null!;
    [Bind] readonly Node mic = null!;
    [Bind] readonly Node diamond = null!;
    [Bind] readonly Node gold = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Node user_contribute = null!;
    [Bind] readonly Node room_contribute = null!;
    [Bind] readonly Text m_note = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void RegisterEvents()
    {
        Hear(Room.roomExpInfos, SetView);
        Hear(Room.webRoomInfo, ShowRoom);
    }

    protected override void Ask()
    {
        RoomLogic.Inst.RequestRoomExpInfos();
        RoomLogic.Inst.RequestRoomInfo(Room.roomId);
    }

    protected override void UpdateInfo()
    {
        head.ShowMe();
        ShowRoom(Room.webRoomInfo.Value);
        if (Room.roomExpInfos.Value is { } known && known.RoomIdx == Room.roomId)
            SetView(known);
        else
            Await();
    }

    /// <summary>Nothing has been done and nothing is allowed before the answer says so.</summary>
    void Await()
    {
        limit.Content = m_note.Content = "";
        foreach (var row in (Node[])[mic, diamond, gold])
        {
            row.FindBelow("rule")!.GetComponent<Text>()!.Content = "";
            Await(row.Find("prog")!);
        }
        Await(user_contribute);
        Await(room_contribute);
    }

    static void Await(Node progress)
    {
        progress.FindBelow("bar")!.GetComponent<Image>()!.FillAmount = 0;
        progress.FindBelow("text")!.GetComponent<Text>()!.Content = "";
    }

    void ShowRoom(ClientWebRoomInfo? room)
    {
        if (room == null)
            return;
        image.Show(room.GetRoomImage());
        roomName.OptimizeName(room.GetName(), LongestName, maxWidth: 480);
        level.Content = Say("room_level_now", room.GetLevel());
        Show(stand, room.GetExp(), room.GetMaxExp());
        if (room.GetMaxExp() > 0 && room.GetExp() >= room.GetMaxExp())
            stand.FindBelow("text")!.GetComponent<Text>()!.Content = Say("medal_top");
    }

    void SetView(RespRoomExpInfo? info)
    {
        if (info == null)
            return;
        limit.Content = Say("cr_roomlevel1", KestroHelper.ShortSum(info.RoomMax));
        m_note.Content = Say("cr_roomlevel9", KestroHelper.ShortSum(info.UserMax));
        ShowSource(mic, info, Seats, "cr_roomlevel3");
        ShowSource(diamond, info, Diamonds, "cr_roomlevel5");
        ShowSource(gold, info, Coins, "cr_roomlevel7");
        Show(user_contribute, info.UserContribute, info.UserMax);
        if (info.ExpSums.Find(sum => sum.FType == Together) is { } all)
            Show(room_contribute, all.exp_sum, all.ExpMax);
    }

    static void ShowSource(Node row, RespRoomExpInfo info, int source, string rule)
    {
        if (info.ExpSums.Find(sum => sum.FType == source) is not { } found)
            return;
        row.FindBelow("rule")!.GetComponent<Text>()!.Content = Say(rule, Marked(found.Single), Marked(found.Experience), found.Experience);
        Show(row.Find("prog")!, found.exp_sum, found.ExpMax);
    }

    static Marked Marked(long number) => new($"<color=#F07700>{KestroHelper.ShortSum(number)}</color>");

    static void Show(Node progress, long part, long whole)
    {
        progress.FindBelow("bar")!.GetComponent<Image>()!.FillAmount = whole > 0 ? (float)part / whole : 0;
        progress.FindBelow("text")!.GetComponent<Text>()!.Content = $"{KestroHelper.ShortSum(part)} / {KestroHelper.ShortSum(whole)}";
    }
}
