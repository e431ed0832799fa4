using GameHall;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.Medals;

namespace Vorna.LocalServer.Tests;

using Deed = Medals.Deed;

/// <summary>Two friends who only want medals.</summary>
public sealed class GainTests : ServerTests
{
    const int Ann = 1000, Ben = 1001;

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        for (var number = 0; number < 2; number++)
            host.Play((Accounts accounts) => accounts.Create("", "", 81, 0));
    }

    long CountOf(Deed deed) => host.Play((Deeds deeds) => deeds.CountOf(Ann, deed));

    [Fact]
    public void The_same_friend_is_found_once()
    {
        for (var times = 0; times < 60; times++)
            host.Play((Friendships friendships) =>
            {
                friendships.Join(Ann, Ben);
                friendships.Part(Ann, Ben);
            });
        Assert.Equal(1, CountOf(Deed.Friends));
    }

    /// <summary>Also one that ended with the program, of which nothing more is known.</summary>
    [Fact]
    public void Every_game_at_the_board_is_one_of_any_kind()
    {
        host.Play((Accounts accounts) => accounts.CountGame(Ann, hasWon: false));
        Assert.Equal((1, 1), (CountOf(Deed.Games), CountOf(Deed.GamesOfAnyKind)));
    }

    [Fact]
    public async Task Whoever_rises_at_bingo_hears_of_his_medal_at_once()
    {
        const int climber = 102;
        using var player = (await TestClient.InHall(host, "device A")).Client;
        host.Play((BingoRecords records) => records.Add(new(Room: 1, player.Id, Diamonds: 0, Levels.ExperienceFor(10), HasWon: false, Counts: true)));
        host.Play((Happenings happenings) => happenings.Tell(new BingoEnded(player.Id, 1, 100, 1, [], 0, 0, 0)));
        MedalReddotResponse medal;
        do
            medal = await player.Next<MedalReddotResponse>();
        while (medal.medalConfigId != climber);
        Assert.Equal(10, medal.medalCurrentValue);
    }

    [Fact]
    public void Night_and_morning_are_those_of_the_players_country()
    {
        host.Play((Accounts accounts) => accounts.SetCountry(Ann, host.Play((Countries countries) => countries.IdOf("MX"))));
        // Half past one in the night, and half past seven.
        foreach (var hour in (double[])[7.5, 13.5])
        {
            var now = host.Play((ServerClock clock) => clock.Now);
            host.Advance(now.Date.AddDays(1).AddHours(hour) - now.DateTime);
            host.Play((Happenings happenings) => happenings.Tell(new GameEnded(Ann, new(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 1, true, 0)));
        }
        Assert.Equal((1, 1), (CountOf(Deed.NightGames), CountOf(Deed.MorningGames)));
    }

    [Fact]
    public void A_room_and_a_seat_in_it_count_once_a_day()
    {
        var person = host.Play((Profiles profiles) => profiles.AtTable(host.Play((Accounts accounts) => accounts.Find(Ann)!)));
        for (var day = 1; day <= 2; day++)
        {
            for (var times = 0; times < 60; times++)
            {
                var guest = host.Play((Rooms rooms) => rooms.Enter(rooms.Find(HouseRooms.First)!, person, null));
                host.Play((Happenings happenings) => happenings.Tell(new SatDownInRoom(guest)));
                host.Play((Rooms rooms) => rooms.Leave(guest));
            }
            Assert.Equal((day, day), (CountOf(Deed.Rooms), CountOf(Deed.Seats)));
            host.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void Small_gifts_bring_friends_as_close_as_the_rule_says()
    {
        host.Play((Friendships friendships) => friendships.Join(Ann, Ben));
        var gift = host.Play((GoodsCatalogue goods) => goods.All.First(static good => good is { Coins: 10, Kind: GoodsKind.RoomGifts }));
        for (var times = 0; times < 600; times++)
            host.Play((Happenings happenings) => happenings.Tell(new GavePrivately(Ann, Ben, gift, 1)));
        var thrown = host.Play((GoodsCatalogue goods) => goods.All.First(static good => good is { Coins: 200, Kind: GoodsKind.Throws }));
        for (var times = 0; times < 5; times++)
            host.Play((Happenings happenings) => happenings.Tell(new LocalServer.Ludo.ThrewAtTable(Ann, thrown, [Ben])));
        Assert.Equal((600 * 10 + 5 * 200) / 1000, host.Play((Closeness closeness) => closeness.Describe(new GameHall.PlayerShowInfo { Idx = Ben }, Ann).intimacyExp));
    }
}
