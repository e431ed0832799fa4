using Common;

namespace Vorna.LocalServer;

/// <summary>How players look: what they wear, in the form that messages have for it.</summary>
[Service]
public sealed class Looks(GoodsCatalogue goods)
{
    /// <summary>The server's own players wear something of everything, each his own, and keep it.</summary>
    public Look OfComputer(int id)
    {
        return new Look(Frame: Pick(GoodsKind.Frames), Board: Pick(GoodsKind.Boards), new UseSkinProto
        {
            diceSkinId = Pick(GoodsKind.Dice),
            chessSkinId = Pick(GoodsKind.Pieces),
            talkSkinId = Pick(GoodsKind.Bubbles),
        });

        int Pick(GoodsKind kind)
        {
            var shelf = goods.Of(kind);
            return shelf.Count == 0 ? 0 : shelf[new Random(HashCode(id, kind)).Next(shelf.Count)].Id;
        }
    }

    /// <summary>The same in every run.</summary>
    static int HashCode(int id, GoodsKind kind) => unchecked(id * 31 + (int)kind * 7919);
}

/// <param name="Frame">−1 for a head without one.</param>
public sealed record Look(int Frame, int Board, UseSkinProto Skins)
{
    public static readonly Look Plain = new(-1, 0, new UseSkinProto());
}
