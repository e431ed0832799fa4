namespace Vorna;

/// <summary>What people say to each other at a hosted table before the game. They are the keys of texts, so that everybody reads them in his language.</summary>
public static class HostedPhrases
{
    public const string Hello = "hosted_hello", Laugh = "hosted_laugh", Bye = "hosted_bye";

    public static IReadOnlyList<string> All { get; } = [Hello, Laugh, Bye];
}
