using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The great screens, to which a player comes and from which he goes back to the hall, again and again.</summary>
public sealed class ScreenTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static readonly Dictionary<string, (Action Come, Action Go)> screens = new()
    {
        ["a table"] = (SitDown, LeaveTable),
        ["a room"] = (EnterRoom, static () => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other)),
        ["the shop"] = (static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null), static () => Keys.Press("Escape")),
        ["bingo"] = (BeginBingo, LeaveBingo),
        ["the journey"] = (SetOut, static () => Hand.Tap(UIDataMgr.UITravel, "btn_close")),
        ["the other pages of the hall"] = (TurnPages, static () => JumpTool.JumpToMain(MainType.BATTLE)),
    };

    public static TheoryData<string> Screens => [.. screens.Keys];

    [Theory]
    [MemberData(nameof(Screens))]
    public void Nobody_goes_on_listening_in_a_screen_that_was_left(string screen)
    {
        TestClient.LogIn();
        TestApp.Run(2);
        var staying = Listening.After(screen, () =>
        {
            screens[screen].Come();
            TestApp.Run(1);
            screens[screen].Go();
            TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && !UIManager.Inst.ExistUIs(UIDataMgr.UILudo, UIDataMgr.UIBingo, UIDataMgr.UITravel, UIDataMgr.UIChatRoom, UIDataMgr.UIStoreNew));
            TestApp.Run(1);
        }).ToArray();
        Assert.True(staying.Length == 0, string.Join("\n", staying));
        client.AssertNothingFailed();
    }

    static void SitDown()
    {
        Person.SitDown(2, ChessGame.RoomType.Quick);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing && UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo), TestApp.GameSpeed);
        EventManager.RemoveEventObserver(typeof(Person));
    }

    static void LeaveTable()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILDRoomInfo);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Hand.Tap(UIDataMgr.UIMsgBoxStyle2, "btn_ok");
        // Whoever leaves again and again waits before he gets his next table.
        TestApp.Server!.Advance(TimeSpan.FromMinutes(5));
    }

    static void EnterRoom()
    {
        UIHelper.EnterChatRoom(100_001);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    static void BeginBingo()
    {
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        Hand.Tap(UIDataMgr.UIBingoMatching, "_startBtn");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
    }

    static void LeaveBingo()
    {
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.Tap(UIDataMgr.UIDominoEndLoss, "btn_home");
    }

    static void SetOut()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        TestApp.Run(1);
        for (var left = 10; left > 0 && UIManager.Inst.HasOpenedPopup; left--)
        {
            Keys.Press("Escape");
            TestApp.Run(1);
        }
    }

    static void TurnPages()
    {
        foreach (var page in (MainType[])[MainType.EVENTS, MainType.CHAT, MainType.SOCIAL])
        {
            JumpTool.JumpToMain(page);
            TestApp.Run(1);
        }
    }
}
