using System.Reflection;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a window asks, hears and ends, it does together with the one on which it builds.</summary>
public sealed class ForgottenBaseTests
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>So begins a call of just this method, which is how one calls that of its base.</summary>
    const byte Call = 0x28;

    [Theory]
    [InlineData("Ask")]
    [InlineData("RegisterEvents")]
    [InlineData("RemoveEvents")]
    [InlineData("OnEnabled")]
    [InlineData("OnDisabled")]
    public void A_part_that_builds_on_another_forgets_nothing_of_it(string hook)
    {
        string[] forgotten = [.. typeof(UIMedal).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Component)))
            .Where(type => type.GetMethod(hook, Own, []) is { } own && Below(type, hook) is { } below && !Calls(own, below.Name))
            .Select(type => $"{type.Name}.{hook} forgets that of {Below(type, hook)!.DeclaringType!.Name}")];
        Assert.True(forgotten.Length == 0, string.Join("\n", forgotten));
    }

    /// <summary>The next one that does something there.</summary>
    static MethodInfo? Below(Type type, string hook)
    {
        const int empty = 2;
        for (var below = type.BaseType; below != null; below = below.BaseType)
            if (below.GetMethod(hook, Own, []) is { IsAbstract: false } method)
                return method.GetMethodBody()!.GetILAsByteArray()!.Length > empty ? method : null;
        return null;
    }

    static bool Calls(MethodInfo method, string below)
    {
        var code = method.GetMethodBody()!.GetILAsByteArray()!;
        return Enumerable.Range(0, Math.Max(0, code.Length - sizeof(int)))
            .Any(at => code[at] == Call && Called(BitConverter.ToInt32(code, at + 1)) is { } called && called.Name == below && method.DeclaringType!.IsSubclassOf(called.DeclaringType!));

        // What only looks like a call is followed by the name of nothing.
        MethodBase? Called(int token)
        {
            try
            {
                return method.Module.ResolveMethod(token, method.DeclaringType!.GetGenericArguments(), null);
            }
            catch (Exception x) when (x is ArgumentException or BadImageFormatException)
            {
                return null;
            }
        }
    }
}
