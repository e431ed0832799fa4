using Vorna.Engine;

namespace Vorna;

/// <summary>One request of the JSON API, from its queueing to its answer.</summary>
sealed class RequestForm
{
    public required string url { get; init; }

    /// <summary>The signed request as JSON, in the clear.</summary>
    public required string data { get; init; }

    /// <summary>The login token when the request was queued.</summary>
    public required string token { get; init; }

    public required RequestType requestType { get; init; }

    public required string md5 { get; init; }

    /// <summary>By this the server knows a request that is sent again.</summary>
    public string Id { get; } = RandomStringBuilder.CreateRandomStr(20);

    public required Answer Answer { get; set; }

    /// <summary>What had been said to the servers when it was asked.</summary>
    public int Said { get; set; }

    /// <summary>What it has brought is told to whoever made it, also when somebody makes the same change after it.</summary>
    public bool IsChange => KnownChanges.IsChange(new Uri(url).AbsolutePath);

    public bool IsGet => requestType == RequestType.Get || requestType == RequestType.Unkonw && HttpGetFunc.getFuncs.Any(url.Contains);
}

/// <summary>Who hears of the end of a request. Exactly one of the three is called, once.</summary>
/// <param name="Read">Reads the reply on a worker, before the caller hears of it.</param>
/// <param name="Replaced">An identical request took over before the reply came; only the caller of that one gets a reply.</param>
sealed record Answer(Action<string>? Success, Action<string>? Fail, Action? Replaced, Action<string>? Read = null)
{
    public static Answer Nobody { get; } = new(null, null, null);

    /// <summary>The press for which it was asked.</summary>
    public long Cause { get; } = Surprise.Cause;
}
