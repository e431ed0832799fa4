using System.Text;
using GameHall;

namespace Vorna.Tests;

public sealed class PlayerDataTests
{
    readonly List<string> heard = [];

    public PlayerDataTests()
    {
        TestApp.Start();
        SceneLoader.Inst.LoadLoginState();
    }

    static LoginResponse Reply() => new()
    {
        Info = new SelfPlayerInfo
        {
            Money = 1000,
            Gold = 10,
            Exp = 5,
            playerShowInfo = new PlayerShowInfo { Idx = 7, nikeName = "Ann", faceUrl = "face.png", Level = 2, winRates = { new GameWinRate { gameId = 10019, winNum = 3, totalNum = 4 } } },
        },
    };

    [Fact]
    public void The_hall_fills_the_player()
    {
        EventManager.Inst.moneyChanged += (gold, diamond) => heard.Add($"{gold} {diamond}");
        var player = PlayerData.Inst;
        player.ParseLoginRes(Reply());
        player.SetGoldChange(-30);
        player.SetGoldChange(0);

        Assert.Equal((7, "Ann", -1, 2), (player.id, player.name, player.faceId, player.level));
        Assert.Equal((75f, 0f), (player.ludoWins.winRate, player.bingoWins.winRate));
        Assert.Equal(["1000 10", "970 10"], heard);
        Assert.True(player.CostMoney(MoneyType.GOLD, 970, LackCurrencyTip.None));
        Assert.False(player.CostMoney(MoneyType.DIAMOND, 11, LackCurrencyTip.None));
        Assert.Equal(970, player.gold);
    }

    [Fact]
    public void A_new_level_waits_until_the_game_is_over()
    {
        var player = PlayerData.Inst;
        player.ParseLoginRes(Reply());
        void Flush(int level) => player.Take(new FlushCurrencyResponse { Money = 1000, Gold = 10, Exp = 9, Level = level });

        SceneLoader.Inst.LoadLudo();
        Flush(3);
        Assert.Equal((2, 5), (player.level, player.exp));
        SceneLoader.Inst.LoadLoginState();
        Flush(3);
        Assert.Equal((3, 9), (player.level, player.exp));
    }

    [Fact]
    public void Logins_of_older_versions_are_read_and_damaged_ones_are_none()
    {
        const string reply = """{"resultCode":200,"data":{"id":7,"token":"tok","avatarUrl":null,"avatar":"x"}}""";
        PlayerPrefs.SetString("UserLoginInfo", Convert.ToBase64String([.. Encoding.UTF8.GetBytes(reply).Select(value => (byte)(value ^ DeploymentSettings.Current.OldLoginKey))]));
        Assert.Equal(reply, PlayerData.GetUserInfo());

        PlayerData.Inst.ParseData(PlayerData.GetUserInfo());
        Assert.Equal((7, "tok", ""), (PlayerData.Inst.id, PlayerData.Inst.token, PlayerData.Inst.avatarUrl));
        PlayerData.Inst.SetPlayerToken("new");
        var stored = PlayerPrefs.GetString("UserLoginInfo");
        Assert.Contains("\"new\"", PlayerData.GetUserInfo());

        PlayerPrefs.SetString("UserLoginInfo", stored[..^8] + "AAAAAAAA");
        Assert.False(PlayerData.HasLoginInfo);
    }

    [Fact]
    public void Days_count_from_the_game_s_own_midnight()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 6, 6, 0, 0, TimeSpan.Zero));
        Device.Clock = clock;
        TimeHelper.SyncServerTime(clock.Now.ToUnixTimeMilliseconds());
        var reply = Reply();
        reply.Info.registerTime = new DateTimeOffset(2024, 3, 6, 4, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
        PlayerData.Inst.ParseLoginRes(reply);
        Assert.Equal(1, PlayerData.Inst.RegisterDays);
    }

    [Fact]
    public void Profiles_of_others_are_fresh_for_a_minute()
    {
        PlayersCacheData.Inst.UpdatePlayer(new PlayerShowInfo { Idx = 8, CacheTime = TimeHelper.ServerSeconds - 58 });
        PlayersCacheData.Inst.UpdatePlayer(new PlayerShowInfo { Idx = 9, CacheTime = TimeHelper.ServerSeconds - 60 });
        Assert.True(PlayersCacheData.Inst.GetPlayer(8, out _));
        Assert.False(PlayersCacheData.Inst.GetPlayer(9, out var stale));
        Assert.Equal(9, stale?.Idx);
        Assert.False(PlayersCacheData.Inst.GetPlayer(10, out _));
    }

    [Fact]
    public void Games_are_counted_by_day()
    {
        var cache = PlayerData.Inst.BattleEveryDay;
        cache.AddTimes(BattleType.Pelmar);
        cache.AddTimes(BattleType.Pelmar);
        cache.AddTimes(BattleType.Bingo);
        cache.Reload();
        Assert.Equal((2, 3), (cache.GetTimes(BattleType.Pelmar), cache.GetTimes()));
    }
}
