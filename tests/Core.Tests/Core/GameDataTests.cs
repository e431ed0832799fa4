using System.Globalization;
using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

public class GameDataTests
{
    public GameDataTests() => TestApp.Start();

    [Theory]
    [InlineData("2.0.1.0", "2.0.1", 2010)]
    [InlineData("1.2.3.4", "1.2.3.4", 1234)]
    [InlineData("1.2.3", "1.2.3", 1230)]
    [InlineData("1.2", "1.2", 0)]
    public void Versions_have_three_forms(string inside, string shown, int number)
    {
        GameConfigs.InsideVersion = inside;
        Assert.Equal(shown, GameData.Inst.GetShowVersion());
        Assert.Equal(number, GameData.Inst.IntVersion);
    }

    [Fact]
    public void A_new_version_of_the_agreement_takes_the_consent_back()
    {
        PlayerPrefsUtil.SetBool("gameServiceOff", true);
        GameData.Inst.UpdateClientConfig(new ClientConfig { privacyVersion = "3" });
        Assert.Equal("3", GameData.Inst.CurrentPrivateVersion);
        Assert.True(PlayerPrefsUtil.GetBool("gameServiceOff", false));

        GameData.Inst.UpdateClientConfig(new ClientConfig { privacyVersion = "4" });
        Assert.Equal("3", GameData.Inst.CurrentPrivateVersion);
        Assert.False(PlayerPrefsUtil.GetBool("gameServiceOff", true));

        GameData.Inst.AgreePrivacy();
        Assert.Equal("4", GameData.Inst.CurrentPrivateVersion);
        Assert.True(PlayerPrefsUtil.GetBool("gameServiceOff", false));
    }

    [Fact]
    public void Prizes_follow_from_the_packaged_texts_until_the_servers_answer()
    {
        Assert.Equal([900], GameData.Inst.GetRankInfo(2, 1000));
        Assert.Equal([500, 300, 100, 0], GameData.Inst.GetRankInfo(4, 1000));
        GameData.Inst.UpdateRolathy([new GameInfoModel { id = 10019, royalty = 5 }]);
        Assert.Equal([950], GameData.Inst.GetRankInfo(3, 1000));
        Assert.Contains(GameData.Inst.GamePayInfoList, mode => mode is { gameId: 10019, gameMode: 0, gameBet.Count: > 1 });
    }

    [Fact]
    public void The_device_keeps_its_identity_when_the_settings_are_cleared()
    {
        GameData.Inst.InitParams();
        var id = GameData.Inst.DeviceId;
        PlayerPrefs.DeleteAll();
        GameData.Inst.InitParams();
        Assert.Equal(id, GameData.Inst.DeviceId);
        Assert.NotNull(GameData.Inst.GetHeadInfo(GameData.Inst.HeadList[0].serverUrl));
    }

    [Fact]
    public void Frames_are_worn_and_taken_off_as_the_hall_says()
    {
        var heard = new List<(int, int)>();
        EventManager.Inst.OrnamentsResponse += (op, id) => heard.Add((op, id));
        var reply = new OrnamentsResponse { Op = 0, Result = OperateResult.Success };
        reply.Ornamentslists.Add(new OrnamentsFaceItem { FId = 7, FIsLimit = 1 });
        reply.Ornamentslists.Add(new OrnamentsFaceItem { FId = 8 });
        reply.Lists.Add(new OrnamentsFace { Id = 7, isLimited = 1, FExpiresTime = TimeHelper.ServerMilliseconds - 1 });
        PlayerData.Inst.faceId = 7;

        // From an earlier session on this computer: the hall knows more.
        GameData.Inst.OnReqHeadFrameRes(reply, false);
        Assert.True(GameData.Inst.IsFrameActive(7, true));
        GameData.Inst.OnReqHeadFrameRes(reply, true);
        Assert.Equal(-1, PlayerData.Inst.faceId);
        Assert.False(GameData.Inst.IsFrameActive(8, false));
        Assert.True(GameData.Inst.IsFrameActive(9, false));

        GameData.Inst.OnReqHeadFrameRes(new OrnamentsResponse { Op = 2, Id = 8, Result = OperateResult.Success }, true);
        Assert.Equal(8, PlayerData.Inst.faceId);
        GameData.Inst.OnReqHeadFrameRes(new OrnamentsResponse { Op = 3, Result = OperateResult.Failed }, true);
        Assert.Equal(8, PlayerData.Inst.faceId);
        Assert.Equal([(0, 0), (0, 0), (2, 8)], heard);
    }

    [Fact]
    public void Pages_do_not_reach_the_clients_own_settings()
    {
        PlayerPrefs.SetString("UserLoginInfo", "secret");
        PlayerPrefs.SetInt("page_seen", 1);
        GameData.Inst.DeleteWebMemKey("UserLoginInfo");
        GameData.Inst.DeleteWebMemKey("page_seen");
        GameData.Inst.SetWebMemKey("pay_order_new_12");
        GameData.Inst.DeleteWebMemKeySelf();
        Assert.Equal("secret", PlayerPrefs.GetString("UserLoginInfo"));
        Assert.False(PlayerPrefs.HasKey("page_seen"));
        Assert.False(PlayerPrefs.HasKey("pay_order_new_12"));
    }

