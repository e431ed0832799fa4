using ChessGame;
using Microsoft.Extensions.Logging.Abstractions;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests.Ludo;

/// <summary>A table with accounts and a clock of its own, and clients that keep what they are sent.</summary>
internal sealed class TableBench : IDisposable
{
    const int FirstComputer = 900_000_001;

    readonly TestFolder folder = new();
    readonly Database database = new(":memory:");

    public TableBench(int people, int computers, RoomType type = RoomType.Master, int stake = 100, int seed = 1, TableMode mode = TableMode.Public, int gamesBefore = 10, TableRace? race = null)
    {
        var happenings = new Happenings(NullLogger<Happenings>.Instance);
        Purse = new Purse(database, happenings, Clock);
        Accounts = new Accounts(database, happenings, Clock);
        var pots = StartServer();
        People = [.. Enumerable.Range(0, people).Select(number => Accounts.Create($"Person {number}", "", 81, 0).Id)];
        foreach (var person in People)
            Purse.Give(person, "welcome", Reason.Welcome, Amount.Coins(1000), Amount.Diamonds(100));
        var players = People.Select(id => new TablePlayer(id, $"Person {id}", "", 1, false) { Games = gamesBefore })
            .Concat(Enumerable.Range(0, computers).Select(number => new TablePlayer(FirstComputer + number, $"Computer {number}", "", 9, true)));
        var room = pots.Open(stake, People)!.Value;
        Table = new LudoTable(room, new TableRequest(type, mode, stake, [.. players]), pots, Purse, Clock, new Dice(seed)) { Race = race };
    }

    public Purse Purse { get; }
    public Accounts Accounts { get; }
    public ServerClock Clock { get; } = new(speed: 0);
    public LudoTable Table { get; }
    public IReadOnlyList<int> People { get; }

    public void Dispose()
    {
        database.Dispose();
        folder.Dispose();
    }

    public Client Enter(int person = 0)
    {
        var client = new Client(this, People[person]);
        Table.Enter(client.Id, client.Receive);
        client.Ask(GameOperate.ChooseUndo);
        client.Ask(GameOperate.ChatOffCancel);
        return client;
    }

    /// <summary>Moves time to the table's next step. False when nothing more will happen.</summary>
    public bool Step()
    {
        if (Clock.UntilNext is not { } pause)
            return false;
        Clock.Advance(pause);
        return true;
    }

    /// <summary>The next one finds the stakes as the one before has left them.</summary>
    public Pots StartServer() => new(database, Purse, Accounts, new WaitingPrizes(folder.Options, NullLogger<WaitingPrizes>.Instance), Clock);

    public void FillDisk() => FullDisk.Fill(database, Purse, People[0]);

    public void MakeRoom() => FullDisk.MakeRoom(database);

    public void Run(TimeSpan length) => Clock.Advance(length);

    public void RunUntil(Func<bool> reached)
    {
        for (var steps = 0; !reached(); steps++)
            Assert.True(steps < 20_000 && Step(), "It never happens.");
    }

    public sealed class Client(TableBench bench, int id)
    {
        public int Id => id;
        public List<object> Received { get; } = [];

        public T Last<T>() => Received.OfType<T>().Last();

        public bool IsAsked(PlayerTurnStatus status) =>
            Received.OfType<GamePlayerStatusResponse>().LastOrDefault() is { } last && last.Idx == id && last.Status == status;

        public void Receive(object message) => Received.Add(message);

        public void Ask(GameOperate operate) => bench.Table.Operate(id, new GameOperateRequest { Operate = operate });

        public void Choose(ChessMoveItem item) => bench.Table.Operate(id, new GameOperateRequest
        {
            Operate = GameOperate.ChooseChess,
            chessId = item.chessId,
            Area = item.Area,
            gridPosition = item.gridPosition,
            chooseNum = item.Num,
        });

        /// <summary>Plays like a person who takes the first move on offer; false when it is not his turn.</summary>
        public bool Act()
        {
            if (IsAsked(PlayerTurnStatus.ThrowStart))
                Ask(GameOperate.Throw);
            else if (IsAsked(PlayerTurnStatus.ChoosechessStart))
                Choose(Last<GameChessCanMoveListResponse>().Items[0]);
            else
                return false;
            return true;
        }
    }
}
