using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using State = Xclient.BingoGameModel.State;

namespace Vorna.Tests;

/// <summary>Ben runs the room, and the player is a guest there.</summary>
public sealed class BingoOfMembersTests() : EveningInRoom(areSeated: false, static rooms => rooms.Open(1, "Ben's", "", 1))
{
    static RoomBingoData Data => RoomBingoLogic.Inst.LogicData;

    static int Marks => Data.gameModel!.Cards.Sum(static card => card.AllCells.Count(static cell => cell.Marked));

    string OpenForMembers()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Admin);
        var rules = new BingoGameConfig { maxUser = 5, gameUser = 1, cardMode = 1, cardNumber = 1, bingoMode = 3 };
        return Asks<BingoGameConfigSubmitRes>(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = rules }).bingoId;
    }

    [Fact]
    public void A_guest_becomes_a_member_to_play_and_finds_his_marks_again()
    {
        client.LinkPhone();
        var id = OpenForMembers();
        Hand.Tap(UIDataMgr.UIRoomBingoRemindSignUp, "btnConfirm");
        Hand.Tap(UIDataMgr.UICRJoinRoom, "m_join");
        TestApp.Until(static () => RoomLogic.Inst.LogicData.userModel.Value is { memberLevel: >= 1 });
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up");
        TestApp.Until(static () => Data.gameModel is { isEnrolled: true });
        Asks<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = id });
        Asks<BingoGameStartRes>(Pck.ROOMBINGOStart, new BingoGameStartReq { bingoId = id });

        // The question about empty cells is over with the time for them.
        TestApp.Until(static () => Data.state.Value == State.Filling);
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => Data.state.Value == State.Running, TestApp.GameSpeed);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));

        TestApp.Until(static () => Marks > 2, TestApp.GameSpeed, static () =>
        {
            var window = UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node;
            foreach (var cell in window.GetComponentsInChildren<BingoGridWidget>().Where(cell => !cell.Info.Click && window.GetComponentInChildren<BallStrip>()!.Called.Contains(cell.Info.Num)).ToArray())
                BingoPlayer.Tap(cell.Node);
        });
        var marks = Marks;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        TestApp.Run(1);
        UIHelper.ShowInRoom(UIDataMgr.UIRoomBingo);
        Hand.See(UIDataMgr.UIRoomBingo, "btnBingo");
        Assert.Equal((marks, marks), (Marks, UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node.GetComponentsInChildren<BingoGridWidget>().Count(static cell => cell.Info.Click)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_may_not_write_here_does_not_read_that_everybody_knows_his_wish_and_can_ask_later()
    {
        UIHelper.ShowInRoom(UIDataMgr.UIRoomBingo);
        foreach (var isSilenced in (bool[])[true, false])
        {
            client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.IsSilenced = isSilenced);
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_urge");
            TestClient.Settle();
            Assert.Equal(isSilenced, Hand.Shows(UIDataMgr.UIRoomBingo, "btn_urge"));
        }
    }
}
