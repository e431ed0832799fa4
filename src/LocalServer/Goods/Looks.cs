using Common;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>How players look: what they wear, in the form that messages have for it.</summary>
[Service]
public sealed class Looks(GoodsCatalogue goods, Purse purse, Wardrobe wardrobe)
{
    /// <summary>So many things of a kind a new player finds.</summary>
    const int OfEachKind = 2;

    static readonly GoodsKind[] firstKinds = [GoodsKind.Dice, GoodsKind.Pieces, GoodsKind.Bubbles, GoodsKind.Boards, GoodsKind.Frames];

    public Look Of(int player)
    {
        var worn = wardrobe.WornBy(player);
        return new Look(kind => worn.GetValueOrDefault(kind));
    }

    /// <summary>What his own client is told when somebody else than the player has changed it, also of the kinds of which he wears nothing any more.</summary>
    public WearedSkinIdResponse Tell(int player)
    {
        var worn = wardrobe.WornBy(player);
        return new WearedSkinIdResponse
        {
            WearedSkinIds = new WearedSkinIds(),
            wearInfos = [.. Enum.GetValues<SkinType>().Select(type => new WearInfo { skinType = type, skinId = worn.GetValueOrDefault((GoodsKind)type) })],
        };
    }

    /// <summary>A name is plain, or shines in the colours that it had last. The first time these are the first that its owner has.</summary>
    public void LetNameShine(int player, bool isOn)
    {
        if (!isOn)
            wardrobe.PutAway(player, GoodsKind.NameColours);
        else if (wardrobe.WornBy(player, GoodsKind.NameColours) == null && !wardrobe.TakeOut(player, GoodsKind.NameColours) && goods.Of(GoodsKind.NameColours).FirstOrDefault(colours => wardrobe.Has(player, colours.Kind, colours.Id)) is { } own)
            wardrobe.Wear(player, own.Kind, own.Id);
    }

    /// <summary>
    /// The server's own players wear what their VIP level allows and newcomers don't have, each his own, and keep it. One in five goes without.
    /// </summary>
    public Look OfComputer(int id, int vip) => new(kind =>
    {
        var shelf = goods.Of(kind).Where(good => good is { Start: false, IsFree: false, Royal: 0, League: 0 } && good.Vip <= vip).ToArray();
        var lot = Lot(id, kind);
        return shelf.Length == 0 || lot.Next(5) == 0 ? 0 : shelf[lot.Next(shelf.Length)].Id;
    });

    /// <summary>A new player gets a small wardrobe of his own, and wears something from it.</summary>
    public void DressNewcomer(int player)
    {
        foreach (var kind in firstKinds)
        {
            var shelf = goods.Of(kind).Where(good => good.Start).ToArray();
            Lot(player, kind).Shuffle(shelf);
            var gifts = shelf.Take(OfEachKind).ToArray();
            _ = purse.Give(player, $"first {kind}", Reason.Welcome, gifts.Select(good => new Amount(kind, good.Id)));
            if (gifts.Length > 0)
                wardrobe.Wear(player, kind, gifts[0].Id);
        }
    }

    /// <summary>Falls the same way in every run.</summary>
    static Random Lot(int player, GoodsKind kind) => new(unchecked((int)((uint)(player * 31 + (int)kind * 7919) * 2654435761)));
}

/// <summary>What one player wears.</summary>
public sealed class Look
{
    const int NoFrame = -1, Shines = 1, IsPlain = -1;

    public static readonly Look Plain = new(_ => 0);

    public Look(Func<GoodsKind, int> worn)
    {
        Frame = worn(GoodsKind.Frames) is > 0 and var frame ? frame : NoFrame;
        Board = worn(GoodsKind.Boards);
        Skins = new UseSkinProto
        {
            diceSkinId = worn(GoodsKind.Dice),
            chessSkinId = worn(GoodsKind.Pieces),
            talkSkinId = worn(GoodsKind.Bubbles),
            colorfulNickname = worn(GoodsKind.NameColours),
            entryAnimation = worn(GoodsKind.Entrances),
            chessFightAnimation = worn(GoodsKind.Captures),
            chessEndAnimation = worn(GoodsKind.Arrivals),
            Cover = worn(GoodsKind.Covers),
            Decoration = worn(GoodsKind.Adornments),
            playerInfoTheme = worn(GoodsKind.PageStyles),
        };
    }

    /// <summary>−1 for a head without one.</summary>
    public int Frame { get; }

    /// <summary>How the profile says whether the name has colours.</summary>
    public int NameStatus => Skins.colorfulNickname > 0 ? Shines : IsPlain;

    /// <summary>0 for the house's own.</summary>
    public int Board { get; }

    public UseSkinProto Skins { get; }
}
