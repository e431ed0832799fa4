using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

public sealed class MutedAtCardsTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_was_muted_at_the_cards_writes_again_after_some_minutes()
    {
        TestClient.LogIn();
        var cards = GamblingLogic.Inst;
        cards.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
        for (var line = 0; line < 20; line++)
            cards.SendGameChatMsg($"line {line}", true);
        TestApp.Until(() => cards.isBan);
        client.Server.Advance(TimeSpan.FromMinutes(6));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
        Assert.Equal(0, client.Server.Play((Mutes mutes) => mutes.EndFor(PlayerData.Inst.id)));
        Assert.False(cards.isBan);
    }
}
