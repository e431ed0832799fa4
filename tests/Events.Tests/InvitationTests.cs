using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Somebody gives his code to a friend, and both get their prizes.</summary>
public sealed class InvitationTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static string CodeOfMe()
    {
        RightCollectEntranceLogic.Inst.RequestInvite();
        TestApp.Until(static () => RightCollectEntranceLogic.Inst.LogicData.InviteData != null && PlayerData.Inst.m_inviteCodeID?.Length == 8);
        return PlayerData.Inst.m_inviteCodeID!;
    }

    void Become(string profile)
    {
        TestClient.Close();
        client.Open(profile);
        TestClient.LogIn();
    }

    static void OpenInvitation()
    {
        CodeOfMe();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvitation, RightCollectEntranceLogic.Inst.LogicData.InviteData!);
    }

    [Fact]
    public void Both_get_their_prizes_when_the_friend_has_played()
    {
        TestClient.LogIn();
        var (ana, code) = (PlayerData.Inst.id, CodeOfMe());
        client.PlayGame();
        OpenInvitation();
        Hand.See(UIDataMgr.UIInvitation, "invitePage/code/copy");

        Become("ben");
        Assert.NotEqual(ana, PlayerData.Inst.id);
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_CHAT_FLAG, true, "_");
        OpenInvitation();
        Hand.Tap(UIDataMgr.UIInvitation, "invitedTab");
        // He has only been in a room.
        Hand.See(UIDataMgr.UIInvitation, "game/go");
        Hand.Type(UIDataMgr.UIInvitation, "code/entry/inputField", $" {code[..4].ToLowerInvariant()} {code[4..]}");
        Hand.Tap(UIDataMgr.UIInvitation, "code/entry/check");
        Hand.See(UIDataMgr.UIInvitation, "code/ok");
        client.PlayGame(hasWon: true);
        CodeOfMe();
        var coins = client.CoinsOf(PlayerData.Inst.id);
        TestApp.Until(static () => RightCollectEntranceLogic.Inst.LogicData.InviteData!.giftPackModels!.Exists(static pack => pack is { type: 1, status: 1 }));
        Hand.Tap(UIDataMgr.UIInvitation, "invitedReward/m_btn");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(coins + 5000, client.CoinsOf(PlayerData.Inst.id));

        Become("first");
        Assert.Equal(ana, PlayerData.Inst.id);
        Hand.See(UIDataMgr.UIMain, "invite/enter/mark/dot");
        OpenInvitation();
        coins = client.CoinsOf(ana);
        Hand.Tap(UIDataMgr.UIInvitation, "single/collect");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(coins + 2000, client.CoinsOf(ana));
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIInvitation, "together/group")?.Children[0]);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => !RedDotManager.Inst.Check(RedDotType.InvitationCanReward).AreThere);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_guest_who_has_linked_his_account_is_not_asked_for_it_any_more()
    {
        TestClient.LogIn();
        OpenInvitation();
        Hand.Tap(UIDataMgr.UIInvitation, "invitedTab");
        Hand.See(UIDataMgr.UIInvitation, "m_bindBtn");
        client.LinkPhone();
        EventManager.Inst.OnAccountBind.Invoke();
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIInvitation, "m_bindBtn"));
    }

    [Fact]
    public void The_bubble_that_says_what_a_present_is_doesnt_stay_over_the_other_page()
    {
        TestClient.LogIn();
        OpenInvitation();
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIInvitation, "together/group")?.Children[2]);
        TestApp.Run(0.1);
        Assert.Equal(LocalizationManager.GetLocalizationData("goldpass_37"), Hand.Text(UIDataMgr.UIInvitation, "uiRewardDes/text"));
        Hand.Tap(UIDataMgr.UIInvitation, "invitedTab");
        Assert.Equal(default, Hand.Part(UIDataMgr.UIInvitation, "uiRewardDes")!.Scale);
    }

    [Fact]
    public void An_invitation_from_the_ranking_of_friends_brings_the_code_that_a_newcomer_can_enter()
    {
        TestClient.LogIn();
        var code = CodeOfMe();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameRankMgr != null);
        Game.GameHallMgr.Inst!.GameRankMgr!.EnterSubRankPanel((int)Game.Hall.RankBoard.Friend);
        Hand.Tap(UIDataMgr.UIRankFriend, "Facebook");
        Assert.Contains(code, Clipboard.Text);
    }

    [Fact]
    public void Whoever_is_called_to_help_with_a_goal_reads_where_the_game_is()
    {
        TestClient.LogIn();
        Choose("goal0");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        // It is there as soon as it does something.
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPullNewUsers, "btn_invite"), TestApp.Standstill);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPullNewUsers, "btn_invite")!);
        Hand.See(UIDataMgr.UISharePullNew, "txtShare");
        Hand.Draw("call");
        Hand.Tap(UIDataMgr.UISharePullNew, "ohterButton");
        TestApp.Until(static () => Clipboard.Text.EndsWith(ShareDefine.DefaultShareLink, StringComparison.Ordinal));
    }

    [Fact]
    public void Friends_bring_him_to_the_goal_that_he_has_chosen()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        Hand.Tap(UIDataMgr.UIPullNewUsersSelect, "text_name");
        Hand.Tap(UIDataMgr.UIPullNewUsersSelect, "btn_confirm");
        Hand.See(UIDataMgr.UIPullNewUsers, "AwardNode/slider");
        Help(2);
        PullNewUsersLogic.Inst.AccountRecruitNewInfo();
        Hand.Tap(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        PullNewUsersLogic.Inst.AccountTaskRecord();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPullNewUsers, "slider/text") == "16 / 30");
        Hand.Draw("goal");
        Hand.Tap(UIDataMgr.UIPullNewUsers, "btn_more_award");
        Hand.See(UIDataMgr.UIPullNewUsersMore, "btn_close");
        Hand.Tap(UIDataMgr.UIPullNewUsersMore, "btn_close");

        Help(4);
        PullNewUsersLogic.Inst.AccountRecruitNewInfo();
        Hand.Tap(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        Hand.See(UIDataMgr.UIPullNewUsersSelect, "text_name");
        Assert.Single(client.Server.Play((Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Frames, 50)), static record => record.Reason == Reason.Invitation);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_goal_whose_prize_he_has_is_not_celebrated_again_by_a_late_answer()
    {
        TestClient.LogIn();
        Choose("goal0");
        Help(6);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        Hand.See(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        var prizes = 0;
        EventManager.AddEvent<RecruitNewAccountInfoModel?>(VornaSwaggerProtocal.AccountRecruitNewInfo, this, info => prizes += info is { isComplete: true } ? 1 : 0);
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.AccountRecruitNewInfo));
        PullNewUsersLogic.Inst.AccountRecruitNewInfo();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        PullNewUsersLogic.Inst.CheckOK(PullNewUsersLogic.SawReached, false);
        TestApp.Until(() => client.Server.Play((Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Frames, 50)).Any());
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.AccountRecruitNewInfo));
        TestClient.Settle();
        Assert.Equal(0, prizes);
    }

    [Fact]
    public void What_friends_have_done_is_told_once_also_when_he_chooses_another_goal()
    {
        TestClient.LogIn();
        Choose("goal0");
        Help(2);
        Assert.Equal(16, News());
        Choose("goal1");
        Assert.Equal(0, News());

        static double News() => Info().rewardAddAmount;
    }

    [Fact]
    public void Whoever_chooses_another_goal_has_the_time_that_was_left()
    {
        TestClient.LogIn();
        Choose("goal2");
        Help(3);
        var end = Info().rewardEndTimeSpan;
        client.Server.Advance(TimeSpan.FromDays(22));
        Choose("goal0");
        Assert.Equal((false, 24, end), Info() is var info ? (info.isFailure, info.rewardAmount, info.rewardEndTimeSpan) : default);
    }

    [Fact]
    public void The_page_of_goals_goes_with_the_time_while_it_is_open()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        Choose("goal0");
        Help(1);
        Info();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPullNewUsers, "item/text_time").StartsWith(LocalizationManager.GetLocalizationData("today")));
        client.Server.Advance(TimeSpan.FromDays(1));
        EventManager.Inst.DateChanged.Invoke();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPullNewUsers, "item/text_time").StartsWith(LocalizationManager.GetLocalizationData("yesterday")));

        client.Server.Advance(TimeSpan.FromDays(27) - TimeSpan.FromMinutes(30));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPullNewUsers, "left/text_count_down").StartsWith("29"));
        Hand.Draw("last-minutes");
        client.Server.Advance(TimeSpan.FromMinutes(30));
        Hand.Tap(UIDataMgr.UIPullNewUsersFail, "btn_confirm");
        Hand.See(UIDataMgr.UIPullNewUsers, "EmptyNode");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_page_of_goals_names_the_winners_of_the_new_day_when_one_begins()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        TestClient.Settle();
        string[] winners = [];
        EventManager.AddEvent<List<RecruitNewMarqueeModel>?>(VornaSwaggerProtocal.GetAwardInformations, this,
            list => winners = [.. list![0].awardInformations!.Select(static winner => winner.contentPre + winner.contentLast)]);
        client.Server.Advance(TimeSpan.FromDays(1));
        EventManager.Inst.DayBegan.Invoke();
        TestApp.Until(() => winners.Contains(Hand.Text(UIDataMgr.UIPullNewUsers, "lotteryView/text_name")));
    }

    static void Choose(string goal)
    {
        var isDone = false;
        VornaSwaggerApi.ChooseTaskReward(new() { rewardKey = goal }).Then(answer => isDone = answer);
        TestApp.Until(() => isDone);
    }

    static RecruitNewAccountInfoModel Info()
    {
        RecruitNewAccountInfoModel? known = null;
        VornaSwaggerApi.AccountRecruitNewInfo(RecruitNewParamModel.New()).Then(info => known = info);
        TestApp.Until(() => known != null);
        return known!;
    }

    /// <summary>He has played his first game, and can enter the code that he gets here.</summary>
    string ComeInvited()
    {
        TestClient.LogIn();
        var code = CodeOfMe();
        Become("ben");
        client.PlayGame();
        RightCollectEntranceLogic.Inst.RequestPullNew();
        TestApp.Until(static () => PullNewUsersLogic.Inst.LogicData.isNewAccount);
        return code;
    }

    [Fact]
    public void Who_enters_a_code_on_the_page_of_goals_sees_his_welcome_gift_there()
    {
        var code = ComeInvited();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        Hand.Tap(UIDataMgr.UIPullNewUsersSelect, "btn_cancel");
        Hand.Tap(UIDataMgr.UIPullNewUsers, "btn_input_code");
        Hand.Type(UIDataMgr.UIPullNewUsersInputCode, "code/entry/inputField", code);
        Hand.Tap(UIDataMgr.UIPullNewUsersInputCode, "code/entry/check");
        Hand.See(UIDataMgr.UIPullNewUsersAward, "text_content");
        Hand.Draw("welcome");
        TestApp.Until(() => PlayerData.Inst.gold == client.CoinsOf(PlayerData.Inst.id) && ThemeManager.Inst.AllSkins.Any(static skin => skin.currentFragmentCount > 0));
        Hand.Tap(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPullNewUsers));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_enters_a_code_there_before_his_first_game_has_his_welcome_gift_after_it()
    {
        TestClient.LogIn();
        var code = CodeOfMe();
        Become("ben");
        RightCollectEntranceLogic.Inst.RequestPullNew();
        TestApp.Until(static () => PullNewUsersLogic.Inst.LogicData.isNewAccount);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersInputCode);
        Hand.Type(UIDataMgr.UIPullNewUsersInputCode, "code/entry/inputField", code);
        Hand.Tap(UIDataMgr.UIPullNewUsersInputCode, "code/entry/check");
        Hand.See(UIDataMgr.UIPullNewUsersInputCode, "code/ok");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPullNewUsersInputCode);
        client.PlayGame();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.Tap(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        Assert.Single(client.Server.Play((Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Coins, 50)), static record => record.Reason == Reason.Invitation);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_welcome_gift_is_shown_though_the_answer_got_lost()
    {
        const string News = VornaSwaggerProtocal.AccountRecruitNewShowInfo;
        TestClient.LogIn();
        var code = CodeOfMe();
        Become("ben");
        var isEntered = false;
        PullNewUsersLogic.Inst.WriteInvitationCode(code).Then(_ => isEntered = true);
        TestApp.Until(() => isEntered);
        TestClient.Settle();
        client.PlayGame();
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(News));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LateAnswers late) => late.Release(News));
        Hand.See(UIDataMgr.UIPullNewUsersAward, "btn_confirm");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_code_is_sent_once_however_slow_the_line_is()
    {
        var code = ComeInvited();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersInputCode);
        Hand.Type(UIDataMgr.UIPullNewUsersInputCode, "code/entry/inputField", code);
        client.Server.Play((LateAnswers late) => late.Hold(VornaSwaggerProtocal.WriteInvitationCode));
        var check = Hand.Part(UIDataMgr.UIPullNewUsersInputCode, "code/entry/check")!.GetComponent<Button>()!;
        Pointer.Tap(check.Node);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Assert.False(check.CanUse);
        client.Server.Play((LateAnswers late) => late.Release(VornaSwaggerProtocal.WriteInvitationCode));
        Hand.See(UIDataMgr.UIPullNewUsersAward, "text_content");
        client.AssertNothingFailed();
    }

    /// <summary>So many of the others have played a game for him.</summary>
    void Help(int friends)
    {
        var now = client.Server.Play((ServerClock clock) => clock.Now).ToUnixTimeSeconds();
        for (var friend = 1; friend <= friends; friend++)
            client.Server.Play((Database database) => database.Execute($"INSERT OR IGNORE INTO invitation_points VALUES ({PlayerData.Inst.id}, {900_000_000 + friend}, 0, 8, {now})"));
    }
}
