using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public class NoticeTests
{
    public NoticeTests() => TestApp.Start();

    static UIManager Windows => UIManager.Inst;

    static string? News => Scene.FindComponent<NoticeController>()?.GetComponentInChildren<Text>()?.Content;

    static string? Banner => Scene.FindComponent<UITopNotice>() is { Node.AnchoredPosition.Y: < 150 } notice ? notice.GetComponentInChildren<Text>()!.Content : null;

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void News_run_through_one_after_another(GameLanguageId language)
    {
        Windows.ShowSystemNotice("nobody reads this", 5);
        Assert.Null(News);
        Windows.ShowSystemNotice("first\nline", (int)language);
        Windows.ShowSystemNotice("second", (int)language);
        Assert.Equal("first line", News);
        TestApp.Run(2 * 927 / 250f - 0.1);
        Assert.Equal("first line", News);
        TestApp.Run(0.2);
        Assert.Equal("second", News);
        Windows.StopSystemNotice();
        Assert.Null(News);
        Windows.ShowSystemNotice("third", (int)language);
        TestApp.Run(8);
        Assert.Null(News);
    }

    /// <summary>A newcomer's first lesson comes as soon as the news of his broken game.</summary>
    [Fact]
    public void News_wait_until_a_lesson_is_over()
    {
        Windows.ShowSystemNotice("first", (int)GameLanguageId.English);
        TestApp.Run(1);
        Windows.ShowUIForms(UIDataMgr.UITutorial, new TutorialStepConfig { Id = 20401 });
        Windows.ShowSystemNotice("second", (int)GameLanguageId.English);
        TestApp.Run(1);
        Assert.Null(News);
        Windows.CloseUIForms(UIDataMgr.UITutorial);
        EventManager.Invoke(EventEnum.TutorialHide);
        TestApp.Run(7);
        Assert.Equal("first", News);
        TestApp.Run(1);
        Assert.Equal("second", News);
    }

    [Fact]
    public void A_box_that_can_wait_opens_over_no_lesson()
    {
        var isShown = false;
        Windows.ShowUIForms(UIDataMgr.UITutorial, new TutorialStepConfig { Id = 20401 });
        Windows.WhenNotFillingIn(() => isShown = true);
        TestApp.Run(3);
        Assert.False(isShown);
        Windows.CloseUIForms(UIDataMgr.UITutorial);
        TestApp.Run(2);
        Assert.True(isShown);
    }

    [Fact]
    public void News_wait_until_whoever_has_a_box_before_him_can_read_them()
    {
        Windows.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        TestApp.Run(0.5);
        Windows.ShowSystemNotice("first", (int)GameLanguageId.English);
        TestApp.Run(10);
        Assert.Null(News);
        // He goes from his table into the hall.
        Windows.StopSystemNotice();
        Windows.CloseUIForms(UIDataMgr.UIMsgBox);
        TestApp.Run(2);
        Assert.Equal("first", News);
    }

    /// <summary>The daily gifts come soon after the news of a broken game, and couldn't be closed for it.</summary>
    [Fact]
    public void News_make_way_for_a_box_and_begin_again_after_it()
    {
        Windows.ShowSystemNotice("first", (int)GameLanguageId.English);
        TestApp.Run(2);
        Assert.Equal("first", News);
        Windows.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        TestApp.Run(10);
        Assert.Null(News);
        Windows.CloseUIForms(UIDataMgr.UIMsgBox);
        TestApp.Run(7);
        Assert.Equal("first", News);
        TestApp.Run(3);
        Assert.Null(News);
    }

    [Fact]
    public void A_banner_stays_three_seconds_at_least_and_five_when_it_is_the_last()
    {
        Windows.ShowTopNotice(new TopNoticeData { message = "first" });
        TestApp.Run(1);
        Assert.Equal("first", Banner);
        Windows.ShowTopNotice(new TopNoticeData { message = "second" });
        TestApp.Run(1.9);
        Assert.Equal("first", Banner);
        TestApp.Run(0.6);
        Assert.Equal("second", Banner);
        TestApp.Run(4.4);
        Assert.Equal("second", Banner);
        TestApp.Run(0.7);
        Assert.Null(Banner);
    }

    [Fact]
    public void A_banner_that_is_needed_stays_until_it_no_longer_is()
    {
        var isNeeded = true;
        Windows.ShowTopNotice(new TopNoticeData { message = "the code", isNeeded = () => isNeeded });
        TestApp.Run(20);
        Assert.Equal("the code", Banner);
        isNeeded = false;
        TestApp.Run(1.5);
        Assert.Null(Banner);
    }

    [Fact]
    public void Two_banners_that_are_needed_take_turns()
    {
        var isNeeded = true;
        foreach (var code in (string[])["Ana's code", "Ben's code"])
            Windows.ShowTopNotice(new TopNoticeData { message = code, isNeeded = () => isNeeded });
        var seen = new List<string?>();
        for (var second = 0; second < 20; second++)
        {
            TestApp.Run(1);
            if (Banner != seen.LastOrDefault())
                seen.Add(Banner);
        }
        Assert.Equal(["Ana's code", "Ben's code", "Ana's code", "Ben's code"], seen.OfType<string>().Take(4));
        isNeeded = false;
        TestApp.Run(10);
        Assert.Null(Banner);
    }

    [Fact]
    public void Whoever_asks_for_a_new_code_no_longer_sees_the_last_one()
    {
        foreach (var code in (string[])["Ana's first code", "Ben's code", "Ana's new code"])
        {
            Windows.ShowTopNotice(new TopNoticeData { message = code, isNeeded = static () => true, subject = code.Split(' ')[0] });
            TestApp.Run(1);
        }
        TestApp.Run(3);
        var seen = new HashSet<string>();
        for (var second = 0; second < 20; second++)
        {
            TestApp.Run(1);
            seen.Add(Banner ?? "");
        }
        Assert.Equal(["Ana's new code", "Ben's code"], seen.Where(static code => code.Length > 0).Order());
    }

    [Fact]
    public void A_banner_is_pushed_away_and_the_next_one_follows()
    {
        Windows.ShowTopNotice(new TopNoticeData { message = "first" });
        Windows.ShowTopNotice(new TopNoticeData { message = "second" });
        TestApp.Run(1);
        var finger = Scene.FindComponent<UITopNotice>()!.Node.Position - new Vector2(0, 60);
        Drag(finger, Vector2.UnitY, 60);
        TestApp.Run(0.8);
        Assert.Null(Banner);
        TestApp.Run(0.8);
        Assert.Equal("second", Banner);
        Windows.HideTopNotice();
        Assert.Null(Banner);
    }

    /// <summary>A drag counts from where the finger has left its place for good.</summary>
    static void Drag(Vector2 from, Vector2 direction, float way)
    {
        const float First = 30;
        Pointer.Down(from);
        foreach (var step in new[] { First, First + 12, First + way })
        {
            Pointer.Move(from + direction * step);
            TestApp.Run(0.02);
        }
        Pointer.Up(from + direction * (First + way));
    }

    [Theory]
    [InlineData(50, 0, false)]
    [InlineData(301, 0, true)]
    [InlineData(-301, 0, true)]
    [InlineData(0, 101, true)]
    [InlineData(0, -200, false)]
    public void A_panel_with_news_goes_when_it_is_dragged_far_enough(float x, float y, bool goes)
    {
        var (panel, left) = Panel();
        TestApp.Run(1.5);
        Assert.True(panel.CanOperator);
        var way = new Vector2(x, y);
        Drag(panel.Node.Position, Vector2.Normalize(way), way.Length());
        TestApp.Run(1.5);
        Assert.Equal(goes, left());
        Assert.Equal(!goes, panel.CanOperator);
        if (!goes)
            Assert.Equal(Vector2.Zero, panel.Node.AnchoredPosition);
    }

    [Fact]
    public void A_panel_with_news_leaves_by_itself()
    {
        var (panel, left) = Panel();
        TestApp.Run(5);
        Assert.False(left());
        TestApp.Run(3);
        Assert.True(left());
    }

    static (NotificationMessage Panel, Func<bool> Left) Panel()
    {
        using var folder = new TemporaryFolder();
        folder.Write("Blueprints/News.blueprint", """<Window at="stretch" class="TestPopup"><Image name="notificationPanel" size="900,200"><NotificationMessage/></Image></Window>""");
        Templates.Root = folder.Path;
        var panel = Templates.Create("Blueprints/News", Windows.Layer(UIFormType.PopUp))!.GetComponentInChildren<NotificationMessage>()!;
        var left = false;
        panel.Init(() => left = true);
        return (panel, () => left);
    }

    [Theory]
    [InlineData("a notice")]
    [InlineData("an invitation")]
    public void The_back_key_closes_a_page_also_while_something_else_lies_over_its_way_out(string what)
    {
        var invited = 0;
        EventManager.AddEvent(EventEnum.InviteToChatRoom, this, () => invited++);
        Windows.ShowUIForms(UIDataMgr.UIFaq);
        if (what == "a notice")
            Windows.ShowTopNotice(new TopNoticeData { message = "first" });
        else
            Windows.ShowUIForms(UIDataMgr.UIInviteChatRoom);
        TestApp.Run(1);
        Assert.False(Pointer.Reaches(Windows.GetUI(UIDataMgr.UIFaq)!.Node.FindBelow("Close")!));
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.Equal((false, 0), (Windows.ExistUI(UIDataMgr.UIFaq), invited));
    }

    [Fact]
    public void The_back_key_takes_the_bubble_beside_a_box_away_and_leaves_the_page_open()
    {
        Windows.ShowUIForms(UIDataMgr.UIFaq);
        Windows.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo());
        TestApp.Run(0.8);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.Equal((true, false), (Windows.ExistUI(UIDataMgr.UIFaq), Windows.ExistUI(UIDataMgr.UIUnpackInfo)));
    }
}
