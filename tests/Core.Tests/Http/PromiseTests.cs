using Vorna.Promise;

namespace Vorna.Tests.Http;

public class PromiseTests
{
    readonly List<string> log = [];

    [Fact]
    public async Task RunsTheCallbacksOfItsFormOnce()
    {
        Action<int> resolve = null!;
        Action<Exception> reject = null!;
        var promise = new Promise<int>((whenDone, whenFailed) => (resolve, reject) = (whenDone, whenFailed));
        promise.Then(_ => log.Add("replaced")).Then(value => log.Add($"value {value}")).Then(() => log.Add("no value"))
            .Catch(error => log.Add(error.Message)).Finally(() => log.Add("end"));
        var waiting = promise.Async();

        resolve(7);
        resolve(8);
        reject(new Exception("late"));

        Assert.Equal(["value 7", "end"], log);
        Assert.Equal(7, await waiting);
        promise.Then(_ => log.Add("attached late"));
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public async Task RejectionGivesTheWaitingCallerTheDefault()
    {
        Action<Exception> reject = null!;
        var promise = new Promise<string>((_, whenFailed) => reject = whenFailed);
        promise.Catch(error => log.Add(error.Message)).Finally(() => log.Add("end"));
        reject(new Exception("411"));
        Assert.Equal(["411", "end"], log);
        Assert.Null(await promise.Async());
    }

    [Fact]
    public void DeferredWorkSeesTheCallbacksAttachedAfterIt()
    {
        var outer = SynchronizationContext.Current;
        var nextTurn = new Turns();
        SynchronizationContext.SetSynchronizationContext(nextTurn);
        try
        {
            new Promise<int, Exception>((resolve, _) => resolve(1), true).Then(value => log.Add($"value {value}"));
            Assert.Empty(log);
            nextTurn.Run();
            Assert.Equal(["value 1"], log);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    [Fact]
    public async Task FailureOfACallbackReachesWhoSettles()
    {
        Action<int> resolve = null!;
        var promise = new Promise<int>((whenDone, _) => resolve = whenDone);
        promise.Then(_ => throw new InvalidOperationException()).Finally(() => log.Add("end"));
        Assert.Throws<InvalidOperationException>(() => resolve(3));
        Assert.Empty(log);
        Assert.Equal(3, await promise.Async());
        Assert.Throws<InvalidOperationException>(() => new Promise<int>((_, _) => throw new InvalidOperationException()));
    }

    sealed class Turns : SynchronizationContext
    {
        readonly Queue<Action> waiting = [];

        public override void Post(SendOrPostCallback callback, object? state) => waiting.Enqueue(() => callback(state));

        public void Run()
        {
            while (waiting.TryDequeue(out var work))
                work();
        }
    }
}
