using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Friends whom the server plays answer what is written to them, each after the time that reading and typing takes.</summary>
sealed class ChattyFriends(
    PrivateMessages messages, PlayerCards cards, Friendships friendships, Blocks blocks, Accounts accounts, RunningGames games, OnlinePlayers online, Phrases phrases, SaidLines said, Tact tact,
    Database database, Happenings happenings, ServerClock clock)
{
    /// <summary>One game in so many ends with the wish to play again.</summary>
    const int GamesPerWish = 4;

    /// <summary>Nobody is pestered: more friends than this come only when they are asked.</summary>
    const int EnoughFriends = 12;

    static readonly TimeSpan AfterGame = TimeSpan.FromSeconds(12), AfterArrival = TimeSpan.FromMinutes(4);

    static readonly TimeSpan AtTheTable = TimeSpan.FromSeconds(40);
    static readonly string[] faces = ["😂", "😍", "😎", "🥳", "😄"];

    /// <summary>Who is typing to whom: several messages in a row get one answer.</summary>
    readonly HashSet<(int Friend, int Person)> typing = [];

    [Hears]
    void Answer(WrotePrivately message)
    {
        var (friend, person) = (message.Receiver, message.Sender);
        if (cards.AtTable(friend) is not { IsComputer: true } || blocks.Has(person, friend) || !typing.Add((friend, person)))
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

    /// <summary>Somebody from the table would like to meet again.</summary>
    [Hears]
    void AskForFriendship(GameEnded game)
    {
        if (Random.Shared.Next(GamesPerWish) != 0 || friendships.FriendsOf(game.Player).Count >= EnoughFriends
            || game.Table.Players.FirstOrDefault(other => other.IsComputer && !friendships.AreFriends(other.Id, game.Player)) is not { } fan)
            return;
        clock.After(AfterGame, () => happenings.Tell(new WantsFriendship(fan.Id, game.Player)));
    }

    /// <summary>One of them all writes first, on a day on which none has written yet. What he says goes by the day: conversations outlive the server, which remembers no line.</summary>
    [Hears]
    void WriteFirst(CameOnline arrival) => clock.After(AfterArrival, () =>
    {
        var person = arrival.Player;
        var today = clock.Today.Start.ToUnixTimeMilliseconds();
        int[] friends = [.. friendships.FriendsOf(person).Where(friend => cards.AtTable(friend) is { IsComputer: true } && !blocks.Has(person, friend))];
        if (friends.Length > 0 && !tact.IsNeeded(person) && online.Has(person) && !games.IsPlaying(person)
            && database.Number($"SELECT count(*) FROM private_messages WHERE player = {person} AND sender > 1 AND time >= {today}") == 0
            && phrases.In(accounts.LanguageOf(person))?.Answers.GetValueOrDefault("game") is { Length: > 0 } lines)
            Say(friends[Random.Shared.Next(friends.Length)], person, said.Next([lines[clock.Today.DayNumber % lines.Length]]));
    });

    string? AnswerTo(WrotePrivately message, int language)
    {
        var (about, line) = (message.Type, "");
        if (about == ChatMessageType.TEXT)
            line = (IPrivateMessage.Read(about, message.Body)?.GetContent() as MessageContent_Text)?.msg ?? "";
        var answers = about switch
        {
            ChatMessageType.TEXT => phrases.AnswersTo(tact.Take(message.Sender, phrases.Understand(line, language))),
            ChatMessageType.SYSTEM_TEXT => phrases.In(language)?.Answers.GetValueOrDefault("hello"),
            ChatMessageType.SEND_GIFT => phrases.In(language)?.Answers.GetValueOrDefault("gift"),
            ChatMessageType.IMAGE or ChatMessageType.TRAVEL_INVITE => faces,
            _ => null,
        };
        return answers is { Length: > 0 } ? said.Next(answers) : null;
    }
}
