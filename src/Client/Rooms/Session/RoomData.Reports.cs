using Vorna;

namespace ChatRoom;

// What the house is told of a visit.
public sealed partial class RoomData
{
    public readonly BindProperty<RoomSellingPoints> roomSellingPoints = new();

    static RoomSellingPoints? Reports => RoomLogic.Inst.LogicData.roomSellingPoints.Value;

    /// <summary>Also on a new line, on which he may have found his seat again, or lost it.</summary>
    void BeginReports()
    {
        var tab = CurrentRoomContainer == RoomContainerEnum.Waterfall ? "Waterfall" : $"{currentTab}";
        var list = tab == nameof(RoomTab.Popular) ? CRPlazaLogic.Inst.LogicData.PopularSessionId : "";
        roomSellingPoints.Value ??= new RoomSellingPoints(list, tab);
        roomSellingPoints.Value.LogINRoom(true, onlineCnt.Value);
        roomSellingPoints.Value.Seat(Seats.GetMyUserModel() != null, 0, LeaveSeatReason.Unknown);
    }

    /// <summary>He goes, or has to.</summary>
    /// <param name="sentOutBy">Who runs the room and doesn't want him there.</param>
    public void EndReports(LeaveRoomReason reason, long sentOutBy = 0)
    {
        roomSellingPoints.Value?.LogINRoom(false, Math.Max(0, onlineCnt.Value - 1), reason, sentOutBy);
        roomSellingPoints.Value = null;
    }

    /// <summary>Hears what he does while he is in a room. Begins once.</summary>
    public static void HearForReports()
    {
        VideoFactory.Inst.LogicData.myAudioEnable.AddListener(static isOn => Reports?.Mic(isOn && RoomMicLogic.Inst.LogicData.GetMyUserModel() != null));
        EventManager.Inst.onPlayerTalking += static (speaker, volume) =>
        {
            if (volume > 0 && long.TryParse(speaker[(speaker.LastIndexOf('-') + 1)..], out var id))
                Reports?.Voice(volume, id);
        };
    }
}
