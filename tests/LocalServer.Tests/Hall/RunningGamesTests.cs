using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class RunningGamesTests : TwoPlayersTests
{
    bool IsServerNeeded => host.Play((RunningGames games) => games.IsAnybodyPlaying);

    [Fact]
    public void A_server_is_needed_as_long_as_somebody_who_is_there_plays()
    {
        Assert.False(IsServerNeeded);
        host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(ben.Id, "Ben", "", 1, false)])));
        Assert.True(IsServerNeeded);
        ann.Dispose();
        Assert.True(IsServerNeeded);
        ben.Dispose();
        Assert.True(SpinWait.SpinUntil(() => !IsServerNeeded, TimeSpan.FromMinutes(1)));
        Assert.True(host.Play((RunningGames games) => games.IsPlaying(ben.Id)));
    }
}
