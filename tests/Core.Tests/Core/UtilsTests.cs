using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public class UtilsTests
{
    public UtilsTests() => TestApp.Start();

    [Fact]
    public void A_damaged_message_is_told_from_an_empty_one()
    {
        var log = TestApp.ListenToLog();
        var sent = new LoginResponse { newGuide = 7 };
        Assert.Equal(7, Utils.Deserialize<LoginResponse>(Utils.Serialize(sent)).newGuide);
        Assert.True(Utils.TryDeserialize(typeof(LoginResponse), [], out var empty));
        Assert.IsType<LoginResponse>(empty);
        Assert.Empty(log);

        Assert.False(Utils.TryDeserialize(typeof(LoginResponse), [0xFF, 0xFF, 0xFF], out _));
        Assert.NotNull(Utils.Deserialize<LoginResponse>([0xFF, 0xFF, 0xFF]));
        Assert.All(log, line => Assert.Contains("LoginResponse Deserialize Exception", line.Text));
        Assert.Empty(Utils.Serialize<LoginResponse>(null!));
    }

    [Fact]
    public void Names_do_not_lead_out_of_the_cache_folder()
    {
        Utils.WriteToCache("Txts/words", "ä");
        Assert.Equal("ä", Utils.ReadFileTextFromCache("Txts/words"));
        Assert.Null(Utils.ReadFileTextFromCache("missing"));

        Utils.WriteToCache("../../outside.txt", "x");
        Assert.False(File.Exists(Path.Combine(Device.PersistentDataPath, "..", "outside.txt")));
    }

    [Fact]
    public void Packaged_files_are_copied_to_where_they_can_be_opened()
    {
        byte[]? copied = null;
        FileCopy2Persistent.Inst.CopyFile("../../outside", _ => Assert.Fail("it lies outside"));
        FileCopy2Persistent.Inst.CopyFile("Sound/there_is_none.mp3", _ => Assert.Fail("there is none"));
        FileCopy2Persistent.Inst.CopyFile("Sound/click.mp3", bytes => copied = bytes);
        TestApp.Until(() => copied != null);
        Assert.Equal(copied, File.ReadAllBytes(Path.Combine(Device.PersistentDataPath, "Sound/click.mp3")));
    }

    [Fact]
    public void Gzip_and_hex_read_back()
    {
        Assert.Equal("text ü", Utils.DecompressToString(Utils.CompressToBytes("text ü")));
        Assert.Empty(Utils.CompressToBytes(""));
        Assert.Equal([0xAB, 0xCD], Utils.HexStringToBytes("abcde"));
        Assert.Equal("0AFF", Utils.BytesToHexString([0x0A, 0xFF]));
    }

    [Fact]
    public void Json_that_does_not_parse_is_logged_and_nothing()
    {
        var log = TestApp.ListenToLog();
        Assert.Null(Utils.ToJsonData(""));
        Assert.Empty(log);
        Assert.Null(Utils.ToJsonData("{"));
        Assert.Null(Utils.JDeserializeObject<BuildConfig>("["));
        Assert.Equal(2, log.Count(line => line.Type == LogType.Exception));

        Utils.ToJsonData("""{"token":"abc","name":"Ana","newPwd": "x y","sign""");
        Assert.Contains("""{"token":"***","name":"Ana","newPwd": "***",""", log[^1].Text);
        Assert.Equal("today", Utils.JDeserializeObject<BuildConfig>("""{"buildtime":"today","BuildEnv":"IP"}""")!.BuildTime);
    }
}
