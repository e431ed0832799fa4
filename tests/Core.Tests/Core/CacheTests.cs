/*
 * Tests values that are kept per player, on disk or for a limited time. Most of them depend on
 * PlayerData.Inst.id, which the tests change to play several players on one device. The app is
 * started anew before each test, and time moves by Clock.Advance or a new server time, so no test
 * has to wait.
 */
using Vorna.Engine;

namespace Vorna.Tests;

public class CacheTests
{
    public CacheTests() => TestApp.Start();

    [Fact]
    public void Each_player_has_a_value_of_his_own_and_the_default_until_he_sets_one()
    {
        var cache = new Shield();
        PlayerData.Inst.id = 1;
        Assert.Equal(3, cache.Value);
        cache.Value = 5;
        PlayerData.Inst.id = 2;
        Assert.Equal(3, cache.Value);
        PlayerData.Inst.id = 1;
        Assert.Equal(5, cache.Value);
        // A new instance reads 5 as well, so the value lives in the store and not in the object.
        Assert.Equal(5, new Shield().Value);
    }

    [Fact]
    public void Damaged_values_read_as_their_default()
    {
        // The key is the name, an underscore and the player's id, which is 0 here. Broken JSON
        // falls back to the default "[]", while a lone byte order mark reads as null.
        PlayerPrefs.SetString("list_0", "[1,2");
        Assert.Empty(new Numbers().Value!);
        PlayerPrefs.SetString("list_0", "\uFEFF");
        Assert.Null(new Numbers().Value);
        PlayerPrefs.SetString("chain", "{");
        Assert.Equal(0, KeyChain<int>.Load("chain").length);
    }

    [Fact]
    public void A_chain_replaces_in_place_and_is_saved_when_told()
    {
        var chain = new KeyChain<int>("chain") { 1, 2, 3 };
        // Set replaces the first match where it stands, so 2 becomes 20 in second place. The 9
        // matches nothing and is appended. Nothing is stored before Save.
        chain.Set(value => value == 2, () => 20);
        chain.Set(value => value == 9, () => 9);
        Assert.False(KeyChain<int>.Contains("chain"));
        chain.Save();
        Assert.Equal([1, 20, 3, 9], KeyChain<int>.Load("chain"));
        Assert.False(chain.TryGetIndex(value => value == 5, out var index));
        Assert.Equal(-1, index);
    }

    [Fact]
    public void Muted_players_stay_muted_for_the_one_who_muted_them()
    {
        PlayerData.Inst.id = 1234;
        new BlackList().AddToBlack(56);
        // This one instance is asked under two ids, so it must follow the current player and not
        // the one it was created for.
        var later = new BlackList();
        Assert.True(later.IsInBlack(56));
        PlayerData.Inst.id = 99;
        Assert.False(later.IsInBlack(56));

        PlayerData.Inst.id = 1234;
        new BlackList().RemoveBlack(56);
        Assert.False(new BlackList().IsInBlack(56));
    }

    [Fact]
    public void A_damaged_list_of_muted_players_is_set_aside()
    {
        Utils.WriteToCache("blacklist.txt", "{\"1\":{\"5\":tr");
        new BlackList().AddToBlack(56);
        // The unreadable text is kept in a second file before a new list is written, so nothing is
        // lost.
        Assert.Equal("{\"1\":{\"5\":tr", Utils.ReadFileTextFromCache("blacklist.txt.damaged"));
        Assert.True(new BlackList().IsInBlack(56));
    }

    [Fact]
    public void Changes_are_told_on_the_main_thread_each_with_its_own_value()
    {
        var heard = new List<int>();
        var property = new BindProperty<int>();
        property.OnValueChanged += heard.Add;
        // Zero is already the value, so nobody is told. The silent 2 is not told either, until
        // ForceUpdate does so.
        property.Value = 0;
        property.Value = 1;
        property.SilentValue = 2;
        Assert.Equal([1], heard);
        property.ForceUpdate();

        var worker = new Thread(() =>
        {
            property.Value = 3;
            property.Value = 4;
        });
        worker.Start();
        worker.Join();
        // Changes from the worker wait for the next step of the scene. Each carries its own value,
        // so 3 and 4 are heard and not 4 twice.
        Assert.Equal([1, 2], heard);
        Scene.Current.Step();
        Assert.Equal([1, 2, 3, 4], heard);
    }

    [Fact]
    public void Timed_values_know_when_to_be_asked_for()
    {
        Clock.Advance(100);
        var data = new TimelyData<string>();
        // Reading NeedUpdate has an effect: once it has said yes, it says no for a short while, so
        // that a request under way is not repeated. A value that has arrived stays fresh longer,
        // here past 50 but not past 61.
        Assert.True(data.NeedUpdate);
        Assert.False(data.NeedUpdate);
        Clock.Advance(2);
        Assert.True(data.NeedUpdate);
        data.Value = "here";
        Clock.Advance(50);
        Assert.False(data.NeedUpdate);
        Clock.Advance(11);
        Assert.True(data.NeedUpdate);
    }

    [Fact]
    public void A_new_day_makes_timed_values_old()
    {
        Clock.Advance(100);
        var data = new TimelyData<string> { Value = "what is on" };
        Clock.Advance(2);
        // The value is still fresh here, so only the jump of 86,400,000 ms, one day, can make it
        // old.
        Assert.False(data.NeedUpdate);
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds + 86_400_000);
        Assert.True(data.NeedUpdate);
    }

    [Fact]
    public void A_players_value_is_gone_once_another_player_has_looked()
    {
        var data = new IUserData<List<int>>();
        PlayerData.Inst.id = 1;
        data.SafeSet(list => list.Add(5));
        Assert.Equal([5], data.Value!);
        PlayerData.Inst.id = 2;
        // This read by player 2 drops the list of player 1, so it is gone when he returns.
        Assert.Null(data.Value);
        PlayerData.Inst.id = 1;
        Assert.Null(data.Value);
    }

    sealed class Shield() : CacheWithID<int>("travel_max_shield", "3");

    sealed class Numbers() : CacheWithID<List<int>>("list", "[]");
}
