using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who was sent out of the room, the latest first.</summary>
public sealed class UIKickList : PopupUIBase
{
    const int First = 1, Next = -1;

    [Bind] readonly LoopViewRefresh view = null!;
    [Bind] readonly Node emptyObject = null!;

    Action<int>? onViewCallback;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        view.RegisterRequestHandler(done => Ask(First, done), done => Ask(Next, done), MakeRow);
        view.InitView(0);
    }

    protected override void RegisterEvents()
    {
        Hear<RespKickRecord>(RoomApiProtocal.KickRecord, reply => After(0, () => ShowList(reply)));
        HearError(RoomApiProtocal.KickRecord, _ => ShowList(null));
    }

    protected override void UpdateInfo()
    {
        Room.kickRecs.Clear();
        view.RefreshView(0);
        emptyObject.SetActive(false);
        Ask(First, null);
        BlacklistLogic.Inst.RequestBlacklist(this.WhileOpen(() => view.RefreshView(Room.kickRecs.Count)));
    }

    void Ask(int page, Action<int>? done)
    {
        onViewCallback = done;
        RoomLogic.Inst.RequestKickList(Room.roomId, page);
    }

    /// <summary>The next page is asked for when the last row is seen, until one is empty.</summary>
    void ShowList(RespKickRecord? reply)
    {
        view.LoadsWhenSeen = reply is { Lists.Count: > 0 };
        view.RefreshView(Room.kickRecs.Count);
        emptyObject.SetActive(reply != null && Room.kickRecs.Count == 0);
        onViewCallback?.Invoke(Room.kickRecs.Count);
        onViewCallback = null;
    }

    static ListItem? MakeRow(List list, int row)
    {
        if (Room.kickRecs.ElementAtOrDefault(row - 1) is not { } kick)
            return null;
        var item = list.NewItem("item")!;
        item.GetComponent<PlayerDataShow>()!.Show(kick.Kicked, About(kick));
        return item;
    }

    /// <summary>Who did it, and when; as long as somebody has to stay away, until when. Blocked people stay away for good.</summary>
    static string About(KickRec kick)
    {
        var until = kick.KickedTs + SentOut.Minutes * 60;
        return until <= TimeHelper.ServerSeconds || BlacklistLogic.Inst.LogicData.datas.Any(blocked => blocked.User.UserId == kick.Kicked.UserId)
            ? BlacklistItem.About(kick.Kicker, kick.KickedTs)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("room_sent_until"), BlacklistItem.NameOf(kick.Kicker), TimeHelper.OwnDateTime(until, "HH:mm"));
    }
}
