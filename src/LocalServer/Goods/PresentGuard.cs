namespace Vorna.LocalServer;

/// <summary>
/// Whoever asks for a present a second time gets nothing: a client can send everything twice. Tests try it whenever somebody has got one, with whatever
/// they ask, so a key that names more than its present is found out.
/// </summary>
[Service]
sealed class PresentGuard(Database database, Purse purse)
{
    /// <summary>Answers a question in one transaction.</summary>
    public object? Run(string question, bool givesAgain, Func<object?> answer)
    {
        var before = purse.Presents;
        var result = database.Transaction(answer);
        if (Wiring.IsWatched && !givesAgain && purse.Presents > before)
            ExpectNothing(question, answer);
        return result;
    }

    /// <summary>Handles a message in one transaction.</summary>
    public void Run(string question, bool givesAgain, Action handle) => Run(question, givesAgain, () =>
    {
        handle();
        return null;
    });

    void ExpectNothing(string question, Func<object?> answer)
    {
        var before = purse.Presents;
        database.Try(answer);
        if (purse.Presents > before)
            Wiring.Fault($"{question} gives its present again to whoever asks twice: the key has to name the present and nothing else, or the mark says GivesAgain");
    }
}
