using System.Reflection;

namespace Vorna.Benchmarks;

/// <summary>What was measured, and what it may be at most.</summary>
readonly record struct Figure(string What, double Value, double Budget, string Unit = "ms")
{
    /// <summary>Something else than the processor decides it, so it is the same on every machine.</summary>
    public bool IsAnywhere { get; init; } = Unit is not ("ms" or "%" or "s");

    public bool IsOver => Value > Budget;

    /// <summary>What it would be on the machine that the budgets were made on.</summary>
    public Figure Reckoned(double slowness) => IsAnywhere ? this : this with { Value = Math.Round(Value / slowness, 2) };
}

/// <summary>Marks a static method of any class here as a benchmark; its kind says what the method does and what is measured.</summary>
[AttributeUsage(AttributeTargets.Method)]
abstract class BenchmarkAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Left out of the short round, which everybody runs before a change lands.</summary>
    public bool IsLong { get; init; }

    public abstract IEnumerable<Figure> Measure(MethodInfo method);
}

/// <summary>Prepares a screen on which something moves: <c>static void Rows(Stage stage)</c>. Each frame of it has to be drawn in time.</summary>
sealed class MovingAttribute(string name) : BenchmarkAttribute(name)
{
    /// <summary>Windows open meanwhile. How long one frame of that may take is measured by itself.</summary>
    public bool Opens { get; init; }

    /// <summary>New things appear, for which memory may be taken.</summary>
    public bool HasNews { get; init; }

    public override IEnumerable<Figure> Measure(MethodInfo method)
    {
        using var stage = new Stage();
        method.CreateDelegate<Action<Stage>>()(stage);
        var frames = stage.Run();
        yield return new Figure("p95 of a frame", frames.Usual, 8);
        if (!Opens)
            yield return new Figure("slowest frame", frames.Slowest, 16);
        if (!HasNews)
            yield return new Figure("memory taken per frame", frames.Memory, 1, "KiB");
    }
}

/// <summary>Prepares a screen on which nothing moves: <c>static void Hall(Stage stage)</c>. It must not be drawn, and cost next to nothing.</summary>
sealed class RestingAttribute(string name) : BenchmarkAttribute(name)
{
    public override IEnumerable<Figure> Measure(MethodInfo method)
    {
        using var stage = new Stage();
        method.CreateDelegate<Action<Stage>>()(stage);
        var frames = stage.Run(isResting: true);
        yield return new Figure("drawn frames", frames.Drawn, 0, "");
        yield return new Figure("part of a core", frames.Core, 3, "%");
    }
}

/// <summary>Prepares a screen that somebody leaves open beside his work: <c>static void Room(Stage stage)</c>. He touches nothing, and no fan should be heard.</summary>
/// <param name="most">Percent of a core that the whole program may take, server included.</param>
sealed class LeftOpenAttribute(string name, double most) : BenchmarkAttribute(name)
{
    /// <summary>By then everything has come to rest that moves only to please.</summary>
    const double Untouched = 60;

    public override IEnumerable<Figure> Measure(MethodInfo method)
    {
        using var stage = new Stage { Pace = 1 };
        method.CreateDelegate<Action<Stage>>()(stage);
        stage.Wait(Untouched);
        yield return new Figure("part of a core", stage.PartOfCore(), most, "%");
    }
}

/// <summary>Measures on its own: <c>static IEnumerable&lt;Figure&gt; Login()</c>.</summary>
sealed class MeasuredAttribute(string name) : BenchmarkAttribute(name)
{
    public override IEnumerable<Figure> Measure(MethodInfo method) => method.CreateDelegate<Func<IEnumerable<Figure>>>()();
}
