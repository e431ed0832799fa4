using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>
/// A client that has missed the answer to a change sends the same request again. It gets the same answer, and nothing happens twice, also when the server has begun anew
/// meanwhile. What has failed is tried again.
/// </summary>
[Service]
sealed class AnsweredRequests
{
    /// <summary>So many changes a player makes in a minute or two. Everybody has his own, so that nobody's flood washes away those of others.</summary>
    const int Kept = 50;

    /// <summary>Nobody needs more for a number.</summary>
    const int Longest = 64;

    /// <summary>Nobody's client goes on trying for longer.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(5);

    readonly Database database;
    readonly OnlinePlayers online;
    readonly ServerClock clock;
    readonly Dictionary<int, Queue<(string Request, Task<IResult> Answer)>> answered = [];

    public AnsweredRequests(Database database, OnlinePlayers online, ServerClock clock)
    {
        (this.database, this.online, this.clock) = (database, online, clock);
        foreach (var (player, request, answer) in database.Read($"SELECT player, request, answer FROM answered_requests ORDER BY number",
            static row => (row.GetInt32(0), row.GetString(1), row.GetFieldValue<byte[]>(2))))
            Of(player).Enqueue((request, Task.FromResult(ApiRouter.AsJson(answer))));
        foreach (var player in answered.Keys)
            ForgetLater(player);
    }

    [SchemaStep(58, "answers to changes")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE answered_requests (number INTEGER PRIMARY KEY, player INTEGER NOT NULL, request TEXT NOT NULL, answer BLOB NOT NULL);
        CREATE INDEX answered_requests_by_player ON answered_requests (player);
        """);

    Queue<(string Request, Task<IResult> Answer)> Of(int player)
    {
        if (!answered.TryGetValue(player, out var last))
            answered[player] = last = [];
        return last;
    }

    /// <summary>Its number; null for what changes nothing. Who asks for a file doesn't, and a file can be large.</summary>
    static string? NumberOf(ApiCall call) =>
        call.PlayerId != 0 && HttpMethods.IsPost(call.Http.Request.Method) && call.Http.Request.Headers["Request-Id"].ToString() is { Length: > 0 and <= Longest } number ? number : null;

    /// <summary>Somebody has paid. If he misses the answer, his client would let him pay again. Only the game's own client says what it is.</summary>
    public static void ExpectNumber(ApiCall call, bool isFromGame)
    {
        if (isFromGame && NumberOf(call) == null)
            Wiring.Fault($"{call.Http.Request.Path} costs something and has no number: whoever misses the answer pays again. The client's KnownChanges have to name it");
    }

    public Task<IResult> Once(ApiCall call, Func<Task<IResult>> ask)
    {
        if (NumberOf(call) is not { } request)
            return ask();
        var last = Of(call.PlayerId);
        if (last.FirstOrDefault(before => before.Request == request && !before.Answer.IsFaulted).Answer is { } known)
            return known;
        if (last.Count == Kept)
            last.Dequeue();
        var answer = ask();
        last.Enqueue((request, answer));
        return answer;
    }

    /// <summary>Writes the answer down with what it tells of, for the next server. Whoever has only read can ask that one again, and reads on a full disk too.</summary>
    public void Keep(ApiCall call, Func<byte[]> answer)
    {
        if (NumberOf(call) is not { } request || database.HasOnlyRead)
            return;
        database.Transaction(() =>
        {
            database.Execute($"INSERT INTO answered_requests (player, request, answer) VALUES ({call.PlayerId}, {request}, {answer()})");
            database.Execute($"""
                DELETE FROM answered_requests WHERE player = {call.PlayerId}
                    AND number <= (SELECT number FROM answered_requests WHERE player = {call.PlayerId} ORDER BY number DESC LIMIT 1 OFFSET {Kept})
                """);
        });
    }

    [Hears]
    void Forget(WentOffline gone) => ForgetLater(gone.Player);

    void ForgetLater(int player) => clock.After(patience, () =>
    {
        if (online.Has(player))
            return;
        answered.Remove(player);
        database.Execute($"DELETE FROM answered_requests WHERE player = {player}");
    });
}
