using Vorna.LocalServer.Medals;
using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Players choose what others see of them in rooms, and the owner of a room its frame.</summary>
sealed class DecorationCentre(Rooms rooms, RoomWardrobe things, Wardrobe wardrobe, Purse purse, GoodsCatalogue goods, SkinFiles files, Accounts accounts)
{
    const int Done = 1, NotHis = 10_017;

    IEnumerable<Good> OwnedBy(int player, GoodsKind kind)
    {
        things.Welcome(player);
        return goods.Of(kind).Where(good => wardrobe.Has(player, kind, good.Id));
    }

    long EndOf(int player, Good good) => purse.Find(player, good.Kind, good.Id)?.Until?.ToUnixTimeSeconds() ?? 0;

    string NameOf(Good good, int player) => good.Name.In(accounts.LanguageOf(player));

    string AboutOf(Good good, int player) => good.About.In(accounts.LanguageOf(player));

    /// <summary>0 takes off what he wears.</summary>
    /// <returns>Whether it is done.</returns>
    bool Wear(int player, GoodsKind kind, long id)
    {
        if (id == 0)
            wardrobe.TakeOff(player, kind);
        else if (id is < 0 or > int.MaxValue || !wardrobe.Wear(player, kind, (int)id))
            return false;
        ShowChange(player);
        return true;
    }

    /// <summary>Waves change at once; a vehicle is seen when he comes next, and a badge with his next words.</summary>
    void ShowChange(int player)
    {
        if (rooms.GuestOf(player) is not { } guest)
            return;
        var before = guest.Things;
        guest.Things = things.Of(player);
        if (guest.Things.Ripple != before.Ripple && !guest.LooksIn)
            guest.Tell(new NotifyMicWave { UserId = player, MicWave = guest.Things.Ripple });
    }

    [Hears]
    void ShowMedals(WoreMedals change) => ShowChange(change.Player);

    [Hears]
    void TakeOffEnded(GoodsChanged change)
    {
        if (change.Amounts.Any(amount => amount.Kind is GoodsKind.RoomCars or GoodsKind.MicRipples or GoodsKind.RoomBadges && amount.Count < 0))
            ShowChange(change.Player);
    }

    // Vehicles

    [RoomApi(RoomApiProtocal.RequestRoomCars)]
    public RespRoomCars ListCars(int player, ReqRoomCars request) => new()
    {
        Lists = [.. OwnedBy(player, GoodsKind.RoomCars).Select(car => new RoomCar
        {
            CarId = car.Id,
            CarName = NameOf(car, player),
            Desc = AboutOf(car, player),
            ImgUrl = files.PictureOf(car),
            ExpireAt = EndOf(player, car),
        })],
        CurrentCarId = things.Of(player).Car,
    };

    [RoomApi(RoomApiProtocal.RequestRoomCarUse)]
    public RespRoomCarUse UseCar(int player, ReqRoomCarUse request) => new()
    {
        CarId = request.CarId,
        Succ = Wear(player, GoodsKind.RoomCars, request.CarId) ? Done : NotHis,
        CurrentCarId = things.Of(player).Car,
    };

    // Badges and waves

    RoomBadge Describe(Good good, int player) => new()
    {
        BadgeId = good.Id,
        BadgeName = NameOf(good, player),
        Desc = AboutOf(good, player),
        ImgUrl = files.PictureOf(good),
        ExpireAt = EndOf(player, good),
    };

    /// <summary>What he wore until its time was over; told once.</summary>
    RoomBadge? TellEnded(int player, GoodsKind kind) => wardrobe.DropEnded(player, kind) is { } id && goods.Find(kind, id) is { } good ? Describe(good, player) : null;

    [RoomApi(RoomApiProtocal.badge_conf)]
    public RespBadgeConf ListAllBadges(int player, ReqBadgeConf request) => new() { Lists = [.. goods.Of(GoodsKind.RoomBadges).Select(badge => Describe(badge, player))] };

    [RoomApi(RoomApiProtocal.BadgeList)]
    public RespRoomBadge ListBadges(int player, ReqRoomBadge request)
    {
        var ended = TellEnded(player, GoodsKind.RoomBadges);
        return new RespRoomBadge
        {
            ExpiredBadge = ended,
            BadgeExpired = ended == null ? 0 : 1,
            CurrentBadgeId = things.Of(player).Badge,
            Lists = [.. OwnedBy(player, GoodsKind.RoomBadges).Select(badge => Describe(badge, player))],
        };
    }

    [RoomApi(RoomApiProtocal.BadgeUse)]
    public RespRoomBadgeUse UseBadge(int player, ReqRoomBadgeUse request) => new()
    {
        BadgeId = request.BadgeId,
        Succ = Wear(player, GoodsKind.RoomBadges, request.BadgeId) ? Done : NotHis,
        CurrentBadgeId = things.Of(player).Badge,
    };

    [RoomApi(RoomApiProtocal.micwave_list)]
    public RespRoomMicWave ListRipples(int player, ReqRoomMicWave request)
    {
        var ended = TellEnded(player, GoodsKind.MicRipples);
        return new RespRoomMicWave
        {
            ExpiredMicwave = ended,
            MicwaveExpired = ended == null ? 0 : 1,
            CurrentMicwaveId = things.Of(player).Ripple,
            Lists = [.. OwnedBy(player, GoodsKind.MicRipples).Select(ripple => Describe(ripple, player))],
        };
    }

    [RoomApi(RoomApiProtocal.micwave_use)]
    public RespRoomMicwaveUse UseRipple(int player, ReqRoomMicwaveUse request) => new()
    {
        MicwaveId = request.MicwaveId,
        Succ = Wear(player, GoodsKind.MicRipples, request.MicwaveId) ? Done : NotHis,
        CurrentMicwaveId = things.Of(player).Ripple,
    };

    // The frame of his own room

    [RoomApi(RoomApiProtocal.frame_list)]
    public RespFrameList ListFrames(int player, ReqFrameList request) => new()
    {
        CurrentFrameId = wardrobe.WornBy(player, GoodsKind.RoomFrames) ?? 0,
        Lists = [.. OwnedBy(player, GoodsKind.RoomFrames).Select(frame => new RoomFrame
        {
            FrameId = frame.Id,
            FrameName = NameOf(frame, player),
            FrameType = FrameType.FrameProp,
            Desc = AboutOf(frame, player),
            ImgUrl = files.PictureOf(frame),
            ExpireAt = EndOf(player, frame),
        })],
    };

    [RoomApi(RoomApiProtocal.frame_use)]
    public RespFrameUse UseFrame(int player, ReqFrameUse request) => new()
    {
        FrameId = request.FrameId,
        Succ = Wear(player, GoodsKind.RoomFrames, request.FrameId) ? Done : NotHis,
        CurrentFrameId = wardrobe.WornBy(player, GoodsKind.RoomFrames) ?? 0,
    };
}
