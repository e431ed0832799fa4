using System.Security.Cryptography;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>What an invited friend has done for whoever invited him.</summary>
enum FriendDeed
{
    NewPlayer = 0,
    ThreeGames = 1,
    CameBack = 2,
}

/// <summary>A friend has done something that counts for his inviter.</summary>
sealed record FriendHelped(int Inviter, int Friend, FriendDeed Deed);

/// <summary>
/// Who has brought whom. Everybody has a code, and a new player can enter that of one friend. He counts after his first whole game; a device counts once.
/// </summary>
[Service]
sealed class InvitedFriends(
    Database database, ServerClock clock, Accounts accounts, Profiles profiles, ComputerPlayers computers, Happenings happenings, BingoRecords bingo, ServerOptions options)
{
    /// <summary>None of these look alike.</summary>
    const string Letters = "ACDEFGHJKMNPQRTUVWXY34679";

    const int CodeLength = 8, ManyGames = 3, LongAway = 7;

    /// <summary>Whoever guesses has to wait: the account soon, and later everybody behind his address.</summary>
    readonly TriesByPlace byAccount = new(clock, 5, TimeSpan.FromMinutes(10)), byAddress = new(clock, 20, TimeSpan.FromMinutes(10));

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM invited_friends WHERE friend = {gone.Player} OR inviter = {gone.Player}");

    /// <param name="Counts">Since when he counts; 0 before his first whole game.</param>
    public sealed record Link(int Friend, int Inviter, string Code, long Counts);

    public InvitationPlan Plan { get; } = DataFile.Read<InvitationPlan>(options, "Events/invitations.json") ?? InvitationPlan.Bare;

    [SchemaStep(41, "invited friends")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE invitation_codes (player INTEGER PRIMARY KEY, code TEXT NOT NULL UNIQUE) WITHOUT ROWID;
        CREATE TABLE invited_friends (
            friend INTEGER NOT NULL, inviter INTEGER NOT NULL, code TEXT NOT NULL, device BLOB, time INTEGER NOT NULL, counts INTEGER NOT NULL DEFAULT 0,
            games INTEGER NOT NULL DEFAULT 0, seen INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (friend, inviter)) WITHOUT ROWID;
        CREATE INDEX friends_by_inviter ON invited_friends (inviter);
        """);

    // Codes

    public string CodeOf(int player)
    {
        while (true)
        {
            if (database.ReadOne($"SELECT code FROM invitation_codes WHERE player = {player}", static row => row.GetString(0)) is { } code)
                return code;
            database.Execute($"INSERT OR IGNORE INTO invitation_codes VALUES ({player}, {RandomNumberGenerator.GetString(Letters, CodeLength)})");
        }
    }

    public Link? InviterOf(int player) => player < Accounts.FirstPlayerId ? null : database.ReadOne(
        $"SELECT friend, inviter, code, counts FROM invited_friends WHERE friend = {player}", static row => new Link(row.GetInt32(0), row.GetInt32(1), row.GetString(2), row.GetInt64(3)));

    public DateTimeOffset EndOfNewness(int player) => accounts.Find(player)!.Registered.AddDays(Plan.NewcomerDays);

    public bool IsNew(int player) => clock.Now < EndOfNewness(player);

    /// <summary>A newcomer enters a code, in whatever way he writes it.</summary>
    /// <param name="device">From which he plays; when it doesn't say, his address stands for it.</param>
    /// <returns>What was wrong; null when he is somebody's friend now.</returns>
    public Refusal? Enter(int player, string? text, string? device, string address)
    {
        if (!byAccount.IsAllowed($"{player}") || !byAddress.IsAllowed(address))
            return Refusal.TooOften;
        var code = new string([.. (text ?? "").Where(char.IsAsciiLetterOrDigit)]).ToUpperInvariant();
        var inviter = (int)database.Number($"SELECT player FROM invitation_codes WHERE code = {code}");
        if (inviter == player)
            return Refusal.OwnCode;
        if (inviter == 0)
        {
            byAccount.Add($"{player}");
            byAddress.Add(address);
            return Refusal.WrongCode;
        }
        if (InviterOf(player) != null || !IsNew(player))
            return Refusal.NotNewAnyMore;
        if (InviterOf(inviter)?.Inviter == player)
            return Refusal.OwnFriend;
        var hash = SecretHash.Of(string.IsNullOrWhiteSpace(device) ? address : device);
        if (database.Number($"SELECT count(*) FROM invited_friends WHERE device = {hash}") > 0)
            return Refusal.DeviceCounted;
        database.Execute($"INSERT INTO invited_friends (friend, inviter, code, device, time) VALUES ({player}, {inviter}, {code}, {hash}, {clock.Seconds})");
        if (HasPlayed(player))
            CountGame(player, inviter);
        return null;
    }

    [PageFacts("pullNewRule.html")]
    object Facts() => new { games = ManyGames };

    // What they do

    /// <summary>At the board or at bingo.</summary>
    public bool HasPlayed(int player) => accounts.Find(player) is { Games: > 0 } || bingo.Of(player).totalNum > 0;

    [Hears]
    void Count(IAnyGameEnded game)
    {
        if (InviterOf(game.Player) is { } link)
            CountGame(game.Player, link.Inviter);
    }

    void CountGame(int friend, int inviter)
    {
        database.Execute($"UPDATE invited_friends SET games = games + 1, counts = CASE counts WHEN 0 THEN {clock.Seconds} ELSE counts END WHERE friend = {friend} AND inviter = {inviter}");
        var games = database.Number($"SELECT games FROM invited_friends WHERE friend = {friend} AND inviter = {inviter}");
        if (games is 1 or ManyGames)
            happenings.Tell(new FriendHelped(inviter, friend, games == 1 ? FriendDeed.NewPlayer : FriendDeed.ThreeGames));
    }

    [Hears]
    void Look(Arrived arrival)
    {
        if (arrival.DaysAway >= LongAway && InviterOf(arrival.Player) is { Counts: > 0 } link)
            happenings.Tell(new FriendHelped(link.Inviter, arrival.Player, FriendDeed.CameBack));
    }

    [Hears]
    void Look(CameOnline came) => FollowNowAndThen(came.Player);

    /// <summary>Nobody stays alone: who has invited no person finds that one of the others has followed him.</summary>
    void FollowNowAndThen(int player)
    {
        var (friends, others) = (FriendsOf(player), Plan.Others);
        if (friends.Any(static link => link.Friend < ComputerPlayers.FirstId) || friends.Count >= others.Most || !HasPlayed(player) || accounts.Find(player) is not { } known)
            return;
        // One who followed at a time to come did so by a clock that was ahead, and keeps no other back.
        var since = friends.Select(static link => link.Counts).Where(time => time <= clock.Seconds).DefaultIfEmpty(known.Registered.ToUnixTimeSeconds()).Max();
        if (clock.Seconds - since < others.Every * (long)TimeSpan.SecondsPerDay)
            return;
        var all = computers.All();
        var friend = all[new Random(player + friends.Count).Next(all.Count)].Id;
        if (friends.Exists(link => link.Friend == friend))
            return;
        database.Execute($"INSERT INTO invited_friends (friend, inviter, code, time, counts, games) VALUES ({friend}, {player}, {CodeOf(player)}, {clock.Seconds}, {clock.Seconds}, 1)");
        happenings.Tell(new FriendHelped(player, friend, FriendDeed.NewPlayer));
    }

    /// <summary>Those who count, the latest first.</summary>
    public List<Link> FriendsOf(int player) => [.. database.Read(
        $"SELECT friend, inviter, code, counts FROM invited_friends WHERE inviter = {player} AND counts > 0 ORDER BY counts DESC",
        static row => new Link(row.GetInt32(0), row.GetInt32(1), row.GetString(2), row.GetInt64(3)))];

    public TablePlayer? Find(int friend) => computers.Find(friend) ?? (accounts.Find(friend) is { } player ? profiles.AtTable(player) : null);
}
