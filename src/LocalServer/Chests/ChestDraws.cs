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

    public List<Gift> Draw(WonChest chest) => Draw(chest.Player, chest.Type, chest.Choice, Random.Shared);

    /// <param name="choice">What can be in it.</param>
    /// <param name="chance">One with a seed always draws the same.</param>
    public List<Gift> Draw(int player, int type, int choice, Random chance)
    {
        var kind = chests.Find(type)!;
        var row = table[Math.Clamp(kind.Quality, 1, table.Length) - 1];
        Good[] inside = [.. chests.In(kind, choice, player)];
        var good = inside[chance.Next(inside.Length)];
        var gifts = new List<Gift> { Skin(good, type == NewAccountSkinChestModel.Chest ? good.Parts : Number(row.Parts, chance)), new() { Kind = GoodsKind.Coins, Count = Number(row.Coins, chance) } };
        if (chance.Next(Certain) < row.DiamondChance)
            gifts.Add(new() { Kind = GoodsKind.Diamonds, Count = Number(row.Diamonds, chance) });
        return gifts;
    }

    static Gift Skin(Good good, int parts) => good.Kind == GoodsKind.Frames
        ? new() { Kind = GoodsKind.Frames, Id = good.Id, Days = FrameDays }
        : new() { Kind = GoodsKind.SkinParts, Id = good.Id, Count = parts };

    static int Number(Range range, Random chance) => chance.Next(range.Start.Value, range.End.Value);
}
