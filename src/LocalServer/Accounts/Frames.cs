using GameHall;

namespace Vorna.LocalServer;

/// <summary>The frames round the faces. The plain one is everybody's, the others are bought.</summary>
[Service]
public sealed class Frames
{
    const int None = -1;
    const int IsBought = 1;

    static readonly Frame[] all =
    [
        new(100_000, Currency.Coins, 0), new(100_003, Currency.Coins, 5_000), new(100_004, Currency.Coins, 5_000),
        new(100_005, Currency.Coins, 5_000), new(100_006, Currency.Coins, 5_000), new(100_001, Currency.Diamonds, 50),
        new(100_002, Currency.Diamonds, 80)
    ];

    readonly Database database;
    readonly Accounts accounts;

    public Frames(Database database, Accounts accounts)
    {
        (this.database, this.accounts) = (database, accounts);
        database.Execute($"""
            CREATE TABLE IF NOT EXISTS frames (
                player INTEGER NOT NULL, frame INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, frame)) WITHOUT ROWID
            """);
        database.Execute($"CREATE TABLE IF NOT EXISTS worn_frames (player INTEGER PRIMARY KEY, frame INTEGER NOT NULL)");
    }

    enum Currency
    {
        Coins = 1,
        Diamonds = 2,
    }

    enum Operation
    {
        List = 0,
        ListOwned = 1,
        Wear = 2,
        TakeOff = 3,
        Buy = 4,
    }

    sealed record Frame(int Id, Currency Currency, int Price);

    /// <summary>−1 for a face without a frame.</summary>
    public int WornBy(int playerId) =>
        database.Number($"SELECT frame FROM worn_frames WHERE player = {playerId}") is var frame and not 0 ? (int)frame : None;

    public int CountOf(int playerId) => (int)database.Number($"SELECT count(*) FROM frames WHERE player = {playerId}");

    [HallCommand(Command.OrnamentsSet)]
    public void Answer(Connection from, OrnamentsRequest request)
    {
        var answer = new OrnamentsResponse { Op = request.Op, Type = request.Type, Id = request.Id };
        var failure = database.Transaction(() => Act((Operation)request.Op, from.PlayerId, request.Id));
        if (failure != ErrorCode.NoneErroe)
            (answer.Result, answer.Code) = (OperateResult.Failed, failure);
        else if ((Operation)request.Op is Operation.List or Operation.ListOwned)
            FillLists(answer, from.PlayerId);
        from.Send(answer);
    }

    ErrorCode Act(Operation operation, int player, int id)
    {
        switch (operation)
        {
            case Operation.Wear when !Owns(player, id):
                return ErrorCode.SetInfoFaildForbidden;
            case Operation.Wear:
                database.Execute($"INSERT OR REPLACE INTO worn_frames VALUES ({player}, {id})");
                break;
            case Operation.TakeOff:
                database.Execute($"DELETE FROM worn_frames WHERE player = {player}");
                break;
            case Operation.Buy:
                return Buy(player, id);
        }
        return ErrorCode.NoneErroe;
    }

    ErrorCode Buy(int player, int id)
    {
        if (Array.Find(all, frame => frame.Id == id) is not { } frame)
            return ErrorCode.SetInfoFaildForbidden;
        if (Owns(player, id))
            return ErrorCode.NoneErroe;
        var isPaid = frame.Currency == Currency.Coins
            ? accounts.Change(player, $"frame {id}", coins: -frame.Price)
            : accounts.Change(player, $"frame {id}", diamonds: -frame.Price);
        if (!isPaid)
            return ErrorCode.NoMoney;
        database.Execute($"INSERT INTO frames VALUES ({player}, {id}, {DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()})");
        return ErrorCode.NoneErroe;
    }

    bool Owns(int player, int id) =>
        Array.Exists(all, frame => frame.Id == id && frame.Price == 0) || database.Number($"SELECT count(*) FROM frames WHERE player = {player} AND frame = {id}") > 0;

    void FillLists(OrnamentsResponse answer, int player)
    {
        answer.Ornamentslists.AddRange(all.Select((frame, place) => new OrnamentsFaceItem
        {
            FId = frame.Id,
            FGotWay = IsBought,
            FGotSpendType = (int)frame.Currency,
            FGotSpendCount = frame.Price,
            FSort = place,
        }));
        var worn = WornBy(player);
        var times = database.Read($"SELECT frame, time FROM frames WHERE player = {player}", row => (Id: row.GetInt32(0), Time: row.GetInt64(1)));
        answer.Lists.AddRange(times.Concat(all.Where(frame => frame.Price == 0).Select(frame => (frame.Id, Time: 0L))).Select(owned => new OrnamentsFace
        {
            Id = owned.Id,
            FGotTime = owned.Time,
            FIsWear = owned.Id == worn ? 1 : 0,
        }));
    }
}
