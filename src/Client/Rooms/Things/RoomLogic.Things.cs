using Vorna;
using Web;

namespace ChatRoom;

// Vehicles, badges and waves: which there are, and which is used.
public sealed partial class RoomLogic
{
    const int Used = 1;

    /// <summary>If not, the player learns why.</summary>
    static bool IsUsed(int result)
    {
        if (result != Used)
            RoomToast.ShowRoomToast(result);
        return result == Used;
    }

    /// <summary>Without an answer whoever shows them goes on with those that are known.</summary>
    public void RequestRoomCars() => RoomApi.RequestRoomCars(new ReqRoomCars()).Then(reply =>
    {
        LogicData.roomTransportations.ForceValue = reply;
        LogicData.SaveRoomTransportationsDataToLocal();
    }).Catch(_ => LogicData.roomTransportations.ForceUpdate());

    /// <summary>What he has begun to use drives in, if it is a vehicle. It stays his choice unless he has chosen another one before.</summary>
    void TryVehicle(long id) => RoomApi.RequestRoomCars(new ReqRoomCars()).Then(reply =>
    {
        LogicData.roomTransportations.ForceValue = reply;
        LogicData.SaveRoomTransportationsDataToLocal();
        if (!reply.Lists.Exists(car => car.CarId == id))
            return;
        if (reply.CurrentCarId == 0)
            RequestRoomCarUse(id);
        RoomMessageLogic.Inst.LogicData.ShowOwnCar(id);
    });

    /// <summary>The days of what a card or the exchange has brought are counted from now on, so it is seen at once, unless he has chosen something else before.</summary>
    public void TryOut(long id)
    {
        TryVehicle(id);
        RequestMicReppleList((reply, _) =>
        {
            if (reply is { CurrentMicwaveId: 0 } && reply.Lists.Exists(ripple => ripple.BadgeId == id))
                UseingMicRepple(id);
        });
        RequestFrameList(reply =>
        {
            if (reply is { CurrentFrameId: 0 } && reply.Lists.Exists(frame => frame.FrameId == id))
                FrameUse(id, null);
        });
    }

    /// <param name="carId">0 takes it off.</param>
    public void RequestRoomCarUse(long carId, Action<bool>? done = null) => RoomApi.RequestRoomCarUse(new ReqRoomCarUse { CarId = carId }).Then(reply =>
    {
        if (!IsUsed(reply.Succ))
            RequestRoomCars();
        else if (LogicData.roomTransportations.Value is { } cars)
        {
            cars.CurrentCarId = reply.CarId;
            LogicData.userModel.Value?.SetCarID(reply.CarId);
            EventManager.Inst.updateRoomCarBtn.Invoke(reply.CarId);
            CommentPopup();
        }
        done?.Invoke(reply.Succ == Used);
    }).Catch(_ => done?.Invoke(false));

    public void RequestBadgeList(Action<RespRoomBadge?, bool>? callback = null) => Ask<ReqRoomBadge, RespRoomBadge>(RoomApiProtocal.BadgeList, new ReqRoomBadge()).Then(reply =>
    {
        LogicData.badgeList = reply.Lists;
        LogicData.UpdateCurrentBadge(reply.CurrentBadgeId);

        // The server tells it once, and his window may be closed.
        if (reply.ExpiredBadge != null)
            LogicData.expiredBadge = reply.ExpiredBadge;
        callback?.Invoke(reply, true);
    }).Catch(_ => callback?.Invoke(null, false));

    public void BadgeUse(long badgeId, Action<bool>? success = null) => Ask<ReqRoomBadgeUse, RespRoomBadgeUse>(RoomApiProtocal.BadgeUse, new ReqRoomBadgeUse { BadgeId = badgeId }).Then(reply =>
    {
        if (IsUsed(reply.Succ))
            LogicData.UpdateCurrentBadge(reply.CurrentBadgeId);
        success?.Invoke(reply.Succ == Used);
    }).Catch(_ => success?.Invoke(false));

    /// <summary>The lines that are there already show theirs, too.</summary>
    public void RequestBadgeConfig() => Ask<ReqBadgeConf, RespBadgeConf>(RoomApiProtocal.badge_conf, new ReqBadgeConf()).Then(reply =>
    {
        LogicData.badgeConfig = reply.Lists;
        RoomViewHelper.GetRoomDataView()?.RefreshMessageView();
    });

    public static void RequestMicReppleList(Action<RespRoomMicWave?, bool>? callback = null) => Ask<ReqRoomMicWave, RespRoomMicWave>(RoomApiProtocal.micwave_list, new ReqRoomMicWave()).Then(reply =>
    {
        MicRippleLogic.Inst.Set(reply);
        callback?.Invoke(reply, true);
    }).Catch(_ => callback?.Invoke(null, false));

    public static void UseingMicRepple(long id, Action<RespRoomMicwaveUse?, bool>? callback = null) =>
        Ask<ReqRoomMicwaveUse, RespRoomMicwaveUse>(RoomApiProtocal.micwave_use, new ReqRoomMicwaveUse { MicwaveId = id }).Then(reply =>
        {
            if (IsUsed(reply.Succ))
                MicRippleLogic.Inst.UpdateCurrentID(reply.CurrentMicwaveId);
            callback?.Invoke(reply, true);
        }).Catch(_ => callback?.Invoke(null, false));

    public static void RequestFrameList(Action<RespFrameList?>? success) =>
        Ask<ReqFrameList, RespFrameList>(RoomApiProtocal.frame_list, new ReqFrameList()).Then(reply => success?.Invoke(reply)).Catch(_ => success?.Invoke(null));

    public static void FrameUse(long frame_id, Action<RespFrameUse>? success) =>
        Ask<ReqFrameUse, RespFrameUse>(RoomApiProtocal.frame_use, new ReqFrameUse { FrameId = frame_id }).Then(reply =>
        {
            IsUsed(reply.Succ);
            success?.Invoke(reply);
        });
}
