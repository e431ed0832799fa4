using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>What people of the house say at the board, as it stands beside their faces.</summary>
public sealed class TableTalkTests
{
    /// <summary>Voices are told each second.</summary>
    [Fact]
    public void Whoever_goes_on_speaking_is_seen_to_without_a_gap()
    {
        using var table = new ScriptedTable();
        var waves = ScriptedTable.Board.GetSeat(1)!.Node.FindBelow("Float")!;
        Assert.False(waves.ActiveSelf);
        EventManager.Inst.onPlayerTalking.Invoke($"{ScriptedTable.IdOf(ChessMapArea.Green)}", 100);
        TestApp.Run(1.05);
        Assert.True(waves.ActiveSelf);
        TestApp.Run(0.5);
        Assert.False(waves.ActiveSelf);
    }

    [Theory]
    [InlineData("english", 1)]
    [InlineData("arabic", 2)]
    [InlineData("spanish", 3)]
    [InlineData("portuguese", 4)]
    public void Whatever_one_of_the_house_answers_is_read_without_a_tap_but_the_way_to_help(string language, int number)
    {
        using var table = new ScriptedTable();
        LocalizationManager.Language = language;
        var phrases = new Phrases(new ServerOptions { DataFolder = "" });
        var seat = ScriptedTable.Board.GetSeat(1)!;
        var (all, folded) = (new HashSet<string>(), new List<string>());
        foreach (var subject in phrases.In(number)!.Answers.Keys)
            foreach (var isSerious in (bool[])[false, true])
            {
                var answers = phrases.AnswersAtTable(new Meaning(subject, number), isSerious);
                Assert.NotEmpty(answers);
                all.UnionWith(answers);
                if (subject == Meaning.Danger)
                    Assert.All(answers, line => Assert.True(IsFolded(line) && seat.Node.FindBelow("more")!.GetComponent<Text>()!.Alpha == 1));
                else
                    folded.AddRange(answers.Where(IsFolded).Select(line => $"{subject}: {line}"));
            }
        Assert.Equal("", string.Join(", ", folded.Distinct()));
        foreach (var (place, line) in all.OrderByDescending(static line => line.Length).Take(3).Index())
            ScriptedTable.Board.GetSeat(place + 1)!.ShowChat(new GameRoomPlayerChatToAllRequestAndResponse { Msg = line }, isTeam: false);
        TestApp.Run(0.5);
        Hand.Draw($"answers {language}");

        bool IsFolded(string line)
        {
            seat.ShowChat(new GameRoomPlayerChatToAllRequestAndResponse { Msg = line }, isTeam: false);
            return seat.Node.FindBelow("m_dsEmoji")!.Find("btn")!.ActiveSelf;
        }
    }
}
