using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>A person at the table: taps the dice, the pieces and the steps that are offered.</summary>
public static class Person
{
    const int Stake = 100;

    public static void SitDown(int players, ChessGame.RoomType rules)
    {
        EventManager.AddEvent<MatchGameStartResponse>("MatchGameStart", typeof(Person), start => GameNet.Inst.StartConnect(start.Host, start.hostExtra));
        MatchLogic.Inst.SendMatchGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, Stake, players, (int)rules, 0, 1));
    }

    public static void TapWhatIsOffered()
    {
        if (DiceManager.Inst?.GetDice(0) is { } dice && dice.GetComponentInChildren<Button>() is { Interactable: true } button)
            Pointer.Tap(button.Node);
        else if (Scene.Find("option0") is { } option)
            Pointer.Tap(option);
        else if (PieceManager.Inst?.All.FirstOrDefault(piece => piece.Choice.IsTouchable) is { } piece)
            piece.Choice.OnPieceClick();
    }

    /// <summary>After his first game a hand leads him to his chest, which he doesn't follow.</summary>
    public static void LeaveGuide()
    {
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
    }
}
