using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>Everybody at a table hears its voices; the players speak.</summary>
sealed class TableVoices(LudoTables tables, VoiceRelay relay)
{
    static string ChannelOf(long table) => $"table {table}";

    [GameCommand(Command.GetTrtcToken)]
    void Open(Connection from, GetTRTCTokenRequest request)
    {
        var player = from.PlayerId;
        if (tables.TableOf(player) is { } table)
            from.Send(new GetTRTCTokenResponse { Token = relay.KeyFor(player, ChannelOf(table.RoomId), () => table.IsSeated(player)), roomId = table.RoomId });
    }

    [Hears]
    void Leave(LeftTable left) => relay.Leave(left.Player, ChannelOf(left.Table));

    [Hears]
    void Close(TableCleared cleared) => relay.Close(ChannelOf(cleared.Table));
}
