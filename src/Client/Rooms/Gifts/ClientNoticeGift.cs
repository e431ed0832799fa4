using Xclient;

namespace ChatRoom;

/// <summary>Somebody has given something: what lines, banners, films and flights are made of.</summary>
public sealed class ClientNoticeGift
{
    /// <summary>Wins from here on are celebrated.</summary>
    const long GreatCoins = 3000, GreatDiamonds = 300;

    readonly ClientGiftView _clientGiftView;
    readonly ClientRoomView _clientRoomView;
    readonly ClientUserTinyModel _clientUser;

    /// <summary>Null when everybody on the seats got it.</summary>
    readonly ClientUserTinyModel? _toUser;

    readonly GiftHornType _hornType;
    readonly BatchType _batchType;
    readonly RoomEnum.GiftCurrencyType _giftCurrencyType;
    readonly int _iBelongSeriesGiftId;
    long[]? _lotteryAmount;
    int _combo;

    public ClientNoticeGift(GiftView gift, RoomView? room, UserTinyModel user, UserTinyModel? toUser, GiftHornType hornType, BatchType batchType,
        RoomEnum.GiftCurrencyType currency, long[]? lotteryAmount, int combo, int gameSeat, int belongSeriesGiftId)
    {
        _clientGiftView = new ClientGiftView(gift) { combo = { SilentValue = combo } };
        (_clientRoomView, _clientUser) = (new ClientRoomView(room ?? new RoomView()), new ClientUserTinyModel(user));
        _toUser = toUser == null ? null : new ClientUserTinyModel(toUser);
        (_hornType, _batchType, _giftCurrencyType) = (hornType, batchType, currency);
        (_lotteryAmount, _combo) = (lotteryAmount, combo);
        totalLottery = lotteryAmount?.Sum() ?? 0;
        lotteryString = lotteryAmount == null ? null : string.Join("+", lotteryAmount);
        (_iBelongSeriesGiftId, this.gameSeat) = (belongSeriesGiftId, gameSeat);
    }

    public long totalLottery { get; }

    public string? lotteryString { get; }

    /// <summary>Of the receiver at the game that the room watches; −1 outside of it.</summary>
    public int gameSeat { get; }

    public ClientGiftView GetGiftView() => _clientGiftView;
    public ClientRoomView GetRoomView() => _clientRoomView;
    public ClientUserTinyModel GetSendFromUser() => _clientUser;
    public ClientUserTinyModel? GetSendToUser() => _toUser;
    public GiftHornType GetGiftHornType() => _hornType;
    public RoomEnum.GiftCurrencyType GetGiftCurrencyType() => _giftCurrencyType;
    public long GetTotalLotteryAmount() => totalLottery;
    public string? ABLotteryAmount => lotteryString;
    public long[]? GetLotteryAmount() => _lotteryAmount;
    public void SetLotteryAmount(long[]? amounts) => _lotteryAmount = amounts;
    public void SetCombo(int combo) => _combo = combo;
    public int GetBelongSeriesGiftId() => _iBelongSeriesGiftId;

    /// <summary>It flies to the seat of whoever gets it.</summary>
    public bool micEffect => _clientGiftView.GiftView.micEffect;

    /// <summary>The other gift goes on with the row that this one began.</summary>
    public bool IsCombo(ClientNoticeGift other) => _clientGiftView.GetId() == other._clientGiftView.GetId() && _clientUser.GetUserId() == other._clientUser.GetUserId()
        && _toUser?.GetUserId() == other._toUser?.GetUserId();

    public bool IsBatch => _batchType == BatchType.AllMic;

    public int GetCombo() => Math.Max(1, _combo);

    public bool isCommboGift => _combo > 0;

    public bool CanShowObtain(long lotteryAmount) => _lotteryAmount != null && lotteryAmount > 0;

    /// <summary>The player's own great wins burst out of the banner.</summary>
    public bool CanShowRecycle(long lotteryAmount) => _lotteryAmount != null && ((IUserModel)_clientUser).IsMySelf && _giftCurrencyType switch
    {
        RoomEnum.GiftCurrencyType.Coin => lotteryAmount >= GreatCoins,
        RoomEnum.GiftCurrencyType.Diamond => lotteryAmount >= GreatDiamonds,
        _ => false,
    };

    public int DiamondValue => _giftCurrencyType != RoomEnum.GiftCurrencyType.Diamond ? 0
        : (int)Math.Min(int.MaxValue, (long)_clientGiftView.GetCombo() * _clientGiftView.GetPrice() * _clientGiftView.GetNum());
}

/// <summary>Somebody's gift has paid back.</summary>
public sealed class ClientNotifyLuckyGift(NotifyLuckyGift luckyGift)
{
    const long LeastCoins = 3000, LeastDiamonds = 300;

    readonly ClientGiftView _clientGiftView = new(luckyGift.Gift);
    readonly ClientRoomView _clientRoomView = new(luckyGift.Room ?? new RoomView());
    readonly ClientUserTinyModel _clientUser = new(luckyGift.User);

    public ClientGiftView GetGiftView() => _clientGiftView;
    public ClientRoomView GetRoomView() => _clientRoomView;
    public ClientUserTinyModel GetSendFromUser() => _clientUser;
    public Xclient.GiftCurrencyType GetGiftType() => luckyGift.giftCurrencyType;
    public long GetLotteryAmount() => luckyGift.lotteryAmount;

    public bool CanShowBroadcast => GetLotteryAmount() >= (GetGiftType() == Xclient.GiftCurrencyType.Coin ? LeastCoins : LeastDiamonds)
        && (!ClientRoomLocalSetting.instance.reduceGiftNotice || _clientRoomView.IsInThisRoom() || luckyGift.poolType != LuckyPoolType.A);
}

/// <summary>Somebody has got something out of a game of truth or dare.</summary>
public sealed class ClientNoticeGetGift(
    long roomId, long userId, string headPhoto, int headStyle, string userName, int propId, string propName, int propNum, string propImage, bool isPatch)
{
    public long roomId { get; } = roomId;
    public long userId { get; } = userId;
    public string headPhoto { get; } = headPhoto;
    public int headStyle { get; } = headStyle;
    public string userName { get; } = userName;
    public int propId { get; } = propId;
    public string propName { get; } = propName;
    public int propNum { get; } = propNum;
    public string propImage { get; } = propImage;
    public bool isPatch { get; } = isPatch;
}

/// <summary>Somebody has found a hidden edition in a mystery box.</summary>
public sealed class ClientNotifyBlindboxBroadcast(int blindGiftId, int hiddenEditionGiftId, UserTinyModel user)
{
    readonly ClientUserTinyModel clientUserSender = new(user);

    public int GetBlindGiftId() => blindGiftId;

    /// <summary>The box itself when nothing was hidden in it.</summary>
    public int GetBlindboxHiddenEditionGiftId() => hiddenEditionGiftId != 0 ? hiddenEditionGiftId : blindGiftId;

    public ClientUserTinyModel GetSendFromUser() => clientUserSender;
}
