using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>What a banner over the seats tells: who did what, what it is about, and where a tap leads.</summary>
sealed record RoomNewsItem(IPlayerInfo? Who)
{
    const int LongestName = 16, ShortName = 6;

    /// <summary>How long each kind of banner needs to come, and how long it stays. A new kind is a row here and a case in <see cref="Of"/>. No table: one by our own enum is only compiled when the first banner comes, and holds its frame up.</summary>
    public static (float Come, float Stay)? Times(BroadcastType kind) => kind switch
    {
        BroadcastType.RoomBroadcast => (1, 6),
        BroadcastType.TransportationsEnterRoom => (0.6f, 3),
        BroadcastType.LuckyBroadcast => (1, 5),
        BroadcastType.TransportationsBroadcast => (2, 4),
        BroadcastType.TruthAndDareBroadcast => (1, 6),
        BroadcastType.GuessedNumberBroadcast => (1, 6),
        BroadcastType.RedPack => (1, 6),
        BroadcastType.BlindboxBroadcast => (1, 5),
        _ => null,
    };

    public string? Name { get; init; }

    public IPlayerInfo? To { get; init; }

    public string? ToName { get; init; }

    public string Words { get; init; } = "";

    /// <summary>A gift by its number, whose picture is loaded.</summary>
    public long Gift { get; init; }

    public string? Picture { get; init; }

    public string Number { get; init; } = "";

    /// <summary>Coins or diamonds burst out of it.</summary>
    public bool IsWin { get; init; }

    public (string Key, Action Act)? Way { get; init; }

    public static RoomNewsItem? Of(object news) => news switch
    {
        ClientNoticeGift gift => new(gift.GetSendFromUser())
        {
            Name = gift.GetSendFromUser().GetName(),
            To = gift.GetSendToUser(),
            ToName = gift.IsBatch ? Say("online_all") : gift.GetSendToUser()?.GetName(),
            Gift = gift.GetGiftView().GetId(),
            Number = Times1(gift.GetGiftView().GetTotalNum()),
            Way = WayTo(gift.GetRoomView().GetRoomId()),
        },
        ClientNotifyLuckyGift win => new(win.GetSendFromUser())
        {
            Name = win.GetSendFromUser().GetName(),
            Gift = win.GetGiftView().GetId(),
            Number = $"+{win.GetLotteryAmount():N0}",
            IsWin = true,
            Way = GiveToo(win.GetGiftView().GetId()),
        },
        ClientNotifyBlindboxBroadcast box => new(box.GetSendFromUser())
        {
            Name = box.GetSendFromUser().GetName(),
            Gift = box.GetBlindboxHiddenEditionGiftId(),
            Way = GiveToo(box.GetBlindGiftId()),
        },
        NoticeCar car => new(new ClientUserModel(car.User)) { Words = Did(Short(car.User.Name), Say("bag_compound_car")), Picture = car.carImg },
        ClientUserModel { } arrival => new(arrival) { Words = Did(KestroHelper.OptimizeName(arrival.GetName(), LongestName), Say("cr_chat_enter")), Gift = arrival.GetCarID() },
        ClientNoticeGetGift prize => new((IPlayerInfo?)null)
        {
            Words = Did(prize.userName, $"{Say("cr_lucky_get")} {Say("td_gets")}"),
            Picture = prize.propImage,
            Number = Times1(prize.propNum),
            Way = WayTo(prize.roomId),
        },
        GuessRewardUser winner => new((IPlayerInfo?)null) { Words = Did(winner.Name, Say("gn_get", $"{winner.Diamond:N0}")), Way = WayTo(winner.roomId) },
        NotifyRedPackAttractBarrage pack => new(new ClientUserTinyModel(pack.User))
        {
            Words = Say("sharing_st", pack.User.Name),
            Number = $"{pack.Total:N0}",
            IsWin = true,
            Way = WayTo(pack.roomId),
        },
        _ => null,
    };

    /// <summary>A name keeps its own order, and the dots where it was cut their place.</summary>
    static string Did(string? name, string what) => TextFormat.Fill($"{{0}} {what}", name);

    static string Times1(int count) => $"×{count}";

    static string Short(string? name) => KestroHelper.OptimizeName(name, ShortName);

    /// <summary>None to the room in which the player is.</summary>
    static (string, Action)? WayTo(long room) =>
        room == 0 || room == RoomLogic.Inst.LogicData.roomId ? null : ("room_news_go", () => UIHelper.JumpChatRoom(room, true));

    static (string, Action) GiveToo(long gift) =>
        ("room_news_give", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, gift) { isCommonTabDisabled = true }));
}
