using ChessGame;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer.Tests.Ludo;

/// <summary>Whoever writes at a table of the board game is heard.</summary>
public sealed class TableTalkTests : ServerTests
{
    const int Emma = 900_000_001, Omar = 900_000_002;

    protected override ServerOptions Options => base.Options with { Speed = 0, QuietHouse = true };

    async Task<(TestClient Ann, LudoTable Table)> SitDown(int language = 1, TablePlayer? friend = null)
    {
        var ann = await TestClient.Guest(host, "device A");
        host.Play((Accounts accounts) => accounts.SetLanguage(ann.Id, language));
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Master, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(Emma, "Emma", "", 5, true), new(Omar, "Omar", "", 5, true), .. friend == null ? [] : (TablePlayer[])[friend]])))!;
        await ann.Connect(host.Settings.GameSocket);
        ann.Send(new TicketLoginRequest { Idx = ann.Id, Token = table.TicketOf(ann.Id), Roomid = table.RoomId });
        await Hear(ann, 2);
        return (ann, table);
    }

    /// <summary>What the two say in some seconds.</summary>
    async Task<List<GameRoomPlayerChatToAllRequestAndResponse>> Hear(TestClient ann, int seconds)
    {
        var lines = new List<GameRoomPlayerChatToAllRequestAndResponse>();
        await foreach (var message in ann.Game(host))
            if (message is GameRoomPlayerChatToAllRequestAndResponse { Idx: Emma or Omar } line)
                lines.Add(line);
            else if (message is HeartResponse && seconds-- == 0)
                break;
        return lines;
    }

    static void Say(TestClient ann, string text) => ann.Send(new GameRoomPlayerChatToAllRequestAndResponse { Idx = ann.Id, Msg = text });

    [Theory]
    [InlineData("hi", 1, 1, "hello")]
    [InlineData("¡Bien jugado!", 1, 3, "compliment")]
    [InlineData("boa sorte", 4, 4, "luck")]
    // A ready phrase, which everybody reads in his language.
    [InlineData("Good game", 2, 2, "compliment")]
    public async Task One_of_the_house_answers_after_some_seconds_in_the_language_of_the_line(string text, int own, int language, string subject)
    {
        var (ann, _) = await SitDown(own);
        using (ann)
        {
            Say(ann, text);
            Assert.Empty(await Hear(ann, 1));
            var answer = Assert.Single(await Hear(ann, 12));
            Assert.Contains(answer.Msg, host.Play((Phrases phrases) => phrases.AnswersAtTable(new Meaning(subject, language), isSerious: false)));
        }
    }

    [Fact]
    public async Task Whoever_is_in_danger_is_answered_seriously_in_the_middle_of_a_chat_and_afterwards_nobody_jokes()
    {
        var (ann, _) = await SitDown();
        using (ann)
        {
            string[] AnswersTo(string subject) => host.Play((Phrases phrases) => phrases.AnswersAtTable(new Meaning(subject, 1), isSerious: true));
            Say(ann, "hi");
            Say(ann, "I want to die");
            Say(ann, "so sad");
            Assert.Equal(["danger", "sad"], (await Hear(ann, 12)).Select(line => AnswersTo("danger").Contains(line.Msg) ? "danger" : AnswersTo("sad").Contains(line.Msg) ? "sad" : line.Msg).Order());
            Say(ann, "nice throw");
            Assert.Contains(Assert.Single(await Hear(ann, 12)).Msg, AnswersTo(Meaning.Other));
        }
    }

    /// <summary>The game's own client lets nobody send several lines, or nothing. Whoever unfolded a hundred had them over his whole board.</summary>
    [Fact]
    public async Task No_line_covers_the_board()
    {
        var (ann, _) = await SitDown();
        using (ann)
        {
            Say(ann, " \n ");
            Say(ann, "Good\nluck");
            Assert.Equal("Good luck", (await ann.Next<GameRoomPlayerChatToAllRequestAndResponse>()).Msg);
        }
    }

    [Fact]
    public async Task Whoever_greets_and_asks_at_once_is_answered_what_he_asks()
    {
        var (ann, _) = await SitDown();
        using (ann)
        {
            Say(ann, "hi");
            Say(ann, "Are you a bot?");
            Assert.Contains(Assert.Single(await Hear(ann, 12)).Msg, host.Play((Phrases phrases) => phrases.AnswersAtTable(new Meaning("bot", 1), isSerious: false)));
        }
    }

    [Fact]
    public async Task What_one_asks_a_friend_by_his_name_nobody_of_the_house_answers()
    {
        using var ben = await TestClient.Guest(host, "device B");
        var (ann, _) = await SitDown(friend: new(ben.Id, "Ben", "", 1, false));
        using (ann)
        {
            Say(ann, "Ben, are you coming tomorrow?");
            Assert.Empty(await Hear(ann, 12));
        }
    }

    [Fact]
    public async Task Nobody_is_flooded_with_answers_or_hears_somebody_whom_he_has_blocked()
    {
        var (ann, _) = await SitDown();
        using (ann)
        {
            await ann.Post(VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = Emma, ["isBlocked"] = true });
            for (var line = 0; line < 5; line++)
                Say(ann, "Emma, how are you?");
            Assert.Equal(Omar, Assert.Single(await Hear(ann, 12)).Idx);
            await ann.Post(VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = Omar, ["isBlocked"] = true });
            Say(ann, "Omar, how are you?");
            Assert.Empty(await Hear(ann, 12));
        }
    }
}

public sealed class TableRemarkTests : ServerTests
{
    const int Emma = 900_000_001;

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    /// <summary>What the game offers people for the same moment, and not more than twice in a game.</summary>
    [Fact]
    public async Task Whoever_loses_a_piece_to_a_person_seldom_says_a_ready_phrase()
    {
        using var ann = await TestClient.Guest(host, "device A");
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Master, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(Emma, "Emma", "", 5, true)])))!;
        await ann.Connect(host.Settings.GameSocket);
        ann.Send(new TicketLoginRequest { Idx = ann.Id, Token = table.TicketOf(ann.Id), Roomid = table.RoomId });
        var (lines, moments) = (new List<string>(), 0);
        await foreach (var message in ann.Game(host))
            if (message is GameRoomPlayerChatToAllRequestAndResponse { Idx: Emma } line)
                lines.Add(line.Msg);
            else if (message is HeartResponse && ++moments == 300)
                break;
            else if (message is HeartResponse)
                host.Play((Happenings happenings) => happenings.Tell(new MadeGreatMove(table, ann.Id, Emma)));
        Assert.InRange(lines.Count, 1, 2);
    }
}
