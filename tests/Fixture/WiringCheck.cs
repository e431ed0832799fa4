using System.Collections.Concurrent;
using System.Reflection;
using Xunit.v3;

[assembly: Vorna.Tests.WiringCheck]

namespace Vorna.Tests;

/// <summary>Every test fails during which code turned out to be wired wrongly.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class WiringCheckAttribute : BeforeAfterTestAttribute
{
    static readonly ConcurrentQueue<string> faults = [];

    static WiringCheckAttribute() => Wiring.Found += faults.Enqueue;

    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        if (Take() is { Count: > 0 } found)
            Assert.Fail(string.Join("\n", found.Distinct()));
    }

    /// <summary>The faults since the last question. A test that wires something wrongly on purpose asks for them.</summary>
    public static List<string> Take()
    {
        var found = new List<string>();
        while (faults.TryDequeue(out var fault))
            found.Add(fault);
        return found;
    }
}
