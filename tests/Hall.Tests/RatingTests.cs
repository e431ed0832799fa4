using Game;
using Game.Proto;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class RatingTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>Whether the server would ask him now. Then he has a month's peace.</summary>
    bool IsAsked => client.Server.Play((Ratings ratings) => ratings.Asks(PlayerData.Inst.id));

    /// <summary>The question is on the screen, or comes as soon as the player does nothing else.</summary>
    static bool IsComing => UIManager.Inst.ExistUI(UIDataMgr.UIAssessmentStar) || UIManager.Inst.GetPopSequenceCount(static waiting => waiting.index == PopIndex.PopLastEvent) > 0;

    /// <summary>He has played for some days, and likes to win. So he is asked when he comes again.</summary>
    void KnowTheGame()
    {
        TestClient.LogIn();
        var id = PlayerData.Inst.id;
        client.Server.Play((Accounts accounts) =>
        {
            for (var i = 0; i < 5; i++)
                accounts.CountGame(id, hasWon: true);
        });
        ComeBackAfter(days: 4);
        TestApp.Until(static () => IsComing);
    }

    void ComeBackAfter(int days)
    {
        client.StayAway(TimeSpan.FromDays(days));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && DynamicConfigFSMgr.Inst.GetAllCommentTagData() != null);
    }

    [Theory]
    [InlineData("fills in a form")]
    [InlineData("plays")]
    public void After_a_room_the_question_waits_until_he_has_done_with_what_he(string does)
    {
        TestClient.LogIn();
        TestClient.Learn(TutorialEnum.SyntheticFruits);
        UIData before = does == "plays" ? UIDataMgr.UISyntheticFruits : UIDataMgr.UILogin;
        client.Server.Play((Accounts accounts) =>
        {
            for (var i = 0; i < 5; i++)
                accounts.CountGame(PlayerData.Inst.id, hasWon: true);
        });
        client.Server.Advance(TimeSpan.FromDays(4));
        UIManager.Inst.ShowUIForms(does == "plays" ? UIDataMgr.UISyntheticFruits : UIDataMgr.UILogin.With(null));
        ChatRoom.RoomLogic.CommentPopup();
        TestClient.Settle();
        Assert.False(IsAsked);
        TestApp.Run(2);
        Assert.False(IsComing);
        UIManager.Inst.CloseUIForms(before);
        TestApp.Until(static () => IsComing, meanwhile: CloseNews);
    }

    /// <summary>He reads first of his new level, and what there is after some days.</summary>
    static void CloseNews()
    {
        foreach (var name in UIManager.Inst.OpenNames.Except([nameof(UIMain), nameof(UINavBar)]).ToArray())
            UIManager.Inst.GetUI(name)!.CloseUIForm();
    }

    static Node LabelOf(string text) => UIManager.Inst.GetUI(UIDataMgr.UIAssessment)!.Node.All().First(node => node.GetComponent<Text>()?.Content == text);

    [Fact]
    public void Whoever_knows_the_game_is_asked_after_his_login_and_never_again_when_he_has_given_his_stars()
    {
        TestClient.LogIn();
        Assert.False(IsAsked);
        KnowTheGame();
        Assert.False(IsAsked);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar);
        Hand.Tap(UIDataMgr.UIAssessmentStar, "btnSend");
        Assert.False(PlayerData.Inst.isGoogleCommented);
        Hand.Tap(UIDataMgr.UIAssessmentStar, "star5");
        Hand.Tap(UIDataMgr.UIAssessmentStar, "btnSend");
        TestApp.Until(static () => PlayerData.Inst.isGoogleCommented && !UIManager.Inst.ExistUI(UIDataMgr.UIAssessmentStar));

        client.StayAway(TimeSpan.FromDays(40));
        client.StopServer();
        client.StartServer();
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => PlayerData.Inst.isGoogleCommented);
        Assert.False(IsAsked);
    }

    [Fact]
    public void Whoever_gives_few_stars_can_say_why_in_his_language()
    {
        KnowTheGame();
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar);
        // The last stars are still coming.
        TestApp.Run(0.3);
        Pointer.Tap(Hand.Part(UIDataMgr.UIAssessmentStar, "star2")!);
        Hand.Tap(UIDataMgr.UIAssessmentStar, "btnSend");
        Hand.Tap(UIDataMgr.UIAssessmentTip, "send");
        Hand.See(UIDataMgr.UIAssessment, "btnSend");
        Pointer.Tap(LabelOf("نرد غير عادل"));
        Pointer.Tap(LabelOf("الأسعار"));
        TestApp.Run(0.5);
        Pointer.Tap(LabelOf("نرد غير عادل"));
        Hand.Type(UIDataMgr.UIAssessment, "m_inputTxt", "A table costs too much");
        Assert.Equal("22/300", Hand.Text(UIDataMgr.UIAssessment, "m_count"));
        Hand.Tap(UIDataMgr.UIAssessment, "btnSend");
        TestApp.Until(static () => PlayerData.Inst.isGoogleCommented && !UIManager.Inst.ExistUI(UIDataMgr.UIAssessment));
        Assert.Matches(@"would like to be better: Prices\b(?s:.*)says about it: A table costs too much", client.ServerLog);
    }

    [Fact]
    public void What_he_writes_while_the_line_is_down_arrives()
    {
        KnowTheGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessment);
        Hand.See(UIDataMgr.UIAssessment, "btnSend");
        Pointer.Tap(LabelOf("Prices"));
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIAssessment, "btnSend");
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => PlayerData.Inst.isGoogleCommented && !UIManager.Inst.ExistUI(UIDataMgr.UIAssessment));
        TestClient.Settle();
        Assert.True(client.Server.Play((Ratings ratings) => ratings.HasAnswered(PlayerData.Inst.id)));
    }

    [Fact]
    public void Whoever_declines_has_peace_for_a_month_and_words_that_nobody_offers_are_refused()
    {
        KnowTheGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar);
        Hand.Tap(UIDataMgr.UIAssessmentStar, "Close");
        Assert.False(IsAsked);

        var code = 0;
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_REVIEW_COMMENT, (new[] { 99 }, "?"), (result, _) => code = result, true);
        TestApp.Until(() => code != 0);
        Assert.Equal((int)Common.ErrorCode.ParamError, code);

        ComeBackAfter(days: 31);
        TestApp.Until(static () => IsComing);
    }
}
