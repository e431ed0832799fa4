using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What chests hold: some coins, sometimes diamonds, and always parts of one skin, or a frame for some days; the first one all parts of a skin. All draws come from this table.</summary>
[Service]
sealed class ChestDraws(Chests chests)
{
    /// <summary>In per cent.</summary>
    const int Certain = 100;

    const int FrameDays = 7;

    /// <summary>By the quality of the chest. Each last number is one more than the most.</summary>
    static readonly (Range Coins, Range Diamonds, int DiamondChance, Range Parts)[] table =
    [
        (80..201, 1..3, 10, 2..5),
        (300..601, 2..5, 25, 3..7),
        (800..1601, 4..9, 50, 4..9),
        (2000..5001, 10..21, Certain, 8..15),
    ];

    public List<Gift> Draw(WonChest chest)
    {
        var kind = chests.Find(chest.Type)!;
        var row = table[Math.Clamp(kind.Quality, 1, table.Length) - 1];
        Good[] inside = [.. chests.In(kind, chest.Choice)];
        var good = inside[Random.Shared.Next(inside.Length)];
        var gifts = new List<Gift> { Skin(good, chest.Type == NewAccountSkinChestModel.Chest ? good.Parts : Number(row.Parts)), new() { Kind = GoodsKind.Coins, Count = Number(row.Coins) } };
        if (Random.Shared.Next(Certain) < row.DiamondChance)
            gifts.Add(new() { Kind = GoodsKind.Diamonds, Count = Number(row.Diamonds) });
        return gifts;
    }

    static Gift Skin(Good good, int parts) => good.Kind == GoodsKind.Frames
        ? new() { Kind = GoodsKind.Frames, Id = good.Id, Days = FrameDays }
        : new() { Kind = GoodsKind.SkinParts, Id = good.Id, Count = parts };

    static int Number(Range range) => Random.Shared.Next(range.Start.Value, range.End.Value);
}
