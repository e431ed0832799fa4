using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Friends whom the server plays answer what is written to them, each after the time that reading and typing takes.</summary>
sealed class ChattyFriends(
    PrivateMessages messages, PlayerCards cards, Friendships friendships, Accounts accounts, RunningGames games, Phrases phrases, ServerClock clock)
{
    static readonly TimeSpan AtTheTable = TimeSpan.FromSeconds(40);
    static readonly string[] faces = ["😂", "😍", "😎", "🥳", "😄"];

    /// <summary>Who is typing to whom: several messages in a row get one answer.</summary>
    readonly HashSet<(int Friend, int Person)> typing = [];

    [Hears]
    void Answer(WrotePrivately message)
    {
        var (friend, person) = (message.Receiver, message.Sender);
        if (cards.AtTable(friend) is not { IsComputer: true } || !typing.Add((friend, person)))
            return;
        var answer = AnswerTo(message, accounts.LanguageOf(person));
        var wait = TimeSpan.FromSeconds(2 + Random.Shared.NextDouble() * 2 + (answer?.Length ?? 0) / 12.0);
        clock.After(games.IsPlaying(friend) ? wait + AtTheTable : wait, () =>
        {
            typing.Remove((friend, person));
            if (answer != null && friendships.AreFriends(friend, person))
                Say(friend, person, answer);
        });
    }

    void Say(int friend, int person, string text) => messages.Say(friend, person, ChatMessageType.TEXT, new ChatMessageRecord_Text
    {
        from = MessagePlayer.Of(cards.Of(friend)!),
        to = MessagePlayer.Of(cards.Of(person)!),
        content = new MessageContent_Text { msg = text },
    });

    string? AnswerTo(WrotePrivately message, int language)
    {
        var (about, line) = (message.Type, "");
        if (about == ChatMessageType.TEXT)
            line = (IPrivateMessage.Read(about, message.Body)?.GetContent() as MessageContent_Text)?.msg ?? "";
        var answers = about switch
        {
            ChatMessageType.TEXT => phrases.AnswersTo(line, language),
            ChatMessageType.SYSTEM_TEXT => phrases.In(language)?.Answers.GetValueOrDefault("hello"),
            ChatMessageType.SEND_GIFT => phrases.In(language)?.Answers.GetValueOrDefault("gift"),
            ChatMessageType.IMAGE => faces,
            _ => null,
        };
        return answers is { Length: > 0 } ? answers[Random.Shared.Next(answers.Length)] : null;
    }
}
