using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>With VIP 3 a name can shine.</summary>
public sealed class NameColourTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static NameEffectEnum Colours => (NameEffectEnum)(PlayerData.Inst.m_playershowInfo?.useSkinProto?.colorfulNickname ?? 0);

    static void Switch()
    {
        Hand.Tap(UIDataMgr.UIBasicInfo, "btn_vipName");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
    }

    [Fact]
    public void A_name_shines_when_its_owner_wants_it_and_as_long_as_he_is_a_vip()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(5)))));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        TestApp.Until(static () => PlayerData.Inst.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBasicInfo);
        Switch();
        TestApp.Until(static () => Colours == NameEffectEnum.Vip3);
        Hand.See(UIDataMgr.UIBasicInfo, "btn_vipName");
        Assert.Equal((int)NameEffectEnum.Vip3, client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(me, GoodsKind.NameColours)));
        Switch();
        TestApp.Until(static () => Colours == NameEffectEnum.None);

        Switch();
        TestApp.Until(static () => Colours == NameEffectEnum.Vip3);
        client.Server.Advance(TimeSpan.FromDays(6));
        TestApp.Until(static () => Colours == NameEffectEnum.None);
        client.AssertNothingFailed();
    }
}
