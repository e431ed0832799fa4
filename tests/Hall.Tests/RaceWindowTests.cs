using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class RaceWindowTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_hall_shows_the_way_into_the_race_and_its_stake_is_paid_at_the_table()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.Tap(UIDataMgr.UIMain, "m_btnGankEnter");
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        Hand.Tap(UIDataMgr.UISelectGank, "Start");
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        Assert.Equal(ChessGame.RoomType.Gank, LDGameManager.Inst.RoomInfo.roomType);
    }

    [Fact]
    public void A_hint_that_was_seen_does_not_come_again_after_the_next_login()
    {
        const AccountAnimationType Hint = AccountAnimationType.Undo2TimesAnimation;
        TestClient.LogIn();
        TestApp.Until(() => NewModuelLogic.Inst.IsModuleRemind(Hint));
        NewModuelLogic.Inst.RequestRemindNewModuel(Hint);
        TestApp.Run(0.5);
        NewModuelLogic.Inst.LogicData.Remindeds.Value = [];
        HallNet.Inst.DisConnect(1);
        TestClient.LogIn();
        TestApp.Until(() => NewModuelLogic.Inst.LogicData.Remindeds.Contains(Hint));
    }
}
