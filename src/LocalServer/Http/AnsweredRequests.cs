using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>
/// A client that has missed the answer to a change sends the same request again. It gets the same answer, and nothing happens twice.
/// </summary>
[Service]
sealed class AnsweredRequests(OnlinePlayers online, ServerClock clock)
{
    /// <summary>So many changes a player makes in a minute or two. Everybody has his own, so that nobody's flood washes away those of others.</summary>
    const int Kept = 50;

    /// <summary>Nobody needs more for a number.</summary>
    const int Longest = 64;

    /// <summary>Nobody's client goes on trying for longer.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(5);

    readonly Dictionary<int, Queue<(string Request, Task<IResult> Answer)>> answered = [];

    public Task<IResult> Once(ApiCall call, Func<Task<IResult>> ask)
    {
        var request = call.Http.Request.Headers["Request-Id"].ToString();
        // Who asks for a file changes nothing, and a file can be large.
        if (call.PlayerId == 0 || request.Length is 0 or > Longest || !HttpMethods.IsPost(call.Http.Request.Method))
            return ask();
        if (!answered.TryGetValue(call.PlayerId, out var last))
            answered[call.PlayerId] = last = [];
        if (last.FirstOrDefault(before => before.Request == request).Answer is { } known)
            return known;
        if (last.Count == Kept)
            last.Dequeue();
        var answer = ask();
        last.Enqueue((request, answer));
        return answer;
    }

    [Hears]
    void Forget(WentOffline gone) => clock.After(patience, () =>
    {
        if (!online.Has(gone.Player))
            answered.Remove(gone.Player);
    });
}
