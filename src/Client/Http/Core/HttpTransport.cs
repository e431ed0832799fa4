using System.Net;
using System.Runtime.CompilerServices;
using System.Text;
using Vorna.Engine;

namespace Vorna;

/// <summary>The one HTTP client of the app, and the error texts that the layers above look for.</summary>
public static class HttpTransport
{
    const int LargestReply = 32 << 20;

    const string StatusLine = "HTTP/1.1 ";

    static readonly AppStatic<HttpClient> client = new(static () => Create(DecompressionMethods.All));

    /// <summary>A part of a packed file can't be unpacked.</summary>
    static readonly AppStatic<HttpClient> parts = new(static () => Create(DecompressionMethods.None));

    static readonly AppStatic<TimeSpan> timeout = new(static () => TimeSpan.FromSeconds(30));

    static readonly AppStatic<StrongBox<int>> underway = new(static () => new StrongBox<int>());

    /// <summary>Exchanges that have begun and not ended.</summary>
    public static int Underway => underway.Value.Value;

    /// <summary>Covers the whole exchange.</summary>
    public static TimeSpan Timeout
    {
        get => timeout.Value;
        set => timeout.Value = value;
    }

    /// <param name="patience">How much longer than others this exchange may take.</param>
    /// <param name="largest">A reply with more bytes fails.</param>
    public static async Task<HttpAnswer> SendAsync(HttpRequestMessage request, double patience = 1, int largest = LargestReply, CancellationToken stopped = default)
    {
        if (!PlainConnections.IsAllowed(request.RequestUri!))
            return new HttpAnswer(0, [], $"not encrypted: {request.RequestUri!.Host}");
        var count = underway.Value;
        Interlocked.Increment(ref count.Value);
        try
        {
            await ServerStart.Await(request);
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(stopped);
            limit.CancelAfter(Timeout * patience);
            using var reply = await client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
            await reply.Content.LoadIntoBufferAsync(largest, limit.Token);
            var body = await reply.Content.ReadAsByteArrayAsync(limit.Token);
            return new HttpAnswer((int)reply.StatusCode, body, reply.IsSuccessStatusCode ? "" : $"{StatusLine}{(int)reply.StatusCode} {reply.ReasonPhrase}");
        }
        catch (Exception x) when (x is HttpRequestException or OperationCanceledException or IOException)
        {
            return new HttpAnswer(0, [], Describe(x), IsLost: x is not HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError });
        }
        finally
        {
            Interlocked.Decrement(ref count.Value);
        }
    }

    /// <summary>For what is too large to be held: <paramref name="read"/> takes the reply as it comes. The caller says when it has lasted too long. Returns the error, or nothing.</summary>
    public static async Task<string> ReadAsync(HttpRequestMessage request, Func<HttpResponseMessage, CancellationToken, Task> read, CancellationToken cancel)
    {
        if (!PlainConnections.IsAllowed(request.RequestUri!))
            return $"not encrypted: {request.RequestUri!.Host}";
        try
        {
            await ServerStart.Await(request);
            using var reply = await parts.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel);
            await read(reply, cancel);
            return reply.IsSuccessStatusCode ? "" : $"{StatusLine}{(int)reply.StatusCode} {reply.ReasonPhrase}";
        }
        catch (Exception x) when (x is HttpRequestException or OperationCanceledException or IOException)
        {
            return Describe(x);
        }
    }

    /// <summary>Whether an error text says that no server was there, or none that answered.</summary>
    public static bool IsUnanswered(string error) => !error.StartsWith(StatusLine, StringComparison.Ordinal);

    public static bool IsTimeout(string error) => error.Contains("timeout", StringComparison.OrdinalIgnoreCase);

    public static string Describe(Exception error) => error switch
    {
        OperationCanceledException => "Request timeout",
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => "Cannot resolve destination host",
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => "Cannot connect to destination host",
        _ => error.Message,
    };

    static HttpClient Create(DecompressionMethods unpacks) => new(new SocketsHttpHandler
    {
        AutomaticDecompression = unpacks,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectTimeout = TimeSpan.FromSeconds(15),
        Proxy = new DirectToThisMachine(HttpClient.DefaultProxy),
    })
    {
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };

    /// <summary>The system's proxy cannot reach a server on this machine.</summary>
    sealed class DirectToThisMachine(IWebProxy proxy) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => proxy.Credentials;
            set => proxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => proxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
    }
}

/// <summary>A finished exchange. <paramref name="Error"/> is empty when it succeeded; the status is 0 without a reply.</summary>
/// <param name="IsLost">A server was there and may have done what it was asked for.</param>
public sealed record HttpAnswer(int Status, byte[] Body, string Error, bool IsLost = false)
{
    public string Text => Encoding.UTF8.GetString(Body);
}
