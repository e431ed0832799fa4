namespace Vorna;

/// <summary>
/// A game that plays over the gateway, and what it wants to know of the line. It hears only while the line is its own; see
/// <see cref="GatewayNet.StartConnect"/>.
/// </summary>
public sealed class GatewayOwner
{
    /// <summary>An attempt begins, the first one or one after the line broke.</summary>
    public Action? StartConnect { get; init; }

    /// <summary>The line stands, for the first time or again: the game logs in.</summary>
    public Action? Connected { get; init; }

    /// <summary>The line broke. It comes back by itself.</summary>
    public Action? DisConnected { get; init; }

    public Action<Exception>? ConnectError { get; init; }

    /// <summary>One of the watched requests got no answer.</summary>
    public Action<MessageTypeV2>? Timeout { get; init; }
}
