using System.Text.Json.Nodes;
using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public class HallManagerTests
{
    const int Me = 4711;

    readonly List<LoginResponse> heard = [];

    public HallManagerTests()
    {
        TestApp.Start();
        PlayerData.Inst.id = Me;
        HallManager.Inst.Dummy();
        EventManager.AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, this, heard.Add);
    }

    static LoginResponse Reply(int played = 0) => new()
    {
        Result = OperateResult.Success,
        Info = new SelfPlayerInfo { playerShowInfo = new PlayerShowInfo { Idx = Me, winRates = { new GameWinRate { gameId = 10019, totalNum = played } } } },
    };

    [Fact]
    public void The_first_login_enters_the_hall_and_later_ones_only_ask_again()
    {
        HallManager.Inst.OnLoginSuccess(Reply(played: 3));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Assert.True(GameData.Inst.SkipGuideLudo);
        var hall = UIManager.Inst.GetUI<UIMain>();

        HallManager.Inst.OnLoginSuccess(Reply());
        Assert.Same(hall, UIManager.Inst.GetUI<UIMain>());
        Assert.False(GameData.Inst.SkipGuideLudo);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void A_refused_login_leads_nowhere()
    {
        HallManager.Inst.OnLoginSuccess(new LoginResponse { Result = OperateResult.Failed });
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Assert.Empty(heard);
    }

    [Fact]
    public void The_logout_takes_the_hall_away_and_the_next_login_brings_it_back()
    {
        HallManager.Inst.OnLoginSuccess(Reply());
        PlayerPrefs.SetString(PPDefine.UserLoginInfo, "stored");
        HallData.Inst.dailyTaskList.Add(new DailyTask());
        HallManager.Inst.LogOut(true);
        Assert.Empty(HallData.Inst.dailyTaskList);
        Assert.True(PlayerPrefs.HasKey(PPDefine.UserLoginInfo));
        Assert.False(UIManager.Inst.ExistUIInScene(UIDataMgr.UIMain));
        Assert.Equal(SceneStateType.LOGIN, SceneLoader.Inst.GetSceneName());

        HallManager.Inst.LogOut(false);
        Assert.False(PlayerPrefs.HasKey(PPDefine.UserLoginInfo));
        HallManager.Inst.OnLoginSuccess(Reply());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    /// <summary>Somebody else may sit there by now.</summary>
    [Fact]
    public void News_that_waited_behind_a_box_go_with_whoever_logs_out()
    {
        HallManager.Inst.OnLoginSuccess(Reply());
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        UIManager.Inst.ShowSystemNotice("Your game ended without you", LanguageManager.Inst.LangID);
        HallManager.Inst.LogOut(true);
        TestApp.Run(2);
        Assert.Null(Scene.FindComponent<NoticeController>());
    }

    [Theory]
    [InlineData(Me, true)]
    [InlineData(Me + 1, false)]
    public void An_invitation_that_came_as_a_message_counts_once_and_only_for_its_player(int invited, bool counts)
    {
        var invitations = 0;
        EventManager.Inst.Invited += () => invitations++;
        FirebaseUtils.GameType = "3";
        FirebaseUtils.TeamMessage = Convert.ToBase64String(Messages.Encode(new TeamInviteResponse { inviteIdx = invited, teamCode = "AB12", Player = new TeamPlayerShowInfo() }));
        HallManager.Inst.OnLoginSuccess(Reply());
        Assert.Equal(counts ? 1 : 0, invitations);
        Assert.False(HallManager.Inst.IsAuto);
        Assert.Null(FirebaseUtils.TeamMessage);
    }

    [Fact]
    public void A_damaged_invitation_is_dropped()
    {
        (FirebaseUtils.GameType, FirebaseUtils.TeamMessage) = ("81", "no base64!");
        HallManager.Inst.OnLoginSuccess(Reply());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Assert.Null(FirebaseUtils.GameType);
    }

    [Fact]
    public void The_public_game_remembers_its_number_of_players()
    {
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_1v1, -1);
        Assert.Equal(2, PlayerPrefsUtil.GetIntWithID(PPDefine.int_pPublicModeNumber, 0, ""));
    }

    [Theory]
    [InlineData("""{"avatarUrl": "http://x/a.gif", "avatar": "old"}""", "", "http://x/a.gif")]
    [InlineData("""{"avatarUrl": null, "avatar": "old"}""", "", "")]
    [InlineData("""{"avatar": "old"}""", "old", "")]
    public void A_card_of_the_web_tells_still_heads_from_moving_ones(string json, string still, string moving)
    {
        var card = HallManager.SetPlayerShowInfo(JsonNode.Parse(json)!.AsObject())!;
        Assert.Equal((still, moving), (card.faceUrl, card.gifUrl));
    }
}
