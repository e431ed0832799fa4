using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>Every window opens, for the first time and then five times more, of which the best counts; the first frame belongs to it.</summary>
static class Opening
{
    [Measured("a window opens")]
    static IEnumerable<Figure> Windows()
    {
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        stage.Wait(10);
        var times = Templates.All.Where(path => path.StartsWith("Blueprints/UI/")).Select(path => (Name: Path.GetFileName(path), First: Open(path), Again: Enumerable.Range(0, 5).Min(_ => Open(path)))).ToList();
        var (first, again) = (times.MaxBy(time => time.First), times.MaxBy(time => time.Again));
        return [new Figure($"first time ({first.Name})", Math.Round(first.First, 1), 50), new Figure($"again ({again.Name})", Math.Round(again.Again, 1), 10)];

        double Open(string path)
        {
            var from = Processor.Milliseconds;
            var node = Templates.Create(path, Stage.Root)!;
            stage.Frame();
            var passed = Processor.Milliseconds - from;
            node.DestroyNow();
            stage.Frame();
            return passed;
        }
    }

    /// <summary>The first sight of the hall, with all that it does there.</summary>
    [Measured("the hall opens")]
    static IEnumerable<Figure> Hall()
    {
        using var stage = new Stage();
        var newcomer = stage.EnterGame("consent");
        newcomer.Goal = "hall";
        var slowest = 0.0;
        while (!newcomer.IsThere)
        {
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
            Thread.Sleep(1);
        }
        return [new Figure("slowest frame", Math.Round(slowest, 1), 50)];
    }
}
