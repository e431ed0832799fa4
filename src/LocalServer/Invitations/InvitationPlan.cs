namespace Vorna.LocalServer;

/// <summary>What bringing friends is worth, as assets/Events/invitations.json describes it.</summary>
/// <param name="NewcomerDays">So long a new player can enter a code.</param>
/// <param name="Newcomer">For whoever enters a code, after his first whole game.</param>
/// <param name="Each">For each friend.</param>
/// <param name="Friends">For so many friends.</param>
sealed record InvitationPlan(
    Season Season, int NewcomerDays, int MostInSeason, List<Gift> Newcomer, List<Gift> Each, SortedDictionary<int, List<Gift>> Friends, InvitationPlan.Company Others,
    List<InvitationPlan.Goal> Goals, InvitationPlan.Worth Points, InvitationPlan.Income More)
{
    /// <summary>A server without the program's data invites nobody.</summary>
    public static readonly InvitationPlan Bare = new(new(), 7, 0, [], [], [], new(int.MaxValue, 0), [], new(0, 0, 0), new(0, 0, 0));

    /// <param name="Every">Days from one to the next.</param>
    public sealed record Company(int Every, int Most);

    /// <param name="PlayMoney">Cents.</param>
    public sealed record Goal(int Points, int Days, List<Gift>? Gifts = null, int PlayMoney = 0);

    public sealed record Worth(int NewPlayer, int ThreeGames, int CameBack);

    /// <param name="Percent">Of what a friend wins at a table.</param>
    public sealed record Income(double Percent, double OfTheirFriends, int MostADay);
}
