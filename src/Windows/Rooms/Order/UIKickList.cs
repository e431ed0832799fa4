using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who was sent out of the room, the latest first.</summary>
public sealed class UIKickList : PopupUIBase
{
    const int First = 1, Next = -1;

    [Bind] readonly List view = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        view.Rows(static () => Room.kickRecs, static kick => (kick.Kicked.UserId, kick.KickedTs), static (PlayerDataShow row, KickRec kick) => row.Show(kick.Kicked, About(kick)));
        view.OnPull(static done => RoomLogic.Inst.RequestKickList(Room.roomId, First, done), static done => RoomLogic.Inst.RequestKickList(Room.roomId, Next, done));
    }

    protected override void UpdateInfo()
    {
        Room.kickRecs.Clear();
        view.Begin();
        BlacklistLogic.Inst.RequestBlacklist(this.WhileOpen(() => view.Refresh()));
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
