using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How the player comes into rooms.</summary>
public sealed class UIVehicle : ThingsPage
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override long Current => Room.roomTransportations.Value?.CurrentCarId ?? 0;

    protected override long Selected { get => Room.SelectedCar == 0 ? Current : Room.SelectedCar; set => Room.SelectedCar = value; }

    protected override void OnEnabled()
    {
        Hear(Room.roomTransportations, RefreshCar);
        Hear(EventManager.Inst.updateRoomCarBtn, OnUsed);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        Room.SelectedCar = 0;
        base.OnDisabled();
    }

    protected override void Ask() => RoomLogic.Inst.RequestRoomCars();

    protected override void Use(long id) => RoomLogic.Inst.RequestRoomCarUse(id);

    void OnUsed(long id) => Redraw();

    void RefreshCar(RespRoomCars? reply) => Show(reply?.Lists.Select(static car => new OwnThing(car.CarId, car.CarName, car.Desc, car.ImgUrl, car.ExpireAt)));

    /// <summary>The centre is told that one may have ended.</summary>
    public void CheckCarExpireTime() => TellEnded();

    protected override IEnumerable<OwnThing> TakeEnded()
    {
        var known = RoomData.KnownCars;
        var ended = known.Where(static car => car.Id != 0 && car.Until > 0 && car.Until <= TimeHelper.ServerSeconds).ToArray();
        if (ended.Length > 0)
            RoomData.KnownCars = [.. known.Except(ended)];
        return ended.Select(static car => new OwnThing(car.Id, car.Name, "", "", car.Until));
    }

    /// <summary>It stands in no list any more that would tell its address.</summary>
    protected override void ShowEnded(OwnThing thing, Image image) => image.LoadGift(thing.Id);
}

/// <summary>The waves round his head while he speaks.</summary>
public sealed class UIMicRipple : ThingsPage
{
    Expires<RoomBadge> expires = new();

    static MicRippleData Data => MicRippleLogic.Inst.LogicData;

    protected override long Current => Data.currentMicRipple.Value;

    protected override long Selected { get => Data.selectMicRipple.Value; set => Data.selectMicRipple.Value = value; }

    protected override void OnEnabled()
    {
        expires = Expires<RoomBadge>.Load(Util.UserKey("MicRipple"), static ripple => ripple.ExpireAt != 0 && ripple.ExpireAt < TimeHelper.ServerSeconds, static (one, other) => one.BadgeId == other.BadgeId);
        Hear(Data.rippleList, OnList);
        Hear(Data.currentMicRipple, OnUsed);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        expires.Save();
        Data.selectMicRipple.Value = 0;
        base.OnDisabled();
    }

    protected override void Ask() => RoomLogic.RequestMicReppleList();

    protected override void Use(long id) => RoomLogic.UseingMicRepple(id);

    void OnUsed(long id) => Redraw();

    void OnList(List<RoomBadge>? ripples) => Show(ripples?.Select(ThingOf));

    static OwnThing ThingOf(RoomBadge ripple) => new(ripple.BadgeId, ripple.BadgeName, ripple.Desc, ripple.ImgUrl, ripple.ExpireAt);

    protected override IEnumerable<OwnThing> TakeEnded() => Data.rippleList.Value == null ? [] : expires.Check(Data.rippleList.Value).Select(ThingOf);
}

/// <summary>What stands beside his name in rooms.</summary>
public sealed class UIBadge : ThingsPage
{
    long selectId;
    RoomBadge? ended;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override long Current => Room.currentBadgeId.Value;

    protected override long Selected { get => selectId == 0 ? Current : selectId; set => selectId = value; }

    protected override void OnEnabled()
    {
        Hear(Room.currentBadgeId, OnUsed);
        base.OnEnabled();
    }

    protected override void Ask() => RoomLogic.Inst.RequestBadgeList((reply, _) =>
    {
        if (this.Alive() == null)
            return;
        ended = Room.expiredBadge;
        Room.ClearBadgeData();
        Show(reply?.Lists.Select(ThingOf));
    });

    /// <summary>One that has ended meanwhile is not asked for; he is told instead.</summary>
    protected override void Use(long id)
    {
        if (id == 0 || Room.CheckNotExpireOrHave(id))
            RoomLogic.Inst.BadgeUse(id, _ => Ask());
        else
            Ask();
    }

    void OnUsed(long id) => Redraw();

    static OwnThing ThingOf(RoomBadge badge) => new(badge.BadgeId, badge.BadgeName, badge.Desc, badge.ImgUrl, badge.ExpireAt);

    protected override IEnumerable<OwnThing> TakeEnded()
    {
        var told = ended;
        ended = null;
        return told == null ? [] : [ThingOf(told)];
    }
}

/// <summary>The frame round the picture of his room.</summary>
public sealed class UIRoomFrame : ThingsPage
{
    Expires<RoomFrame> expires = new();
    List<RoomFrame>? frame_list;
    long current_frame_id;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override long Current => current_frame_id;

    protected override long Selected { get => Room.SelectedFrame == 0 ? current_frame_id : Room.SelectedFrame; set => Room.SelectedFrame = value; }

    protected override void OnEnabled()
    {
        expires = Expires<RoomFrame>.Load(Util.UserKey("RoomFrame"), static frame => frame.ExpireAt != 0 && frame.ExpireAt < TimeHelper.ServerSeconds, static (one, other) => one.FrameId == other.FrameId);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        expires.Save();
        Room.SelectedFrame = 0;
        base.OnDisabled();
    }

    protected override void Ask() => RoomLogic.RequestFrameList(reply =>
    {
        if (this.Alive() == null)
            return;
        current_frame_id = reply?.CurrentFrameId ?? current_frame_id;
        frame_list = reply?.Lists;
        Show(frame_list?.Select(ThingOf));
    });

    protected override void Use(long id) => RoomLogic.FrameUse(id, reply =>
    {
        if (this.Alive() == null)
            return;
        current_frame_id = reply.CurrentFrameId;
        Ask();
    });

    static OwnThing ThingOf(RoomFrame frame) => new(frame.FrameId, frame.FrameName, frame.Desc, frame.ImgUrl, frame.ExpireAt);

    protected override IEnumerable<OwnThing> TakeEnded() => frame_list == null ? [] : expires.Check(frame_list).Select(ThingOf);
}
