using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Whoever has an entrance makes it when the game begins, and sits down.</summary>
public sealed class EntranceTests : IDisposable
{
    const int Entrance = 17_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_player_makes_his_entrance_and_then_has_his_seat()
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, new Amount(GoodsKind.Entrances, Entrance)));
        SkinLogic.Inst.RequestUseSkin(SkinType.EntryAnimation, Entrance);
        TestApp.Until(static () => SkinLogic.Inst.GetWearedSkinId(SkinType.EntryAnimation) == Entrance);
        AssetBundleManager.Inst.PreLoadAssetBundle(Entrance);
        TestApp.Until(static () => AssetBundleManager.Inst.IsAtHand(Entrance));

        Person.SitDown(2, ChessGame.RoomType.Normal);
        TestApp.Until(static () => Scene.FindComponent<PlayerEnterVfx>() is { Node.ActiveInHierarchy: true });
        var head = ScriptedTable.Board.GetSeat(LDConfig.MyselfSitId)!.Node;
        Assert.False(head.ActiveSelf);
        Assert.False(DiceManager.Inst!.GetDice(LDConfig.MyselfSitId)!.IsShown);
        Assert.False(CanUndo());
        TestApp.Until(() => head.ActiveInHierarchy);
        Assert.True(DiceManager.Inst!.GetDice(LDConfig.MyselfSitId)!.IsShown);
        Assert.True(CanUndo());
        client.AssertNothingFailed();

        static bool CanUndo() => WindowMotion.IsShown(Scene.FindComponent<UndoMode>()!.Node.FindBelow("nodeUndo")!);
    }

    [Theory]
    [InlineData("Blueprints/UI/Game/Ludo/Game/LudoBoard")]
    [InlineData("Blueprints/UI/Room/Watch/WatchedBoard")]
    public void An_entrance_is_made_where_the_head_will_be(string path)
    {
        var board = Templates.Create(path, Scene.Current.Root)!;
        for (var seat = 0; seat < 4; seat++)
            Assert.Equal(board.FindBelow($"head_{seat}")!.WorldCorners(), board.FindBelow($"enter_{seat}")!.WorldCorners());
    }
}
