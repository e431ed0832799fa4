using Vorna.Engine;

namespace Vorna.Tests;

public class WaitTests
{
    int runs;

    public WaitTests() => TestApp.Start();

    [Fact]
    public void Waits_run_later_but_not_on_a_node_that_is_gone_or_after_quit()
    {
        RoutineManager.WaitForSeconds(-1, () => runs++);
        Assert.Equal(1, runs);
        RoutineManager.WaitForSeconds(0.5f, () => runs++);
        TestApp.Run(0.4);
        Assert.Equal(1, runs);
        TestApp.Run(0.2);
        Assert.Equal(2, runs);

        var node = new Node("short", Scene.Current.Root);
        RoutineManager.WaitForEndOfFrame(() => runs++, node.AddComponent<SoundSource>());
        node.SetActive(false);
        Assert.Null(RoutineManager.WaitForSeconds(1, () => runs++, node.GetComponent<SoundSource>()));
        TestApp.Run(2);
        Assert.Equal(2, runs);

        Scene.Current.Quit();
        RoutineManager.WaitForSeconds(0, () => runs++);
        Assert.Equal(2, runs);
    }

    [Fact]
    public void A_condition_that_holds_already_runs_the_action_at_once()
    {
        var holds = false;
        RoutineManager.WaitForUntil(() => holds, () => runs++);
        TestApp.Run(0.1);
        Assert.Equal(0, runs);
        holds = true;
        RoutineManager.WaitForUntil(() => holds, () => runs += 10);
        Assert.Equal(10, runs);
        TestApp.Run(0.1);
        Assert.Equal(11, runs);
    }

    [Fact]
    public void The_least_used_wait_is_forgotten()
    {
        var first = Yielders.WaitForSeconds(1);
        Assert.Same(first, Yielders.WaitForSeconds(1));
        for (var i = 2; i <= 50; i++)
            Yielders.WaitForSeconds(i);
        Yielders.WaitForSeconds(1);
        var second = Yielders.WaitForSeconds(2);
        Yielders.WaitForSeconds(51);
        Assert.Same(first, Yielders.WaitForSeconds(1));
        Assert.NotSame(second, Yielders.WaitForSeconds(2));
    }

    [Fact]
    public void Timers_tell_their_progress_up_to_one_and_a_failing_one_ends_alone()
    {
        var progress = new List<float>();
        Timer.AddTimer(1, "bad").OnCompleted(() => throw new InvalidOperationException("on purpose"));
        Timer.AddTimer(1, "good").OnUpdated(progress.Add).OnCompleted(() => runs++).OnCompleted(() => runs += 10);
        var paused = Timer.AddTimer(1, "paused", loop: true).OnCompleted(() => runs += 100);
        paused.Pause();
        TestApp.Run(1.1);
        Assert.Equal(1, runs);
        Assert.Equal(1, progress[^1]);

        paused.Resum();
        TestApp.Run(2.2);
        Assert.Equal(201, runs);
        Timer.DelTimer("paused");
        TestApp.Run(2);
        Assert.Equal(201, runs);
    }

    [Fact]
    public void A_timer_that_changes_its_clock_keeps_what_has_passed()
    {
        Clock.Scale = 0.5f;
        TestApp.Run(10);
        Timer.AddTimer(2).SetIgnoreTimeScale(true).OnCompleted(() => runs++);
        TestApp.Run(1.9);
        Assert.Equal(0, runs);
        TestApp.Run(0.2);
        Assert.Equal(1, runs);
    }

    [Fact]
    public void Frame_sets_count_down_by_frame()
    {
        Assert.True(FrameUpdateSet.Set("MicRipple", 2));
        Assert.False(FrameUpdateSet.Set("MicRipple", 2));
        FrameUpdateSet.Update();
        Assert.False(FrameUpdateSet.Set("MicRipple", 2));
        FrameUpdateSet.Update();
        Assert.True(FrameUpdateSet.Set("MicRipple", 2));
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(_ => FrameUpdateCushionSet.Set("k", 3)));
        Assert.Equal([true, false], Enumerable.Range(0, 2).Select(_ => FrameOnceSet.Set("n")));
    }

    [Fact]
    public void Five_quick_messages_in_a_row_and_then_a_pause()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 5, 12, 0, 0, TimeSpan.Zero));
        Device.Clock = clock;
        var blocked = new List<bool>();
        for (var i = 0; i < 6; i++)
        {
            blocked.Add(SendMsgCD.CheckSendInCD());
            clock.Now += TimeSpan.FromSeconds(1);
        }
        Assert.Equal([false, false, false, false, false, true], blocked);
        clock.Now += TimeSpan.FromSeconds(1);
        Assert.False(SendMsgCD.CheckSendInCD());
    }

    [Fact]
    public void Offers_pop_up_on_a_number_of_days_and_so_often_a_day()
    {
        Device.Clock = new HandClock(new DateTimeOffset(2024, 3, 5, 12, 0, 0, TimeSpan.Zero));
        var dates = new PopDate { popDate = new() { ["2024-03-01"] = 1, ["2024-03-02"] = 1 } };
        Assert.False(dates.CanPop(1, 2, 1));
        Assert.True(dates.CanPop(2, 2, 1));
        dates.Pop();
        Assert.False(dates.CanPop(2, 2, 1));
        Assert.False(new PopDate().CanPop(2, 2, 0));
    }

    [Fact]
    public void An_owners_sequences_end_by_name_or_all_together()
    {
        var owner = new object();
        SequenceManager.Sequence(owner, "a").Append(Tweens.Delay(1, () => runs++));
        SequenceManager.Sequence(owner).Append(Tweens.Delay(1, () => runs += 10));
        SequenceManager.KillId(owner, "a");
        TestApp.Run(1.1);
        Assert.Equal(10, runs);
        SequenceManager.Kill(owner);
        SequenceManager.Kill(owner);
    }
}
