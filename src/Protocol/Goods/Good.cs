using System.Globalization;
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>One thing that players can own: a row of the goods' file.</summary>
public sealed record Good
{
    public GoodsKind Kind { get; init; }

    /// <summary>No second one of its kind has it.</summary>
    public int Id { get; init; }

    /// <summary>The name of its drawings. Without one it comes with the game.</summary>
    public string Art { get; init; } = "";

    /// <summary>What shows it in shops and lists when it comes with the game: a drawing below the assets.</summary>
    public string Picture { get; init; } = "";

    /// <summary>1 to 4.</summary>
    public int Quality { get; init; } = 1;

    /// <summary>By language: en, ar, es, pt.</summary>
    public IReadOnlyDictionary<string, string> Name { get; init; } = new Dictionary<string, string>();

    /// <summary>Of how many parts it is made. Each part has the price.</summary>
    public int Parts { get; init; } = 1;

    public int Coins { get; init; }

    public int Diamonds { get; init; }

    /// <summary>It comes with this VIP level, royal level or league; 0 for none.</summary>
    public int Vip { get; init; }

    public int Royal { get; init; }

    public int League { get; init; }

    /// <summary>So long it can be used; 0 for ever.</summary>
    public int Days { get; init; }

    /// <summary>New players find some of these in their wardrobe.</summary>
    public bool Start { get; init; }

    /// <summary>The stake from which on a match can bring it.</summary>
    public int Stake { get; init; }

    /// <summary>What clients must know beside the pictures; it lies in the bundle as "config".</summary>
    public JsonObject? Config { get; init; }

    /// <summary>What it is like as a gift in a chat room; null for what is none.</summary>
    public GiftTraits? Gift { get; init; }

    /// <summary>What it turns into; null for whatever stays what it is.</summary>
    public Making? Makes { get; init; }

    /// <summary>By language; empty when there is nothing to say.</summary>
    public IReadOnlyDictionary<string, string> About { get; init; } = new Dictionary<string, string>();

    /// <summary>The name of its bundle on the file host.</summary>
    public string Bundle => Kind switch
    {
        GoodsKind.Chests => $"box_{Id}",
        GoodsKind.MicEmojis => $"mic_emoji_{Id}",
        _ => Id.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>It has a bundle on the file host; other things without drawings of their own come with the game.</summary>
    public bool HasBundle => Art.Length > 0 || Kind is GoodsKind.RoomGifts or GoodsKind.Stickers or GoodsKind.MicEmojis
        or GoodsKind.RoomCars or GoodsKind.MicRipples or GoodsKind.RoomFrames;

    /// <summary>As a gift in a room it moves on the seat of whoever gets it. Greater ones have a film.</summary>
    public bool MovesOnSeat => Kind == GoodsKind.RoomGifts && Gift is { Effect.Length: 0, IsBox: false };

    /// <summary>Everybody has it.</summary>
    public bool IsFree => Art.Length == 0 && Coins + Diamonds + Vip + Royal + League == 0;
}
