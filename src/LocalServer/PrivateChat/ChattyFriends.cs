using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Friends whom the server plays answer what is written to them, each after the time that reading and typing takes.</summary>
sealed class ChattyFriends(
    PrivateMessages messages, PlayerCards cards, Friendships friendships, Blocks blocks, Accounts accounts, RunningGames games, OnlinePlayers online, Phrases phrases, SaidLines said, Tact tact,
    Claims claims, Database database, Happenings happenings, ServerClock clock)
{
    /// <summary>One game in so many ends with the wish to play again.</summary>
    const int GamesPerWish = 4;

    /// <summary>Nobody is pestered: more friends than this come only when they are asked.</summary>
    const int EnoughFriends = 12;

    /// <summary>So many of the last lines he still has before his eyes.</summary>
    const int Remembered = 60;

    /// <summary>So many days later it is still worth an answer.</summary>
    const int Remembers = 7;

    static readonly TimeSpan AfterGame = TimeSpan.FromSeconds(12), AfterArrival = TimeSpan.FromMinutes(4);

    static readonly TimeSpan AtTheTable = TimeSpan.FromSeconds(40);
    static readonly string[] faces = ["😂", "😍", "😎", "🥳", "😄"];

    /// <summary>What somebody is about to write to whom: several messages in a row get one answer, to what mattered most and was said last.</summary>
    readonly Dictionary<(int Friend, int Person), Line> typing = [];

    sealed record Line(string Text, Weight Weight);

    enum Weight { Chat, Question, Subject, Grave }

    [Hears]
    void Answer(WrotePrivately message)
    {
        var (friend, person) = (message.Receiver, message.Sender);
        if (cards.AtTable(friend) is not { IsComputer: true } || blocks.Has(person, friend))
            return;
        var before = typing.GetValueOrDefault((friend, person));
        if (AnswerTo(message, accounts.LanguageOf(person)) is not { } answer || answer.Weight < before?.Weight)
            return;
        typing[(friend, person)] = answer;
        if (before != null && answer.Weight < Weight.Grave)
            return;
        var wait = TimeSpan.FromSeconds(2 + Random.Shared.NextDouble() * 2 + answer.Text.Length / 12.0);
        clock.After(cards.Of(friend) is { placeId: > 0 } && !tact.IsNeeded(person) ? wait + AtTheTable : wait, () =>
        {
            if (typing.Remove((friend, person), out var line) && friendships.AreFriends(friend, person))
                Say(friend, person, line.Text);
        });
    }

    /// <summary>Whoever was about to answer when the server ended does so when the person is back.</summary>
    [Hears]
    void Answer(CameOnline arrival)
    {
        var person = arrival.Player;
        var letters = database.Read($"""
            SELECT player, type, body, time, max(id) FROM private_messages
            WHERE sender = {person} AND player >= {ComputerPlayers.FirstId} AND time >= {clock.Today.AddDays(-Remembers).Start.ToUnixTimeMilliseconds()} GROUP BY player
            """, static row => (Letter: new WrotePrivately(0, row.GetInt32(0), (ChatMessageType)row.GetInt32(1), row.GetString(2)), Time: row.GetInt64(3)));
        foreach (var (letter, time) in letters)
            if (!typing.ContainsKey((letter.Receiver, person)) && database.Number($"SELECT count(*) FROM private_messages WHERE player = {person} AND sender = {letter.Receiver} AND time >= {time}") == 0)
                Answer(letter with { Sender = person });
    }

    void Say(int friend, int person, string text) => messages.Say(friend, person, ChatMessageType.TEXT, new ChatMessageRecord_Text
    {
        from = MessagePlayer.Of(cards.Of(friend)!),
        to = MessagePlayer.Of(cards.Of(person)!),
        content = new MessageContent_Text { msg = text },
    });

    /// <summary>Somebody from the table would like to meet again. He says so once: whoever didn't want him is not asked by him again.</summary>
    [Hears]
    void AskForFriendship(GameEnded game)
    {
        if (Random.Shared.Next(GamesPerWish) != 0 || friendships.FriendsOf(game.Player).Count >= EnoughFriends
            || game.Table.Players.FirstOrDefault(other => other.IsComputer && !friendships.AreFriends(other.Id, game.Player) && claims.CountOf(game.Player, WishOf(other.Id)) == 0) is not { } fan)
            return;
        claims.Add(game.Player, WishOf(fan.Id));
        clock.After(AfterGame, () => happenings.Tell(new WantsFriendship(fan.Id, game.Player)));
    }

    static string WishOf(int fan) => $"wish of {fan}";

    /// <summary>One of them all who is there and free writes first, on a day on which none has written yet.</summary>
    [Hears]
    void WriteFirst(CameOnline arrival) => clock.After(AfterArrival, () =>
    {
        var person = arrival.Player;
        var today = clock.Today.Start.ToUnixTimeMilliseconds();
        int[] friends = [.. friendships.FriendsOf(person).Where(friend => cards.AtTable(friend) is { IsComputer: true } && cards.IsFree(friend) && !blocks.Has(person, friend))];
        if (friends.Length > 0 && !tact.IsNeeded(person) && online.Has(person) && !games.IsPlaying(person)
            && database.Number($"SELECT count(*) FROM private_messages WHERE player = {person} AND sender > 1 AND time >= {today}") == 0
            && phrases.In(accounts.LanguageOf(person))?.Answers.GetValueOrDefault("game") is { Length: > 0 } lines)
            Say(friends[Random.Shared.Next(friends.Length)], person, Next(lines, person));
    });

    /// <summary>Conversations outlive the server, which remembers no line: what somebody has read longest ago comes next, from whomever it was.</summary>
    string Next(string[] lines, int person)
    {
        var read = messages.LastTextsTo(person, Remembered);
        return said.Next(Array.FindAll(lines, line => !read.Contains(line)) is { Length: > 0 } fresh ? fresh : [lines.MaxBy(line => read.IndexOf(line))!]);
    }

    Line? AnswerTo(WrotePrivately message, int language)
    {
        var isText = message.Type == ChatMessageType.TEXT;
        var meaning = isText ? MeaningOf(message, language) : default;
        var answers = message.Type switch
        {
            ChatMessageType.TEXT => phrases.AnswersTo(meaning),
            ChatMessageType.SYSTEM_TEXT => phrases.In(language)?.Answers.GetValueOrDefault("hello"),
            ChatMessageType.SEND_GIFT => phrases.In(language)?.Answers.GetValueOrDefault("gift"),
            ChatMessageType.IMAGE or ChatMessageType.TRAVEL_INVITE => faces,
            _ => null,
        };
        return answers is { Length: > 0 } ? new(Next(answers, message.Sender), isText ? WeightOf(meaning) : Weight.Subject) : null;
    }

    Meaning MeaningOf(WrotePrivately message, int language)
    {
        var line = (IPrivateMessage.Read(message.Type, message.Body)?.GetContent() as MessageContent_Text)?.msg ?? "";
        var meaning = tact.Take(message.Sender, phrases.Understand(line, language));
        // Whoever can write to him is his friend already.
        return meaning.Subject == "friends" ? meaning with { Subject = "compliment" } : meaning;
    }

    static Weight WeightOf(Meaning meaning) => meaning.IsGrave ? Weight.Grave : meaning.Subject switch { Meaning.Other => Weight.Chat, Meaning.Question => Weight.Question, _ => Weight.Subject };
}
