using System.Collections;
using System.Numerics;

namespace Vorna.Engine.Tests;

public class LifeTests
{
    readonly List<string> heard = [];

    public LifeTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Teller.Heard = heard;
    }

    [Fact]
    public void Hooks_run_in_order_and_only_while_the_node_is_active()
    {
        var node = new Node("a", Scene.Current.Root);
        node.AddComponent<Teller>();
        Assert.Equal(["a created", "a enabled"], heard);

        Scene.Current.Step();
        node.SetActive(false);
        Scene.Current.Step();
        node.Destroy();
        Assert.False(node.IsDestroyed);
        Scene.Current.Step();

        Assert.Equal(["a created", "a enabled", "a started", "a update", "a disabled", "a destroyed"], heard);
        Assert.Null(node.Alive());
    }

    [Fact]
    public void Workers_rest_only_once_those_who_await_them_have_heard_of_it()
    {
        using var begun = new ManualResetEventSlim();
        bool? wereIdle = null;
        Workers.Run(() => begun.Wait())
            .ContinueWith(_ => wereIdle = Workers.AreIdle, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        begun.Set();
        Assert.True(SpinWait.SpinUntil(() => wereIdle != null, TimeSpan.FromSeconds(30)));
        Assert.False(wereIdle);
    }

    [Fact]
    public void A_tree_wakes_with_all_created_hooks_before_the_first_enabled_one()
    {
        var top = new Node("top");
        top.AddComponent<Teller>();
        new Node("below", top).AddComponent<Teller>();
        Assert.Empty(heard);

        top.SetParent(Scene.Current.Root);
        Assert.Equal(["top created", "below created", "top enabled", "below enabled"], heard);
    }

    [Fact]
    public void A_failing_hook_is_logged_with_its_node_and_the_rest_goes_on()
    {
        var log = new List<string>();
        Log.Written += (text, _, _) => log.Add(text);
        new Node("bad", Scene.Current.Root).AddComponent<Thrower>();
        new Node("good", Scene.Current.Root).AddComponent<Teller>();

        Scene.Current.Step();

        Assert.Contains("good update", heard);
        Assert.Contains(log, text => text.Contains("Scene/bad (Thrower).OnUpdate"));
    }

    [Fact]
    public void Hiding_ends_what_repeats_and_routines_but_not_what_comes_once()
    {
        var teller = new Node("a", Scene.Current.Root).AddComponent<Teller>();
        teller.Every(0.1f, 0.1f, () => heard.Add("seen"));
        teller.Every(0.1f, 0.1f, () => heard.Add("tick"), inTheDark: true);
        teller.After(0.1f, () => heard.Add("once"));
        teller.AfterIfSeen(0.1f, () => heard.Add("seen"));
        teller.StartRoutine(Steps());
        teller.Node.SetActive(false);
        for (var i = 0; i < 10; i++)
            Scene.Current.Step(0.101);

        Assert.Equal(10, heard.Count(text => text == "tick"));
        Assert.Single(heard, "once");
        Assert.DoesNotContain("seen", heard);
        Assert.Equal(["first"], heard.Where(text => text is "first" or "second"));

        IEnumerator Steps()
        {
            heard.Add("first");
            yield return Wait.Seconds(0.2f);
            heard.Add("second");
        }
    }

    [Fact]
    public void What_is_asked_for_again_or_under_the_same_name_begins_anew()
    {
        var said = new List<string>();
        var teller = new Node("a", Scene.Current.Root).AddComponent<Teller>();
        foreach (var who in (string[])["Ana", "Ben"])
        {
            teller.After(0.15f, Greet);
            teller.After(0.15f, () => said.Add(who));
            teller.After(0.15f, () => said.Add($"named {who}"), "greeting");
            Scene.Current.Step(0.1);
        }
        Assert.Equal(["Ana"], said);

        Scene.Current.Step(0.1);
        Assert.Equal(["Ana", "greeted", "Ben", "named Ben"], said);

        void Greet() => said.Add("greeted");
    }

    [Fact]
    public void A_stretched_child_follows_its_parent_and_world_places_survive_a_new_parent()
    {
        var parent = new Node("parent", Scene.Current.Root) { SizeDelta = new Vector2(400, 200), AnchoredPosition = new Vector2(100, 50), Angle = 90 };
        var child = new Node("child", parent) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = new Vector2(-20, -40) };
        Assert.Equal(new Vector2(380, 160), child.Size);

        parent.SizeDelta = new Vector2(500, 200);
        Assert.Equal(new Vector2(480, 160), child.Size);

        var dot = new Node("dot", parent) { AnchoredPosition = new Vector2(10, 0) };
        Assert.Equal(100, dot.Position.X, 3);
        Assert.Equal(60, dot.Position.Y, 3);
        dot.SetParent(Scene.Current.Root, keepWorldPlace: true);
        Assert.Equal(60, dot.Position.Y, 3);
    }

    [Fact]
    public void What_grows_goes_on_growing_while_a_sequence_waits_to_make_it_small_again()
    {
        var node = new Node("a", Scene.Current.Root);
        node.ScaleTo(2, 0.2f);
        Scene.Current.Step(0.1);
        Tweens.Sequence().Pause(0.2f).Append(node.ScaleTo(1, 0.2f));
        Scene.Current.Step(0.15);
        Assert.Equal(2, node.Scale.X);
        Scene.Current.Step(0.25);
        Scene.Current.Step(0.25);
        Assert.Equal(1, node.Scale.X);
    }

    [Fact]
    public void A_sequence_runs_its_steps_in_order_and_killing_with_completion_ends_it_once()
    {
        var ends = 0;
        var node = new Node("a", Scene.Current.Root);
        var sequence = Tweens.Sequence().Append(node.MoveTo(new Vector2(100, 0), 1)).Append(node.MoveTo(new Vector2(100, 100), 1));
        sequence.Then(() => ends++);
        Scene.Current.Step(0.25);
        for (var i = 0; i < 4; i++)
            Scene.Current.Step(0.25);
        Assert.Equal(100, node.AnchoredPosition.X, 3);
        Assert.InRange(node.AnchoredPosition.Y, 1, 99);

        sequence.Kill(complete: true);
        sequence.Kill(complete: true);
        Scene.Current.Step(1);
        Assert.Equal(new Vector2(100, 100), node.AnchoredPosition);
        Assert.Equal(1, ends);
    }
}

public class Teller : Component
{
    public static List<string> Heard = [];

    protected override void OnCreated() => Tell("created");

    protected override void OnEnabled() => Tell("enabled");

    protected override void OnStarted() => Tell("started");

    protected override void OnUpdate() => Tell("update");

    protected override void OnDisabled() => Tell("disabled");

    protected override void OnDestroyed() => Tell("destroyed");

    void Tell(string what) => Heard.Add($"{Node.Name} {what}");
}

public class Thrower : Component
{
    protected override void OnUpdate() => throw new InvalidOperationException("on purpose");

    [Fact]
    public void What_moves_only_to_please_stands_still_at_its_start_while_nobody_touches_anything()
    {
        var node = new Node("a", Scene.Current.Root);
        node.ScaleTo(2, 0.7f).Pulse();
        Scene.Current.Step(0.5);
        Assert.NotEqual(1, node.Scale.X);

        for (var i = 0; i < 200; i++)
            Scene.Current.Step(0.5);
        Assert.Equal(Vector2.One, node.Scale);

        Pointer.Tap(node);
        Scene.Current.Step(0.5);
        Assert.NotEqual(1, node.Scale.X);
    }
}
