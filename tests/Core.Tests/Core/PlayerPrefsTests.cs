using Vorna.Engine;

namespace Vorna.Tests;

public class PlayerPrefsTests
{
    public PlayerPrefsTests() => TestApp.Start();

    [Fact]
    public void Values_keep_their_kind_over_a_restart()
    {
        PlayerPrefs.SetInt("whole", 5);
        PlayerPrefs.SetFloat("float", 5);
        PlayerPrefs.SetString("text", "ö \"x\"");
        PlayerPrefs.SetString("gone", "x");
        PlayerPrefs.DeleteKey("gone");
        Restart();

        Assert.Equal(5, PlayerPrefs.GetInt("whole"));
        Assert.Equal(5f, PlayerPrefs.GetFloat("float"));
        Assert.Equal("ö \"x\"", PlayerPrefs.GetString("text"));
        Assert.False(PlayerPrefs.HasKey("gone"));
        Assert.Equal(7, PlayerPrefs.GetInt("text", 7));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_logged()
    {
        PlayerPrefs.SetInt("whole", 5);
        PlayerPrefs.Save();
        var file = Assert.Single(Directory.GetFiles(Device.PersistentDataPath, "*.json"));
        File.WriteAllText(file, "{ \"whole\": ");
        Restart();
        var log = TestApp.ListenToLog();

        Assert.False(PlayerPrefs.HasKey("whole"));
        Assert.Contains(log, line => line.Type == LogType.Exception);
        Assert.Equal("{ \"whole\": ", File.ReadAllText(file + ".damaged"));
    }

    /// <summary>On Windows it can be one that looks for viruses, or makes copies.</summary>
    [Fact]
    public void A_file_that_another_program_keeps_to_itself_is_not_taken_for_damaged()
    {
        PlayerPrefs.SetInt("whole", 5);
        PlayerPrefs.Save();
        var file = Assert.Single(Directory.GetFiles(Device.PersistentDataPath, "*.json"));
        using (new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Restart();
            PlayerPrefs.SetInt("whole", 1);
            PlayerPrefs.SetInt("new", 6);
            PlayerPrefs.Save();
        }
        Restart();
        Assert.Equal((5, 6), (PlayerPrefs.GetInt("whole"), PlayerPrefs.GetInt("new")));
    }

    [Fact]
    public void Another_window_of_the_profile_keeps_what_it_has_changed()
    {
        PlayerPrefs.SetInt("mine", 1);
        PlayerPrefs.SetInt("gone", 1);
        PlayerPrefs.Save();
        var file = Assert.Single(Directory.GetFiles(Device.PersistentDataPath, "*.json"));
        File.WriteAllText(file, File.ReadAllText(file).Replace("\"gone\"", "\"theirs\": 5,\n  \"gone\""));

        PlayerPrefs.SetInt("mine", 2);
        PlayerPrefs.DeleteKey("gone");
        Restart();

        Assert.Equal((2, 5, false), (PlayerPrefs.GetInt("mine"), PlayerPrefs.GetInt("theirs"), PlayerPrefs.HasKey("gone")));
    }

    /// <summary>Windows lets nobody replace a file that another program has open, such as one that looks for viruses.</summary>
    [Fact]
    public void What_is_saved_while_another_program_reads_the_file_is_kept()
    {
        PlayerPrefs.SetInt("whole", 5);
        PlayerPrefs.Save();
        var file = Assert.Single(Directory.GetFiles(Device.PersistentDataPath, "*.json"));
        var reader = File.OpenRead(file);
        PlayerPrefs.SetInt("whole", 6);
        new Thread(() =>
        {
            Thread.Sleep(50);
            reader.Dispose();
        }).Start();
        PlayerPrefs.Save();

        Assert.Contains("\"whole\": 6", File.ReadAllText(file));
    }

    [Fact]
    public void What_could_not_be_written_is_written_the_next_time()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Device.PersistentDataPath)!);
        File.WriteAllText(Device.PersistentDataPath, "in the way");
        PlayerPrefs.SetInt("whole", 5);
        PlayerPrefs.Save();
        File.Delete(Device.PersistentDataPath);
        Restart();
        Assert.Equal(5, PlayerPrefs.GetInt("whole"));
    }

    [Fact]
    public void Players_have_values_of_their_own()
    {
        PlayerPrefsUtil.SetIntWithID("vip_room_gametype", 5, "_");
        PlayerData.Inst.id = 1234;
        Assert.Equal(1, PlayerPrefsUtil.GetIntWithID("vip_room_gametype", 1, "_"));
        PlayerPrefsUtil.SetBoolWithID("gameChatOff", true, "");
        Assert.Equal(1, PlayerPrefs.GetInt("gameChatOff1234"));
        Assert.False(PlayerPrefsUtil.HasKeyWithID("gameChatOff", "_"));
    }

    [Fact]
    public void A_day_mark_holds_until_midnight()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 5, 23, 59, 0, TimeSpan.Zero));
        Device.Clock = clock;
        Assert.False(PlayerPrefsUtil.IsKeySameDay("Bet", "_"));
        PlayerPrefsUtil.SetKeyTime("Bet", "_");
        Assert.True(PlayerPrefsUtil.IsKeySameDay("Bet", "_"));
        clock.Now += TimeSpan.FromMinutes(2);
        Assert.False(PlayerPrefsUtil.IsKeySameDay("Bet", "_"));
    }

    static void Restart()
    {
        PlayerPrefs.Save();
        var folder = Device.PersistentDataPath;
        App.Restart();
        Device.PersistentDataPath = folder;
    }
}
