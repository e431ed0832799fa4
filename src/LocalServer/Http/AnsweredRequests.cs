using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>
/// A client that has missed the answer to a change sends the same request again. It gets the same answer, and nothing happens twice.
/// </summary>
[Service]
sealed class AnsweredRequests
{
    /// <summary>So many changes all players together make in a minute or two.</summary>
    const int Kept = 1000;

    /// <summary>Nobody needs more for a number.</summary>
    const int Longest = 64;

    readonly Dictionary<(int Player, string Request), Task<IResult>> answered = [];
    readonly Queue<(int Player, string Request)> oldest = [];

    public Task<IResult> Once(ApiCall call, Func<Task<IResult>> ask)
    {
        var key = (call.PlayerId, call.Http.Request.Headers["Request-Id"].ToString());
        if (key is (0, _) or (_, { Length: 0 or > Longest }))
            return ask();
        if (answered.TryGetValue(key, out var known))
            return known;
        if (oldest.Count == Kept)
            answered.Remove(oldest.Dequeue());
        oldest.Enqueue(key);
        return answered[key] = ask();
    }
}
