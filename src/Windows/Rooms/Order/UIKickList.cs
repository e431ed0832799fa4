using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who was sent out of the room, the latest first.</summary>
public sealed class UIKickList : PopupUIBase
{
    const int First = 1, Next = -1;

    [Bind] readonly List view = null!;
    [Bind] readonly Node emptyObject = null!;

    Action<int>? onViewCallback;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        view.Rows(static () => Room.kickRecs, static kick => (kick.Kicked.UserId, kick.KickedTs), static (PlayerDataShow row, KickRec kick) => row.Show(kick.Kicked, About(kick)));
        view.OnPull(done => Ask(First, done), done => Ask(Next, done));
    }

    protected override void RegisterEvents()
    {
        Hear<RespKickRecord>(RoomApiProtocal.KickRecord, reply => After(0, () => ShowList(reply)));
        HearError(RoomApiProtocal.KickRecord, _ => ShowList(null));
    }

    protected override void UpdateInfo()
    {
        Room.kickRecs.Clear();
        view.Refresh();
        emptyObject.SetActive(false);
        Ask(First, null);
        BlacklistLogic.Inst.RequestBlacklist(this.WhileOpen(() => view.Refresh()));
    }

    void Ask(int page, Action<int>? done)
    {
        onViewCallback = done;
        RoomLogic.Inst.RequestKickList(Room.roomId, page);
    }

    /// <summary>The next page is asked for when the last row is seen, until one is empty.</summary>
    void ShowList(RespKickRecord? reply)
    {
        view.LoadTip.LoadsWhenSeen = reply is { Lists.Count: > 0 };
        view.Refresh();
        emptyObject.SetActive(reply != null && Room.kickRecs.Count == 0);
        onViewCallback?.Invoke(0);
        onViewCallback = null;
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
