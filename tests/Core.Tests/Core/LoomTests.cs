using Vorna.Engine;

namespace Vorna.Tests;

public class LoomTests
{
    readonly List<string> heard = [];

    public LoomTests() => TestApp.Start();

    [Fact]
    public void Work_of_other_threads_runs_in_order_in_the_next_frame_and_a_failure_does_not_stop_it()
    {
        var log = TestApp.ListenToLog();
        OnWorker(() =>
        {
            Loom.QueueOnMainThread(() => heard.Add("first"));
            Loom.QueueOnMainThread(() => throw new InvalidOperationException("on purpose"));
            Loom.QueueOnMainThread(() => OnWorker(() => Loom.QueueOnMainThread(() => heard.Add("later"))));
            Loom.QueueOnMainThread(text => heard.Add((string)text!), "last");
        });
        Loom.QueueOnMainThread(() => heard.Add("at once"));
        Assert.Equal(["at once"], heard);

        Scene.Current.Step();
        Assert.Equal(["at once", "first", "last"], heard);
        Assert.Contains(log, line => line.Type == LogType.Exception && line.Text.Contains("on purpose"));

        Scene.Current.Step();
        Assert.Equal("later", heard[^1]);
    }

    static void OnWorker(Action action)
    {
        var worker = new Thread(() => action());
        worker.Start();
        worker.Join();
    }
}
