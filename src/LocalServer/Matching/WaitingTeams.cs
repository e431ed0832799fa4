using GameHall;

namespace Vorna.LocalServer;

/// <summary>A table for two teams that is still being filled: whoever sits side by side plays together.</summary>
sealed class WaitingTeams(TableWish wish) : WaitingTable(wish)
{
    readonly HashSet<Connection> told = [];

    bool IsQuick => Wish.Together == 1;

    /// <summary>Friends who came as a team see the others when the game begins.</summary>
    public override void Show()
    {
        // Whoever has gone and comes again needs his window anew.
        told.IntersectWith(People);
        foreach (var connection in People.Where(_ => IsQuick))
        {
            var message = Teams.Reply(told.Add(connection) ? TeamOp.Quick : TeamOp.QuickProgress, connection.PlayerId, Wish);
            message.Players.AddRange(Players.Select(player => Teams.Of(player)));
            connection.Send(message);
        }
    }

    public override void Lead(Connection connection, MatchGameStartResponse call)
    {
        connection.Send(new TeamStartResponse
        {
            Idx = call.Idx,
            Roomid = call.Roomid,
            Token = call.Token,
            gameId = call.gameId,
            Host = call.Host,
            Port = call.Port,
            Players = [.. Players.Select(player => Teams.Of(player))],
        });
    }

    public override void Refuse(Connection connection, ErrorCode code) =>
        connection.Send(Teams.Refusal(IsQuick ? TeamOp.Quick : TeamOp.Search, connection.PlayerId, code));
}
