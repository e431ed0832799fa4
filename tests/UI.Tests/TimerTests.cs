using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class TimerTests : IDisposable
{
    readonly OwnTemplates pages = new();

    readonly List<string> told = [];

    public void Dispose() => pages.Dispose();

    (CountDownTimer Timer, Text Label) Countdown(string settings = "")
    {
        var page = pages.Make($"""<Text name="text"><CountDownTimer {settings}/></Text>""");
        var timer = page.GetComponentInChildren<CountDownTimer>()!;
        timer.OnTimerOverEvent = () => told.Add("over");
        return (timer, page.Find<Text>("text")!);
    }

    [Fact]
    public void A_countdown_shows_each_second_and_ends_with_zero()
    {
        var (timer, label) = Countdown();
        timer.SetPassPoint(2, () => told.Add($"pass at {label.Content}"));
        timer.Play(3);
        TestApp.Run(0.1);
        var shown = new List<string>();
        for (var second = 0; second < 5; second++)
        {
            shown.Add(label.Content);
            TestApp.Run(1);
        }
        Assert.Equal(["00:03", "00:02", "00:01", "00:00", "00:00"], shown);
        Assert.Equal(["pass at 00:02", "over"], told);
    }

    [Theory]
    [InlineData(0, "", "00:00")]
    [InlineData(0, "zeroString=\"-\"", "-")]
    [InlineData(-1, "", "00:00")]
    [InlineData(0.5f, "", "00:00")]
    public void Without_a_whole_second_it_is_over(float seconds, string settings, string shown)
    {
        var (timer, label) = Countdown(settings);
        timer.Play(seconds);
        TestApp.Run(1.1);
        Assert.Equal(["over"], told);
        Assert.Equal(shown, label.Content);
    }

    [Fact]
    public void What_shows_the_time_rests_while_nobody_sees_it_and_is_right_when_it_is_seen_again()
    {
        var page = pages.Make("<Node/>");
        var clock = page.AddComponent<Clockwork>();
        TestApp.Run(0.1);
        Assert.Equal(1, clock.Shown);
        EventManager.Invoke(EventEnum.TIMEPASS);
        Assert.Equal(2, clock.Shown);
        page.SetActive(false);
        EventManager.Invoke(EventEnum.TIMEPASS);
        Assert.Equal(2, clock.Shown);
        page.SetActive(true);
        TestApp.Run(0.1);
        Assert.Equal(3, clock.Shown);
    }

    sealed class Clockwork : BaseBehaviour
    {
        public int Shown { get; private set; }

        protected override void OnEnabled() => EachSecond(() => Shown++);
    }

    [Fact]
    public void The_time_in_the_background_counts_once()
    {
        var (timer, _) = Countdown();
        EventManager.Inst.onApplicationResume.Invoke(50);
        timer.Play(30);
        EventManager.Inst.onApplicationResume.Invoke(10);
        Assert.Empty(told);
        EventManager.Inst.onApplicationResume.Invoke(100);
        EventManager.Inst.onApplicationResume.Invoke(100);
        Assert.Equal(["over"], told);
    }

    [Fact]
    public void A_count_that_its_own_end_starts_has_all_its_time()
    {
        var (timer, label) = Countdown();
        timer.OnTimerOverEvent = () =>
        {
            told.Add("over");
            if (told.Count == 1)
                timer.Play(5);
        };
        timer.Play(1);
        TestApp.Run(2.5);
        Assert.Equal("00:04", label.Content);
        TestApp.Run(5);
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void Queued_texts_are_shown_one_after_another()
    {
        var page = pages.Make("""
            <Node name="q"><TextQueueShow text="t" animator="t"/>
              <Text name="t"><Animator><Clip name="TextShow"><Track move="scale" keys="0 0.5; 0.3 1"/></Clip></Animator></Text></Node>
            """);
        var queue = page.GetComponentInChildren<TextQueueShow>()!;
        var label = page.Find<Text>("q/t")!;
        queue.OnShowFinished = () => told.Add("finished");
        foreach (var text in new[] { "a", "b", "c" })
            queue.Enqueue(text);
        var shown = new List<string>();
        foreach (var wait in new[] { 0.9, 0.4, 1.1 })
        {
            shown.Add(label.Content);
            TestApp.Run(wait);
        }
        Assert.Equal(["a", "a", "b"], shown);
        Assert.Equal("c", label.Content);
        Assert.Empty(told);
        TestApp.Run(1.5);
        Assert.Equal(["finished"], told);
    }

    [Fact]
    public void Tips_about_quick_games_are_told_in_them()
    {
        var page = pages.Make("""<Text name="tip"><RandomTips m_keyPre="tip_" m_ranDomCount="1"/></Text>""");
        var tips = page.GetComponentInChildren<RandomTips>()!;
        HashSet<string> Seen() => [.. Enumerable.Range(0, 200).Select(_ =>
        {
            tips.SetTip();
            return page.Find<Text>("tip")!.Content;
        })];
        Assert.Equal(["tip_0", "tip_1"], Seen().Order());
        LDGameManager.Inst.RoomInfo.roomType = RoomType.Quick;
        Assert.Equal(["tip_0", "tip_1", "tip_2"], Seen().Order());
        // The keys stand in for texts.
        WiringCheckAttribute.Take();
    }

    [Fact]
    public void A_node_can_leave_by_itself()
    {
        var page = pages.Make("""<Node name="a"><TimeDo/></Node><Node name="b"><TimeDo startType="Manual" todo="Destroy" time="0.5"/></Node>""");
        var (a, b) = (page.Find("a")!, page.Find("b")!);
        a.GetComponent<TimeDo>()!.ResetTime();
        TestApp.Run(0.95);
        Assert.True(a.ActiveSelf);
        TestApp.Run(0.1);
        Assert.False(a.ActiveSelf);
        Assert.False(b.IsDestroyed);
        b.GetComponent<TimeDo>()!.manualBool = true;
        TestApp.Run(0.6);
        Assert.True(b.IsDestroyed);
    }

    /// <summary>As on the watch that they set.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Minutes_are_chosen_to_the_left_of_the_seconds(bool rightToLeft)
    {
        Direction.RightToLeft = rightToLeft;
        var choice = Engine.Templates.Create("Blueprints/UI/Room/Play/TimeChoice", Scene.Current.Root)!;
        Assert.True(choice.FindBelow("minListView")!.Position.X < choice.FindBelow("secListView")!.Position.X);
    }
}
