using System.Text.Json.Nodes;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests.Skins;

public class SkinRulesTests
{
    const int Skin = 10001;

    readonly SkinInfoModel config = new() { id = Skin, count = 10, diamondPrice = 20, diamondShowPrice = 25 };

    public SkinRulesTests()
    {
        App.Restart();
        ThemeManager.Inst.SkinConfigs.UpdateList([config]);
    }

    [Fact]
    public void WithoutConfigurationNothingCanBeDone()
    {
        var skin = new SkinItem { skinId = 5 };
        Assert.True(skin.IsFromActivity(out var isTimeout, out var hasUrl));
        Assert.Equal((false, false, false, 0, SpineTag.NULL), (isTimeout, hasUrl, skin.CanSynthesis, skin.Price, skin.Tag));
    }

    [Theory]
    [InlineData(12, true, 0, true, false, false)]
    [InlineData(12, true, 9, false, true, false)]
    [InlineData(4, true, 9, false, false, true)]
    [InlineData(4, false, 9, false, false, false)]
    public void LimitedSkinIsRenewedFromFragments(int fragments, bool unlocked, int expires, bool old, bool can, bool cannot)
    {
        config.isLimitedTime = true;
        var skin = new SkinItem { skinId = Skin, currentFragmentCount = fragments, isUnlock = unlocked, expireTime = expires };
        Assert.Equal((old, can, cannot), (skin.IsOldUnlockLimit, skin.CanSynthesis, skin.SynthesisUnable));
    }

    [Fact]
    public void FirstPurchaseIsCheaper()
    {
        config.firstPayDisccount = true;
        var privilege = new GameHallV2.PrivilegeInfo { privilegeId = (int)UserPrivilegeType.FirstSkinPayDisscount, Num = 0.8 };
        PrivilegeLogic.Inst.OnPrivilegeInfoRes(new GameHallV2.PrivilegeInfoResponse { privilegeInfoes = { privilege } });
        var skin = new SkinItem { skinId = Skin, currentFragmentCount = 4 };
        Assert.Equal((120, 150, 96), (skin.Price, skin.OrignalPrice, skin.RealPrice));
        Assert.Equal(0.64f, skin.FakeDisscount, 0.0001f);
        privilege.isUse = true;
        Assert.Equal(120, skin.RealPrice);
    }

    [Fact]
    public void ListBeginsWithWhatCanBeWorn()
    {
        ThemeManager.Inst.SkinConfigs.UpdateList(
            [new() { id = 3, count = 10, sort = 1 }, new() { id = 7, count = 10, sort = 1 }, new() { id = 8, count = 10, sort = 0 }]);
        var skins = new List<SkinItem>
        {
            new() { skinId = 7 }, new() { skinId = 3 }, new() { skinId = 8 },
            new() { skinId = 7, isUnlock = true }, new() { skinId = 3, currentFragmentCount = 10 }, new() { skinId = 99 }
        };
        skins.Sort((left, right) => left.CompareTo(right));
        Assert.Equal([3, 7, 99, 8, 3, 7], skins.Select(skin => skin.skinId));
    }

    [Theory]
    [InlineData(0, false, PelmarStore.VipType.Vip1, 25)]
    [InlineData(2, false, PelmarStore.VipType.Vip2, 22)]
    [InlineData(2, true, PelmarStore.VipType.Vip2, 70)]
    [InlineData(2, false, PelmarStore.VipType.Vip1, 294)]
    [InlineData(2, false, PelmarStore.VipType.Vip3, 37)]
    [InlineData(1, false, PelmarStore.VipType.Other, 38)]
    [InlineData(3, false, PelmarStore.VipType.Other, 294)]
    [InlineData(5, false, PelmarStore.VipType.Vip1, 0)]
    public void The_page_of_a_VIP_level_offers_what_suits_the_running_one(int vipId, bool isReceived, PelmarStore.VipType page, int expected)
    {
        var vip = new AccountVIPInfo();
        vip.ParseData(new JsonObject { ["vipId"] = vipId, ["isReceived"] = isReceived, ["expireTimeSpan"] = TimeHelper.ServerSeconds + 60 });
        Assert.Equal((VIPState)expected, vip.GetVIPState(page));
        vip.expireTimeSpan.Value = TimeHelper.ServerSeconds;
        Assert.Equal((VIPState)25, vip.GetVIPState(page));
    }
}
