using System.Collections.Frozen;
using GameHall;
using Pck = Enums.Pck;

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
        /* talk at the table */ [ChessGame.Command.GetAgoraToken, ChessGame.Command.MicOffSelf],
        /* lessons */ [MessageTypeV2.CanNoviceGuideConcatenationCmd],
        /* rooms: bingo */ [Pck.ROOMBINGONumberSettings, Pck.ROOMBINGOEnd],
        /* rooms: pictures, stickers and flying messages */ [
            Pck.RoomSayImg, Pck.RoomSaySticker],
        /* rooms: managing */ [
            Pck.RoomSetroompwd, Pck.RoomUnlockroom, Pck.RoomFollowRoom, Pck.RoomShareRoom],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Requests of the client without an endpoint on the server, of both web services.</summary>
    public static readonly FrozenSet<string> Requests = new string[][]
    {
        /* rooms: managing */ ["/room/setting_all_live"],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Messages of the server without a handler in the client.</summary>
    public static readonly FrozenSet<string> Answers = new string[][]
    {
    }.SelectMany(feature => feature).ToFrozenSet();
}
