using System.Numerics;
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

    /// <summary>It stands apart from all dice, also when the turn passes on, and can be read to its end.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_is_said_at_the_board_hides_no_dice(int seat)
    {
        using var table = new ScriptedTable();
        var (speaker, next) = (LDConfig.area4p[seat], LDConfig.area4p[(seat + 1) % 4]);
        var bubble = ScriptedTable.Board.GetSeat(seat)!.Node.FindBelow("m_dsEmoji")!;
        table.Turn(speaker, PlayerTurnStatus.ThrowStart);
        ScriptedTable.Board.GetSeat(seat)!.ShowChat(new GameRoomPlayerChatToAllRequestAndResponse { Msg = string.Join(' ', Enumerable.Repeat("Good luck!", 18)) }, isTeam: false);
        TestApp.Run(1);
        Assert.DoesNotContain(ShownDice(), IsHidden);
        table.Turn(next, PlayerTurnStatus.ThrowStart);
        TestApp.Run(1);
        Assert.DoesNotContain(ShownDice(), IsHidden);

        Pointer.Tap(bubble.Find("btn")!);
        var screen = Area(Scene.Current.Root);
        Assert.True(Area(bubble) is var shown && shown.Low.Y > screen.Low.Y && shown.High.Y < screen.High.Y);

        static IEnumerable<Node> ShownDice() => Enumerable.Range(0, 4).Select(static seat => DiceManager.Inst!.GetDice(seat)!).SelectMany(static dice => dice.Node.GetComponentsInChildren<SpineCtrl>()).Select(static die => die.Node);

        static (Vector2 Low, Vector2 High) Area(Node node) => (node.LocalToWorld(node.Rect.Min), node.LocalToWorld(node.Rect.Max));

        bool IsHidden(Node dice) => (Area(dice), Area(bubble)) is var (one, other) && one.Low.X < other.High.X && other.Low.X < one.High.X && one.Low.Y < other.High.Y && other.Low.Y < one.High.Y;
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
