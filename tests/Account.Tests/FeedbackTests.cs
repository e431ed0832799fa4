using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Players write to those who run the game, and read what they answer.</summary>
public sealed class FeedbackTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static bool Says(UIData window, string words) =>
        UIManager.Inst.GetUI(window)?.Node.GetComponentsInChildren<FeedBackMsgItem>().Any(line => line.Node.All().Any(node => node.GetComponent<Text>()?.Content == words)) == true;

    [Fact]
    public void A_player_goes_from_the_questions_to_a_letter_with_a_picture_and_gets_an_answer()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFaq);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIFaq, "title"));
        Assert.False(Hand.Shows(UIDataMgr.UIFaq, "answer"));
        Hand.Tap(UIDataMgr.UIFaq, "title");
        Hand.See(UIDataMgr.UIFaq, "answer");
        Hand.Tap(UIDataMgr.UIFaq, "m_feedback");

        var window = UIDataMgr.UIFeedBack;
        Hand.See(window, "nothingYet");
        Hand.Type(window, "SendMsg", "   ");
        Assert.Equal(("0/300", false), (Hand.Text(window, "count"), Hand.Part(window, "SendBtn")!.GetComponent<Button>()!.Interactable));
        Hand.Type(window, "SendMsg", "My chest does not open");
        using var folder = new TemporaryFolder();
        var picture = Path.Combine(folder.Path, "chest.png");
        using (var seen = Painter.Picture(Scene.Current.Root, 0.5f))
        using (var png = seen.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100))
            File.WriteAllBytes(picture, png.ToArray());
        GivenFiles.Dialog = (_, _) => Task.FromResult(new FileAnswer(true, picture));
        Hand.Tap(window, "photo");
        Hand.See(window, "showimg");
        Hand.Tap(window, "SendBtn");
        Hand.See(window, "m_MsgPic");
        Assert.False(Hand.Shows(window, "showimg"));
        TestApp.Until(() => client.ServerLog.Contains("My chest does not open"));

        client.Server.Advance(TimeSpan.FromSeconds(5));
        PlazaHttpRequest.Inst.FeedbackMsgHasNew();
        TestApp.Until(() => Says(window, "Thank you for writing! Whoever looks after this game reads every message."));
        Hand.See(window, "m_ItemBg");

        File.WriteAllText(Regex.Match(client.ServerLog, @"reads your answer when it stands in (.+\.txt)").Groups[1].Value, "It opens now");
        PlazaHttpRequest.Inst.FeedbackMsgHasNew();
        TestApp.Until(() => Says(window, "It opens now"));
    }

    [Fact]
    public void What_fills_the_screen_does_not_grow_like_a_box()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Assert.Equal((1, true), (Scale(UIDataMgr.UISetting), Scale(UIDataMgr.UILanguage) < 1));

        static float Scale(UIData window) => UIManager.Inst.GetUI(window)!.Node.Find("Panel")!.Scale.X;
    }

    [Fact]
    public void A_letter_whose_answer_got_lost_is_written_once_and_said_to_have_arrived()
    {
        const string Letter = VornaSwagger.VornaSwaggerProtocal.FeedbackMsgAdd;
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack);
        Hand.Type(UIDataMgr.UIFeedBack, "SendMsg", "My chest does not open");
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(Letter));
        Pointer.Tap(Hand.Part(UIDataMgr.UIFeedBack, "SendBtn")!);
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(Letter));
        TestApp.Until(static () => Says(UIDataMgr.UIFeedBack, "My chest does not open"));
        Assert.Single(Regex.Matches(client.ServerLog, "My chest does not open"));
    }

    [Fact]
    public void Who_can_not_come_in_leaves_an_address_that_can_be_right()
    {
        var window = UIDataMgr.UILoginFeedBack;
        UIManager.Inst.ShowUIForms(window);
        Hand.Type(window, "SendMsg", "I can't sign in");
        Assert.False(Hand.Part(window, "SendBtn")!.GetComponent<Button>()!.Interactable);
        Hand.Type(window, "m_inputField", "ana@example");
        Hand.Tap(window, "SendBtn");
        Assert.DoesNotContain("I can't sign in", client.ServerLog);
        Hand.Type(window, "m_inputField", "-mail.org");
        Hand.Tap(window, "SendBtn");
        TestApp.Until(() => Says(window, "I can't sign in"));
        Hand.See(window, "m_ItemBg");
    }
}