    [Fact]
    public void Requests_are_marked_for_the_day()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 5, 12, 0, 0, TimeSpan.Zero));
        Device.Clock = clock;
        GameData.Inst.ProtoRequestStart("/x");
        Assert.True(GameData.Inst.IsProtoRequestedToday("/x"));
        Assert.False(GameData.Inst.IsProtoRequestedToday("/y"));
        clock.Now += TimeSpan.FromDays(1);
        Assert.False(GameData.Inst.IsProtoRequestedToday("/x"));
    }

    [Theory]
    [InlineData(0, "es", 3)]
    [InlineData(0, "ar", 1)]
    [InlineData(2, "en", 2)]
    [InlineData(4, "en", 3)]
    [InlineData(77, "en", 1)]
    public void The_language_is_chosen_from_the_device_once(int stored, string device, int expected)
    {
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = new CultureInfo(device);
        try
        {
            if (stored != 0)
                PlayerPrefs.SetInt("UserLanguage", stored);
            Assert.Equal(expected, LanguageManager.Inst.LangID);
            Assert.Equal(expected == 2, Direction.RightToLeft);

            var told = 0;
            EventManager.Inst.languageChanged += _ => told++;
            LanguageManager.Inst.UpdateLanguage(0);
            LanguageManager.Inst.UpdateLanguage(LanguageManager.Inst.Language);
            Assert.Equal(0, told);
        }
        finally
        {
            CultureInfo.CurrentUICulture = before;
        }
    }

    [Fact]
    public void No_banned_word_stands_inside_an_ordinary_one()
    {
        PlazaHttpRequest.Inst.OnGetSensitiveWordsError();
        const string ordinary = """
            closer badminton oxymoron dumbfounded Scunthorpe Dickens mishit retardation
            computadora reputación administrar desmoronar retardar bastardilla disputa amputar
            computador reputação deputado administração retardar disputa
            راغبين كلب حمار تحقير
            """;
        Assert.NotEmpty(GameData.Inst.m_chatSentiWords!);
        Assert.DoesNotContain(GameData.Inst.m_chatSentiWords!.Concat(GameData.Inst.m_userSentiWords!), ordinary.Contains);
    }

    [Fact]
    public void Words_are_found_and_covered()
    {
        GameData.Inst.m_userSentiWords = ["", "bad"];
        GameData.Inst.m_chatSentiWords = ["ab", "abc"];
        Assert.True(SentiChecker.m_inst.CheckUserSenti("a bad name"));
        Assert.False(SentiChecker.m_inst.CheckUserSenti("A BAD NAME"));
        var field = new Node("field", Scene.Current.Root).AddComponent<InputField>();
        field.Content = "abc";
        SentiChecker.m_inst.CheckSenti(field, "abc");
        Assert.Equal("**c", field.Content);
    }

    [Theory]
    [InlineData(1080, 1920, 1080, 1920, 0, false)]
    [InlineData(1080, 2400, 1080, 2400, 1.0667f, false)]
    [InlineData(720, 1600, 1080, 2400, 1.0667f, false)]
    [InlineData(1536, 2048, 1440, 1920, 0, true)]
    public void The_reference_size_follows_the_screen(int width, int height, float expectedWidth, float expectedHeight, float scale, bool pad)
    {
        Scene.Current.Root.SizeDelta = new Vector2(width, height);
        GameConfigs.Init();
        Assert.Equal((expectedWidth, expectedHeight, pad), (GameConfigs.width, GameConfigs.height, GameConfigs.IsPad));
        Assert.Equal(scale, GameConfigs.UIScale, 0.001f);
    }

    [Fact]
    public void Hall_addresses_take_turns()
    {
        GameConfigs.EnvType = ServerType.TEST;
        NetConfig.SetHallIPs(["ws://a", "", "ws://a", "ws://b"]);
        Assert.Equal(["ws://b", "ws://a"], [NetConfig.GetHallIp(1), NetConfig.GetHallIp(5)]);
        NetConfig.ClearHallIP();
        Assert.Equal(DeploymentSettings.Current.HallSocket, NetConfig.GetHallIp(0));
        Assert.False(NetConfig.HallIpAvaliable());
        GameConfigs.EnvType = ServerType.IP;
        Assert.True(NetConfig.HallIpAvaliable());
    }

    [Fact]
    public void A_saved_sound_is_a_wav_file()
    {
        var wav = KestroHelper.ConvertAudioClipToWav(new SoundClip("tone", [1, -1, 0.5f, 0], 22050, 1));
        Assert.Equal(52, wav.Length);
        Assert.Equal(44, BitConverter.ToInt32(wav, 4));
        Assert.Equal((1, 1), (BitConverter.ToInt16(wav, 20), BitConverter.ToInt16(wav, 22)));
        Assert.Equal(44100, BitConverter.ToInt32(wav, 28));
        Assert.Equal([32767, -32767, 16383, 0], Enumerable.Range(0, 4).Select(i => (int)BitConverter.ToInt16(wav, 44 + i * 2)));
    }
}
