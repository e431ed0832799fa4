using ChatRoom;

namespace Vorna.Tests;

/// <summary>The list of games in a room that somebody else runs.</summary>
public sealed class GamesListTests() : EveningInRoom(areSeated: false, static rooms => rooms.All.First())
{
    static bool IsLocked(string game) => Hand.Shows(UIDataMgr.UICRJoyCenter, $"{game}/lock");

    [Fact]
    public void A_visitor_sees_what_only_the_owner_begins_until_it_is_on()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.See(UIDataMgr.UICRJoyCenter, "btn_vote/lock");
        Hand.Draw("games");
        Assert.True(IsLocked("btnTruthOrDare") && !IsLocked("btnRoll"));
        TruthOrDareLogic.Inst.LogicData.gameModel.Value = new();
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRJoyCenter);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
        UIHelper.ShowInRoom(UIDataMgr.UICRJoyCenter);
        Hand.See(UIDataMgr.UICRJoyCenter, "btn_vote/lock");
        Assert.False(IsLocked("btnTruthOrDare"));
    }
}
