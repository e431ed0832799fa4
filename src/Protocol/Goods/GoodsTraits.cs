using GameHall;
using InLetter = Vorna.RewardDetailData.ItemType;

namespace Vorna;

/// <summary>
/// What lists and messages call a kind of goods, each in numbers of its own. Every kind has its row here, and without one nothing compiles. Null says that
/// nobody gets it there.
/// </summary>
/// <param name="Reward">In lists of prizes. What a player sees of it stands in the client's row of that name, in RewardKind.</param>
/// <param name="Letter">As something that lies in a letter.</param>
/// <param name="Hall">In the hall's older messages, which tell how rankings have ended.</param>
/// <param name="Exchange">On the shelf of things for royal coins.</param>
/// <param name="Picture">Its picture among those of the road, for what has no row in the goods' file.</param>
/// <param name="IsTime">It is only lent, has no number, and counts in hours.</param>
public sealed record GoodsTraits(LocalAssetType? Reward, InLetter? Letter, ItemType? Hall, ExchangeItemPreviewType? Exchange, string? Picture = null, bool IsTime = false)
{
    /// <summary>Letters have no word for most things. What bears this one is shown by its picture.</summary>
    const InLetter Thing = InLetter.Emoji;

    static readonly GoodsTraits
        skin = new(LocalAssetType.Skin, InLetter.Skin, ItemType.Skin, ExchangeItemPreviewType.Skin),
        forRooms = new(LocalAssetType.ChatProp, Thing, null, ExchangeItemPreviewType.RoomItem),
        noPrize = new(null, null, null, null);

    static readonly Dictionary<GoodsKind, GoodsTraits> all = Enum.GetValues<GoodsKind>().ToDictionary(static kind => kind, RowOf);

    public static GoodsTraits Of(GoodsKind kind) => all[kind];

    /// <summary>What the hall's older messages call a prize; null for what they can't tell.</summary>
    public static ItemType? HallOf(LocalAssetType reward) => all.Values.FirstOrDefault(traits => traits.Reward == reward)?.Hall;

    // Every name has its row; numbers without a name never come here.
#pragma warning disable CS8524
    static GoodsTraits RowOf(GoodsKind kind) => kind switch
    {
        GoodsKind.Coins => new(LocalAssetType.Coin, InLetter.Coin, ItemType.Coin, null),
        GoodsKind.Diamonds => new(LocalAssetType.Diamond, InLetter.Diamond, ItemType.Jewel, null, "diamond"),

        GoodsKind.Dice or GoodsKind.Pieces or GoodsKind.Bubbles or GoodsKind.Boards or GoodsKind.BingoCards or GoodsKind.BingoStamps or GoodsKind.Entrances or GoodsKind.Captures
            or GoodsKind.Arrivals or GoodsKind.NameColours or GoodsKind.Covers or GoodsKind.Adornments or GoodsKind.PageStyles => skin,
        GoodsKind.SkinParts => new(LocalAssetType.Frag, InLetter.SkinParts, ItemType.SkinFragment, ExchangeItemPreviewType.SkinFrag),
        GoodsKind.Frames => new(LocalAssetType.HeadFrame, InLetter.Prop, ItemType.Prop, ExchangeItemPreviewType.HeadFrame),

        // They are opened before they are given; in lists each has its own place, from the first on.
        GoodsKind.Chests => new(LocalAssetType.Chest1, null, null, null),
        GoodsKind.BingoHelpers => new(LocalAssetType.Bingo, InLetter.Bingo, ItemType.BingoProp, null),
        GoodsKind.DoubleExperience => new(LocalAssetType.DoubleExp, InLetter.ExpCapsule, ItemType.ExpCapsule, null, IsTime: true),
        GoodsKind.GuestTickets => new(LocalAssetType.VipRoomTicket, InLetter.VipRoomTicket, null, null, IsTime: true),

        GoodsKind.TravelCrystals => new(LocalAssetType.TravelCrystal, InLetter.Crystal, null, null, "crystal"),
        GoodsKind.TravelEnergy => new(LocalAssetType.TravelStrength, InLetter.Energy, null, null, "energy"),
        GoodsKind.TravelShields => new(LocalAssetType.URL, Thing, null, null, "shield"),
        GoodsKind.TravelStars => new(LocalAssetType.URL, Thing, null, null, "star"),

        GoodsKind.RoomGifts => new(LocalAssetType.ChatGift, InLetter.ChatRoomGift, null, ExchangeItemPreviewType.Gift),
        GoodsKind.RoomBackgrounds => new(LocalAssetType.ChatBg, Thing, null, ExchangeItemPreviewType.RoomBg),
        GoodsKind.RoomCars or GoodsKind.MicRipples or GoodsKind.RoomBadges or GoodsKind.RoomFrames or GoodsKind.RoomPieces or GoodsKind.RoomCards or GoodsKind.Stickers
            or GoodsKind.MicEmojis or GoodsKind.FlyingMessages => forRooms,
        GoodsKind.Throws => new(LocalAssetType.InteractiveProps, Thing, null, null),

        // These count, mark or open something, and lie in no list of prizes.
        GoodsKind.Tags or GoodsKind.RoyalCoins or GoodsKind.UndoCards or GoodsKind.Riches or GoodsKind.FilmUndos or GoodsKind.Vip or GoodsKind.RoomPoints or GoodsKind.Vouchers
            or GoodsKind.RoomActivity or GoodsKind.ClubPoints or GoodsKind.RoomProgress => noPrize,
    };
#pragma warning restore CS8524
}
