using System.Reflection;
using Xunit.v3;

[assembly: Vorna.Tests.FilmOfEachTest]

namespace Vorna.Tests;

/// <inheritdoc cref="Film"/>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class FilmOfEachTestAttribute : BeforeAfterTestAttribute
{
    public override void Before(MethodInfo methodUnderTest, IXunitTest test) => Film.Begin(test.TestDisplayName);

    public override void After(MethodInfo methodUnderTest, IXunitTest test) => Film.End();
}
