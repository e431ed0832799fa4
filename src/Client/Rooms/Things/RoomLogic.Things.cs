using Vorna;
using Web;

namespace ChatRoom;

// Vehicles, badges and waves: which there are, and which is used.
public sealed partial class RoomLogic
{
    const int Used = 1;

    readonly UsedThing car = new(), badge = new(), wave = new();

    /// <summary>If not, the player learns why.</summary>
    static bool IsUsed(int result)
    {
        if (result != Used)
            RoomToast.ShowRoomToast(result);
        return result == Used;
    }

    /// <summary>Without an answer whoever shows them goes on with those that are known.</summary>
    public void RequestRoomCars()
    {
        var used = car.Ask();
        RoomApi.RequestRoomCars(new ReqRoomCars()).Then(reply =>
        {
            reply.CurrentCarId = used(reply.CurrentCarId);
            LogicData.roomTransportations.ForceValue = reply;
            LogicData.SaveRoomTransportationsDataToLocal();
        }).Catch(_ => LogicData.roomTransportations.ForceUpdate());
    }

    /// <param name="carId">0 takes it off.</param>
    public void RequestRoomCarUse(long carId, Action<bool>? done = null) => RoomApi.RequestRoomCarUse(new ReqRoomCarUse { CarId = carId }).Then(reply =>
    {
        if (!IsUsed(reply.Succ))
            RequestRoomCars();
        else
            UseCar(car.Choose(reply.CarId));
        done?.Invoke(reply.Succ == Used);
    }).Catch(_ => done?.Invoke(false));

    void UseCar(long id)
    {
        if (LogicData.roomTransportations.Value is not { } cars)
            return;
        cars.CurrentCarId = id;
        LogicData.userModel.Value?.SetCarID(id);
        EventManager.Inst.updateRoomCarBtn.Invoke(id);
        CommentPopup();
    }

    public void RequestBadgeList(Action<RespRoomBadge?, bool>? callback = null)
    {
        var used = badge.Ask();
        Ask<ReqRoomBadge, RespRoomBadge>(RoomApiProtocal.BadgeList, new ReqRoomBadge()).Then(reply =>
        {
            reply.CurrentBadgeId = used(reply.CurrentBadgeId);
            LogicData.badgeList = reply.Lists;
            LogicData.UpdateCurrentBadge(reply.CurrentBadgeId);

            // The server tells it once, and his window may be closed.
            if (reply.ExpiredBadge != null)
                LogicData.expiredBadge = reply.ExpiredBadge;
            callback?.Invoke(reply, true);
        }).Catch(_ => callback?.Invoke(null, false));
    }

    public void BadgeUse(long badgeId, Action<bool>? success = null) => Ask<ReqRoomBadgeUse, RespRoomBadgeUse>(RoomApiProtocal.BadgeUse, new ReqRoomBadgeUse { BadgeId = badgeId }).Then(reply =>
    {
        if (IsUsed(reply.Succ))
            LogicData.UpdateCurrentBadge(badge.Choose(reply.CurrentBadgeId));
        success?.Invoke(reply.Succ == Used);
    }).Catch(_ => success?.Invoke(false));

    public void RequestBadgeConfig() => Ask<ReqBadgeConf, RespBadgeConf>(RoomApiProtocal.badge_conf, new ReqBadgeConf()).Then(reply => LogicData.badgeConfig = reply.Lists);

    public static void RequestMicReppleList(Action<RespRoomMicWave?, bool>? callback = null)
    {
        var used = Inst.wave.Ask();
        Ask<ReqRoomMicWave, RespRoomMicWave>(RoomApiProtocal.micwave_list, new ReqRoomMicWave()).Then(reply =>
        {
            reply.CurrentMicwaveId = used(reply.CurrentMicwaveId);
            MicRippleLogic.Inst.Set(reply);
            callback?.Invoke(reply, true);
        }).Catch(_ => callback?.Invoke(null, false));
    }

    public static void UseingMicRepple(long id, Action<RespRoomMicwaveUse?, bool>? callback = null) =>
        Ask<ReqRoomMicwaveUse, RespRoomMicwaveUse>(RoomApiProtocal.micwave_use, new ReqRoomMicwaveUse { MicwaveId = id }).Then(reply =>
        {
            if (IsUsed(reply.Succ))
                MicRippleLogic.Inst.UpdateCurrentID(Inst.wave.Choose(reply.CurrentMicwaveId));
            callback?.Invoke(reply, true);
        }).Catch(_ => callback?.Invoke(null, false));
}
