using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <param name="Together">How many people come at once: friends who play as a team need two seats.</param>
/// <param name="Teams">Which kind of team game it is.</param>
sealed record TableWish(GameType Type, int Seats, int Stake, TableMode Mode = TableMode.Public, int Together = 1, TeamType Teams = TeamType.Classic);

/// <summary>A table that is still being filled.</summary>
class WaitingTable(TableWish wish)
{
    readonly List<(TablePlayer Player, Connection? Connection, Connection? Host)> seats = [];
    readonly TaskCompletionSource filled = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public TableWish Wish => wish;
    public bool IsFull => seats.Count == wish.Seats;
    public bool HasRoom => seats.Count + wish.Together <= wish.Seats;

    /// <summary>Ends when every seat has been taken for the first time.</summary>
    public System.Threading.Tasks.Task Waits => filled.Task;

    public void WaitNoLonger() => filled.TrySetResult();

    public bool HasPeople => People.Any();
    public IReadOnlyList<TablePlayer> Players => [.. seats.Select(seat => seat.Player)];
    public IEnumerable<Connection> People => seats.Select(seat => seat.Connection).OfType<Connection>();

    /// <param name="host">Who has brought a computer player, and takes him along when he goes.</param>
    public void Seat(TablePlayer player, Connection? connection = null, Connection? host = null)
    {
        seats.Add((player, connection, host));
        if (IsFull)
            filled.TrySetResult();
    }

    public bool Leave(Predicate<Connection> who) => seats.RemoveAll(seat => (seat.Connection ?? seat.Host) is { } connection && who(connection)) > 0;

    /// <summary>Shows everybody who sits here so far.</summary>
    public virtual void Show()
    {
        foreach (var connection in People)
        {
            connection.Send(new MatchGameInfoResponse { Idx = connection.PlayerId, isPrivate = 0, Players = [.. seats.Select(seat => Profiles.Of(seat.Player))] });
        }
    }

    /// <summary>Leads somebody to the table, which has been opened.</summary>
    public virtual void Lead(Connection connection, MatchGameStartResponse call) => connection.Send(call);

    public virtual void Refuse(Connection connection, ErrorCode code) => connection.Send(
        new MatchGameResponse { Result = OperateResult.Failed, Code = code, Idx = connection.PlayerId });
}
