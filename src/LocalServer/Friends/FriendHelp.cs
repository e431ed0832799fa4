using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A friend's help has taken time off somebody's chests.</summary>
public sealed record HelpedByFriend(int Player, TimeSpan Saved);

/// <summary>Somebody wants to know in how many minutes his friends can help him again; 0 for now.</summary>
sealed record AskedForHelp(int Player)
{
    public int Minutes { get; set; }
}

/// <summary>Friends help each other with their chests, each once a day.</summary>
sealed class FriendHelp(Database database, ServerClock clock, Friendships friendships, PlayerCards cards, Happenings happenings)
{
    const int MostADay = 10, Minutes = 5;

    /// <summary>Computer players help on every third day without being asked, and always in return.</summary>
    const int HelpfulDay = 3;

    /// <summary>By then everybody has helped in return, one sooner and another later.</summary>
    static readonly TimeSpan LastReturn = TimeSpan.FromMinutes(3);

    const double FirstReturn = 0.1;

    /// <summary>Who is about to help whom in return. What a server that ended had in mind comes with the next look.</summary>
    readonly HashSet<(int Helper, int Friend)> returning = [];

    [SchemaStep(17, "help of friends")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE friend_help (player INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, is_received INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (player, friend, day)) WITHOUT ROWID
        """);

    /// <summary>Nobody asks for the help of yesterday.</summary>
    [SchemaStep(36, "help of today only")]
    static void ForgetOld(Database database) => database.Execute($"""
        DELETE FROM friend_help WHERE day < (SELECT max(day) FROM friend_help);
        CREATE INDEX friend_help_by_day ON friend_help (day);
        """);

    [Hears]
    void Forget(CameOnline arrival) => database.Execute($"DELETE FROM friend_help WHERE day < {Today}");

    int Today => clock.Today.DayNumber;

    [Post(VornaSwaggerProtocal.AccountGameHelpSkinchest)]
    public AccountGameHelpSkinchestModel Tell(ApiCall call)
    {
        var friends = friendships.FriendsOf(call.PlayerId);
        var helped = HelpedBy(call.PlayerId);
        foreach (var friend in friends.Where(friend => IsComputer(friend) && ((friend + Today) % HelpfulDay == 0 || helped.Contains(friend) && !returning.Contains((friend, call.PlayerId)))))
            Keep(friend, call.PlayerId);
        return State(call.PlayerId, friends);
    }

    [Post(VornaSwaggerProtocal.AddSkinchestHelp)]
    public Answer<AccountGameHelpSkinchestModel> Help(ApiCall call, SkinchestHelpParamModel request)
    {
        var friends = friendships.FriendsOf(call.PlayerId);
        if (!friends.Contains((int)request.friendId) || !Help(call.PlayerId, (int)request.friendId))
            return Refusal.NotNow;
        return State(call.PlayerId, friends);
    }

    [Post(VornaSwaggerProtocal.SkinchestHelpReceived)]
    public Answer<AccountGameHelpSkinchestModel> Receive(ApiCall call, SkinchestHelpParamModel request) =>
        Receive(call.PlayerId, (int)request.friendId) ? State(call.PlayerId, friendships.FriendsOf(call.PlayerId)) : Refusal.NotNow;

    [Post(VornaSwaggerProtocal.SkinchestBatchHelpAndReceived)]
    public AccountGameHelpSkinchestModel DoAll(ApiCall call)
    {
        var friends = friendships.FriendsOf(call.PlayerId);
        foreach (var friend in friends)
        {
            Receive(call.PlayerId, friend);
            Help(call.PlayerId, friend);
        }
        return State(call.PlayerId, friends);
    }

    bool IsComputer(int player) => cards.AtTable(player) is { IsComputer: true };

    /// <summary>False when he has helped today.</summary>
    bool Keep(int helper, int friend) => database.Execute($"INSERT OR IGNORE INTO friend_help (player, friend, day) VALUES ({friend}, {helper}, {Today})") > 0;

    bool Help(int helper, int friend)
    {
        if (!Keep(helper, friend))
            return false;
        if (IsComputer(friend) && returning.Add((friend, helper)))
            clock.After(LastReturn * (FirstReturn + (1 - FirstReturn) * Random.Shared.NextDouble()), () =>
            {
                returning.Remove((friend, helper));
                Keep(friend, helper);
            });
        return true;
    }

    bool Receive(int player, int friend)
    {
        if (ReceivedBy(player) >= MostADay
            || database.Execute($"UPDATE friend_help SET is_received = 1 WHERE player = {player} AND friend = {friend} AND day = {Today} AND is_received = 0") == 0)
            return false;
        happenings.Tell(new HelpedByFriend(player, TimeSpan.FromMinutes(Minutes)));
        return true;
    }

    [Hears]
    void Tell(AskedForHelp asked)
    {
        var received = ReceivedBy(asked.Player);
        if (received > 0 && received >= Math.Min(MostADay, friendships.FriendsOf(asked.Player).Count))
            asked.Minutes = (int)Math.Ceiling((clock.Today.Next.Start - clock.Now).TotalMinutes);
    }

    int ReceivedBy(int player) => (int)database.Number($"SELECT count(*) FROM friend_help WHERE player = {player} AND day = {Today} AND is_received = 1");

    HashSet<int> HelpedBy(int player) => [.. database.Read($"SELECT player FROM friend_help WHERE friend = {player} AND day = {Today}", row => row.GetInt32(0))];

    AccountGameHelpSkinchestModel State(int player, List<int> friends)
    {
        var helped = HelpedBy(player);
        var helpers = database.Read($"SELECT friend, is_received FROM friend_help WHERE player = {player} AND day = {Today}", row => (row.GetInt32(0), row.GetBoolean(1)))
            .ToDictionary(row => row.Item1, row => row.Item2);
        var received = ReceivedBy(player);
        return new()
        {
            receiveNum = received,
            limitNum = MostADay,
            helpTime = Minutes,
            helpModels = [.. friends.Select(friend => new GameHelpFriendModel
            {
                friendId = friend,
                isHelp = helped.Contains(friend),
                isRebate = helpers.ContainsKey(friend),
                // With as much as he can have in a day nothing waits for him any more.
                isReceive = helpers.TryGetValue(friend, out var isTaken) && (isTaken || received >= MostADay),
            })],
        };
    }
}
