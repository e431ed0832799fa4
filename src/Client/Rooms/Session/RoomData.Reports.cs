using Vorna;

namespace ChatRoom;

// What the house is told of a visit.
public sealed partial class RoomData
{
    public readonly BindProperty<RoomSellingPoints> roomSellingPoints = new();

    static RoomSellingPoints? Reports => RoomLogic.Inst.LogicData.roomSellingPoints.Value;

    void BeginReports()
    {
        var tab = CurrentRoomContainer == RoomContainerEnum.Waterfall ? "Waterfall" : $"{currentTab}";
        roomSellingPoints.Value ??= new RoomSellingPoints("", tab);
        roomSellingPoints.Value.LogINRoom(true, onlineCnt.Value);
    }

    /// <summary>He goes, or has to.</summary>
    public void EndReports(LeaveRoomReason reason)
    {
        roomSellingPoints.Value?.LogINRoom(false, Math.Max(0, onlineCnt.Value - 1), reason);
        roomSellingPoints.Value = null;
    }

    /// <summary>Hears what he does while he is in a room. Begins once.</summary>
    public static void HearForReports()
    {
        EventManager.Inst.OnMicUp += static user =>
        {
            if (user.IsMySelf())
                Reports?.Seat(true, 0, LeaveSeatReason.Unknown);
        };
        EventManager.Inst.OnMicDown += static (_, user) =>
        {
            if (user == PlayerData.Inst.id)
                Reports?.Seat(false, 0, LeaveSeatReason.LeaveSeat);
        };
        VideoFactory.Inst.LogicData.myAudioEnable.AddListener(static isOn => Reports?.Mic(isOn && RoomMicLogic.Inst.LogicData.GetMyUserModel() != null));
        EventManager.Inst.onPlayerTalking += static (speaker, volume) =>
        {
            if (volume > 0 && long.TryParse(speaker[(speaker.LastIndexOf('-') + 1)..], out var id))
                Reports?.Voice(volume, id);
        };
    }
}
