namespace Vorna.LocalServer;

/// <summary>What is bid for: assets/Rooms/auction.json explains it.</summary>
/// <param name="Lasts">How long a thing is lent.</param>
/// <param name="Gifts">How many gifts there are.</param>
/// <param name="Diamonds">What somebody bids for who has all things of that kind.</param>
sealed record AuctionPlan(IReadOnlyList<AuctionPlan.Lot> Lots, Words Mode, Words Lasts, Words Gifts, Words Diamonds)
{
    static readonly AuctionPlan bare = new([], [], [], [], []);

    /// <param name="Usual">What it costs in most rounds.</param>
    /// <param name="Places">So many bids win.</param>
    public sealed record Lot(Gift Gift, int Start, int Usual, int Places);

    public static AuctionPlan Read(ServerOptions options) => DataFile.Read<AuctionPlan>(options, "Rooms/auction.json") ?? bare;
}
