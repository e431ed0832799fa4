namespace Vorna;

/// <summary>What lies in letters, each thing once with its sum.</summary>
public sealed class RewardDetailData
{
    public enum ItemType
    {
        Coin = 1,
        Diamond = 2,
        Prop = 3,
        VIP1 = 4,
        Exp = 5,
        ExpCapsule = 6,
        Skin = 7,
        VIP2 = 8,
        VIP3 = 9,
        Bingo = 10,
        ChatRoomGift = 11,
        VipRoomTicket = 12,
        SkinParts = 13,
        Emoji = 20,
        Crystal = 200,
        Energy = 201,
    }

    public ItemType Type { get; init; } = ItemType.Coin;

    /// <summary>Seconds of a frame, 0 for ever; hours of what else is lent.</summary>
    public long Num { get; init; }

    public int Id { get; init; }

    public int Quality { get; init; } = 1;

    public string? Url { get; init; }
}
