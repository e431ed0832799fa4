using System.Runtime.CompilerServices;
using ChessGame;
using Game;
using Game.Proto;
using GameHall;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

public sealed class RankingTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_wins_most_in_a_week_is_first_and_everybody_begins_anew_in_the_next()
    {
        TestClient.LogIn();
        Win(RoomType.Quick, 3_000_000);
        Assert.Equal((PlayerData.Inst.id, 3_000_000), FirstOf(GameProto.GET_UI_DATA_GLOBAL));
        Assert.NotEqual(PlayerData.Inst.id, FirstOf(GameProto.GET_UI_DATA_ZUZIRAZE).Player);

        Win(RoomType.Prop, 2_000_000);
        Assert.Equal((PlayerData.Inst.id, 5_000_000), FirstOf(GameProto.GET_UI_DATA_GLOBAL));
        Assert.Equal((PlayerData.Inst.id, 2_000_000), FirstOf(GameProto.GET_UI_DATA_ZUZIRAZE));

        client.Server.Advance(TimeSpan.FromDays(7));
        var next = Ask(GameProto.GET_UI_DATA_GLOBAL);
        Assert.DoesNotContain((List<RankItem>)next[3]!, item => item.Player.Idx == PlayerData.Inst.id);
        Assert.Equal(PlayerData.Inst.id, ((List<GameHall.PlayerShowInfo>)next[2]!)[0].Idx);
    }

    void Win(RoomType type, int prize) => client.Server.Play((Happenings happenings) =>
    {
        happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(type, TableMode.Public, 100, []), 1, true, prize));
        return 0;
    });

    static (int Player, long Coins) FirstOf(GameProto.Entry entry)
    {
        var first = ((List<RankItem>)Ask(entry)[3]!)[0];
        Assert.Equal(1, first.Rank);
        return (first.Player.Idx, first.winMoneyNew);
    }

    static ITuple Ask(GameProto.Entry entry)
    {
        ITuple? answer = null;
        GameProtoUtilsMgr.Inst.RequestData(entry, null, (_, value) => answer = (ITuple)value!, check: false);
        TestApp.Until(() => answer != null);
        return answer!;
    }
}
