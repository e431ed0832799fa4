using System.Diagnostics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>The first minute of somebody who has just started the program: whatever he opens is read, drawn and compiled for the first time.</summary>
static class FirstScreens
{
    const long House = 100_001;

    /// <summary>How long he looks at each screen.</summary>
    const double Look = 3;

    static readonly TimeSpan length = TimeSpan.FromSeconds(1 / 60.0);

    [Measured("the first minute of the program")]
    static IEnumerable<Figure> Minute()
    {
        var said = WholeProgram.Lines("Benchmarks.dll", "first");
        return [Slowest("hall"), Slowest("room"), Slowest("return"), Slowest("journey")];

        Figure Slowest(string screen) => new($"slowest frame of the first {screen}", WholeProgram.Number($"first {screen}", said), 50);
    }

    /// <summary>Goes from the start screen into the hall, into a room, back and on the journey, in this process, and says how long the slowest frame of each took.</summary>
    public static int Visit()
    {
        TypeIndex.Prepare();
        using var stage = new Stage { IsInLife = true };
        var newcomer = stage.StartGame("hall");
        stage.Until(static () => UIManager.Inst.CurrentUI != null);
        Watch(stage, "hall", () => newcomer.IsThere);
        newcomer.Node.Destroy();
        UIManager.Inst.After(0, static () => UIHelper.EnterChatRoom(House));
        Watch(stage, "room", static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        UIManager.Inst.After(0, static () => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other));
        Watch(stage, "return", static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.After(0, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false));
        Watch(stage, "journey", static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        return 0;
    }

    /// <summary>Frames come as often as in the window, so that workers have the time that they have there.</summary>
    static void Watch(Stage stage, string screen, Func<bool> isThere)
    {
        var slowest = 0.0;
        for (var end = Clock.Time + Look; Clock.Time < end || !isThere();)
        {
            var begun = Stopwatch.GetTimestamp();
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
            if (length - Stopwatch.GetElapsedTime(begun) is { Ticks: > 0 } left)
                Thread.Sleep(left);
        }
        Console.WriteLine(FormattableString.Invariant($"first {screen} {slowest:0.0} ms"));
    }
}
