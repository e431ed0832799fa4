using System.Collections.Frozen;

namespace Vorna;

/// <summary>
/// What one side says and the other does not take yet, by the feature that will. Everything else without a taker is an error in the log. Whoever
/// builds one of these features takes its lines out; tests fail for lines that are not needed any more.
/// </summary>
public static class KnownGaps
{
    /// <summary>Commands of the client without a handler on the server.</summary>
    public static readonly FrozenSet<Enum> Questions = new Enum[][]
    {
        /* voices at the table through other services */ [ChessGame.Command.GetAgoraToken],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Requests of the client without an endpoint on the server, of both web services.</summary>
    public static readonly FrozenSet<string> Requests = new string[][]
    {
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Messages of the server without a handler in the client.</summary>
    public static readonly FrozenSet<string> Answers = new string[][]
    {
    }.SelectMany(feature => feature).ToFrozenSet();
}
