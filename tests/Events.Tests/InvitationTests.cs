using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Somebody gives his code to a friend, and both get their prizes.</summary>
public sealed class InvitationTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static string CodeOfMe()
    {
        RightCollectEntranceLogic.Inst.RequestInvite();
        TestApp.Until(static () => RightCollectEntranceLogic.Inst.LogicData.InviteData != null && PlayerData.Inst.m_inviteCodeID?.Length == 8);
        return PlayerData.Inst.m_inviteCodeID!;
    }

    void Become(string profile)
    {
        TestClient.Close();
        client.Open(profile);
        TestClient.LogIn();
    }

    static void OpenInvitation()
    {
        CodeOfMe();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvitation, RightCollectEntranceLogic.Inst.LogicData.InviteData!);
    }

    [Fact]
    public void Both_get_their_prizes_when_the_friend_has_played()
    {
        TestClient.LogIn();
        var (ana, code) = (PlayerData.Inst.id, CodeOfMe());
        client.PlayGame();
        OpenInvitation();
        Hand.See(UIDataMgr.UIInvitation, "invitePage/code/copy");

        Become("ben");
        Assert.NotEqual(ana, PlayerData.Inst.id);
        OpenInvitation();
        Hand.Tap(UIDataMgr.UIInvitation, "invitedTab");
        Hand.Type(UIDataMgr.UIInvitation, "code/entry/inputField", $" {code[..4].ToLowerInvariant()} {code[4..]}");
        Hand.Tap(UIDataMgr.UIInvitation, "code/entry/check");
        Hand.See(UIDataMgr.UIInvitation, "code/ok");
        client.PlayGame(hasWon: true);
        CodeOfMe();
        var coins = client.CoinsOf(PlayerData.Inst.id);
        TestApp.Until(static () => RightCollectEntranceLogic.Inst.LogicData.InviteData!.giftPackModels!.Exists(static pack => pack is { type: 1, status: 1 }));
        Hand.Tap(UIDataMgr.UIInvitation, "invitedReward/m_btn");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(coins + 5000, client.CoinsOf(PlayerData.Inst.id));

        Become("first");
        Assert.Equal(ana, PlayerData.Inst.id);
        OpenInvitation();
        coins = client.CoinsOf(ana);
        Hand.Tap(UIDataMgr.UIInvitation, "single/collect");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(coins + 2000, client.CoinsOf(ana));
        client.AssertNothingFailed();
    }
}
