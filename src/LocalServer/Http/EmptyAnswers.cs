using System.Collections.Frozen;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// What is asked about features that this server does not run, answered as for an account that owns nothing and sees no event. Only questions
/// belong here; whoever wants to buy, change or take something is refused. An endpoint for one of these paths goes before this list.
/// </summary>
public static class EmptyAnswers
{
    const string Root = "/VornaGame/";

    static readonly object[] None = [];

    public static readonly FrozenDictionary<string, object?> Answers = new[]
    {
        Same(None,
            "Activity/ShareConfigModels"),
        Same(true, "SundryInfo/FingerIdAdd", "SundryInfo/PushDevIdAdd"),
    }.SelectMany(answers => answers).ToFrozenDictionary();

    static IEnumerable<KeyValuePair<string, object?>> Same(object? answer, params string[] paths) =>
        paths.Select(path => KeyValuePair.Create(Root + path, answer));
}
