namespace Vorna.Tests;

/// <summary>The chests lead back to where the next one is won.</summary>
public sealed class AnotherGameTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(GameID.LUDO, 0, nameof(UIDataMgr.UISelectLudoPublic))]
    [InlineData(GameID.LUDO, LDRoomInfo.TeamMode, nameof(UIDataMgr.UISelectLudoPublic))]
    [InlineData(GameID.LUDO, LDRoomInfo.VipMode, nameof(UIDataMgr.UIVipCreatRoom))]
    [InlineData(GameID.BINGO, 0, nameof(UIDataMgr.UIBingoMatching))]
    public void He_goes_on_with_the_kind_of_game_that_he_played_last(GameID game, int mode, string window)
    {
        TestClient.LogIn();
        LDGameManager.Inst.lastGameId = game;
        LDGameManager.Inst.RoomInfo.SetGameMode(mode);
        (LDGameManager.Inst.RoomInfo.bet, LDGameManager.Inst.RoomInfo.playerNum) = (500, 2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.Tap(UIDataMgr.UISkinBoxNew, "empty/go");
        TestApp.Until(() => UIManager.Inst.ExistUIInScene(window) && !UIManager.Inst.ExistUI(UIDataMgr.UISkinBoxNew));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_not_played_since_he_came_chooses_a_game_from_the_chests()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.Tap(UIDataMgr.UISkinBoxNew, "empty/go");
        Hand.See(UIDataMgr.UISelectLudoPublic, "node_button/Start");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISkinBoxNew));
    }
}
