using GameHall;
using TravelFunGame;
using Xclient;

namespace Vorna.Tests.Protocol;

/// <summary>Rules that messages apply to themselves.</summary>
public sealed class MessageRulesTests : IDisposable
{
    const int Me = 7;

    long seconds = 1000;

    public MessageRulesTests()
    {
        MessageHost.OwnId = () => Me;
        MessageHost.OwnVipLevel = () => VIPLevel.VIP2;
        MessageHost.ServerMilliseconds = () => seconds * 1000;
    }

    public void Dispose()
    {
        MessageHost.OwnId = () => 0;
        MessageHost.OwnVipLevel = () => VIPLevel.None;
        MessageHost.ServerMilliseconds = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds;
    }

    [Theory]
    [InlineData(Me, 3, VIPLevel.VIP2, true)]
    [InlineData(8, 3, VIPLevel.VIP3, true)]
    [InlineData(8, -3, VIPLevel.None, false)]
    public void VipLevelShown(int idx, int received, VIPLevel shown, bool isVip)
    {
        var player = new PlayerShowInfo { Idx = idx, vipLevel2 = received };
        Assert.Equal((shown, isVip, received), (player.GetVipLevel(), player.IsVipLevel(), player.GetVipLevelInt()));
    }

    [Theory]
    [InlineData(-1, 0, false, false)]
    [InlineData(0, 0, false, true)]
    [InlineData(5, 1, false, true)]
    [InlineData(5, 0, true, false)]
    public void WhereAPlayerCanBeJoined(int place, int roomType, bool watched, bool invited)
    {
        var player = new PlayerShowInfo { placeId = place, placeRoomType = roomType };
        Assert.Equal((watched, invited), (player.IsSpectate(), player.IsInvite()));
    }

    [Fact]
    public void CopyTakesOverEverything()
    {
        var newer = new PlayerShowInfo { Idx = 8, nikeName = "Ann", segData = new SegData { segId = 4 }, winRates = { new GameWinRate { winNum = 3 } } };
        var shown = new PlayerShowInfo { Idx = 8, Sex = 2, winRates = { new GameWinRate(), new GameWinRate() } };
        shown.Copy(newer);
        shown.Copy(shown);
        Assert.Equal(("Ann", 4, 0, 3), (shown.nikeName, shown.GetSegId(), shown.Sex, Assert.Single(shown.winRates).winNum));
        Assert.True(shown.ShouldSerializeSex());
    }

    [Theory]
    [InlineData(null, "", 1, 10, false)]
    [InlineData("null", null, 1, 10, false)]
    [InlineData("{broken", null, 1, 10, false)]
    [InlineData("""{"ImageUrl":"a.png","AstcImageUrl":"a.astc","ImageFrames":"12","ImageFrameRate":20,"IsShow":true}""", "a.png", 12, 20, true)]
    public void AnimatedHead(string? text, string? atlas, int frames, int rate, bool shown)
    {
        var head = new UserSkinInfo { dynamicHeaderUrl = text }.GifAtlasInfo;
        Assert.Equal((atlas, frames, rate, shown), (head.AtlasUrl, head.FrameCount, head.FrameRate, head.IsShow));
    }

    [Theory]
    [InlineData(1000, 1100, TurntableState.Signup, 1000)]
    [InlineData(900, 1000, TurntableState.Start, 1000)]
    [InlineData(900, 999, TurntableState.NotExists, 0)]
    public void TurntableFollowsTheClock(long signUpEnd, long end, TurntableState state, long endsAt) =>
        Assert.Equal((state, endsAt), TurntableModel.CheckTurntableState(new TurntableModel { signUpEndAt = signUpEnd, endAt = end }));

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 6)]
    [InlineData(5, 10)]
    [InlineData(6, 6)]
    public void WheelIsFilledWithItsPlayers(int players, int places)
    {
        var table = new TurntableModel();
        table.signUpUsers.AddRange(Enumerable.Range(0, players).Select(_ => new TurntableSignUpModel()));
        TurntableModel.ExpandUsers(table);
        Assert.Equal((players, places), (table.signUpNum, table.signUpUsers.Count));
    }

    [Theory]
    [InlineData("4", 0, 0, 0, Web.PropLabelType.Lucky, GiftTag.TagNormal)]
    [InlineData("x", 1, 1, 0, Web.PropLabelType.None, GiftTag.TagMember)]
    [InlineData("", 0, 1, 5, Web.PropLabelType.None, GiftTag.TagRoyal)]
    [InlineData("1", 0, 0, 5, Web.PropLabelType.Week, GiftTag.TagBox)]
    public void GiftLabelAndTag(string label, int club, int royal, int box, Web.PropLabelType type, GiftTag tag)
    {
        var gift = new Web.Prop { ActivityRegions = label, IsMg = club, IsNoble = royal, boxId = box };
        Assert.Equal((type, tag), (gift.GetPropLabelType(), gift.GetPropTag()));
    }

    [Fact]
    public void ListsSortByTheirOwnRule()
    {
        Assert.Equal([3, 2, 1], Sorted([new() { Sort = 1 }, new() { Sort = 3 }, new PropConfig { Sort = 2 }]).Select(gift => gift.Sort));
        Assert.Equal([3000, 2000, 1000], Sorted([new() { expiredAt = 1000 }, new() { expiredAt = 3000 }, new CrowdFundGiftBall { expiredAt = 2000 }]).Select(ball => ball.expiredAt));
        Assert.Equal([Me, 9, 3], Sorted([new() { Idx = 3 }, new() { Idx = 9 }, new GameHallV2.GameRankPlayerInfo { Idx = Me }]).Select(player => player.Idx));
    }

    [Fact]
    public void GameRankClosesEarlyForPlayersWithoutGroup()
    {
        var activity = new GameHallV2.GameRankConfigResponse
        {
            gameRankConfig = new GameHallV2.GameRankConfig { startTime = 1, endTime = 1_030_000 },
            sprintTime = 60_000,
        };
        var list = new GameHallV2.GameRankPlayerListResponse { teamId = 5 };
        MessageHost.GameRankPlayers = () => list;
        Assert.True(activity.CheckIsActive());
        list.teamId = 0;
        Assert.False(activity.CheckIsActive());
        MessageHost.GameRankPlayers = () => null;
        Assert.True(activity.CheckIsActive());
        seconds = 1030;
        Assert.False(activity.CheckIsActive());
    }

    [Fact]
    public void ActionScoreIsLimitedForEachAction()
    {
        var score = new ChessGame.GameRankData { gameRankNum = 90, gameRankMaxNum = 100 };
        score.integralTypes.Add(new Common.IntegralTypeEntity { integralType = 2, integralNum = 20 });
        Assert.Equal((110, true, 100, 110), (score.AddScore(2), score.IsTop, score.GetScore(), score.AddScore(3)));
    }

    [Theory]
    [InlineData(61_000, 50, 11)]
    [InlineData(61_000, 70, 0)]
    public void BingoPropCoolsDown(long until, long now, float left)
    {
        seconds = now;
        var prop = new BingoGame.PropData { propTime = until, cdTime = 20, clickNum = 5, clickNumAll = 4 };
        Assert.Equal((left, left / 20, 1), (prop.Cooldown, prop.CdProgress, prop.Progress));
    }

    [Theory]
    [InlineData(GiftPackType.RestrictedType, GiftStatus.NotPurchased, "", true, true)]
    [InlineData(GiftPackType.RestrictedType, GiftStatus.Refunded, "", false, false)]
    [InlineData(GiftPackType.LinkType, GiftStatus.NotPurchased, "bought, free, paid", true, true)]
    [InlineData(GiftPackType.LinkType, GiftStatus.NotPurchased, "bought, paid, free", true, false)]
    [InlineData(GiftPackType.LinkType, GiftStatus.NotPurchased, "bought", false, false)]
    public void TravelPackOnOffer(GiftPackType type, GiftStatus status, string steps, bool active, bool free)
    {
        var pack = new GiftInfo { giftPackType = type, Status = status, maxBuyCount = 1, endTime = seconds * 1000 };
        pack.giftInfoLinks.AddRange(steps.Split(", ", StringSplitOptions.RemoveEmptyEntries)
            .Select(step => new GiftInfoLink { Status = step == "bought" ? GiftStatus.Purchased : GiftStatus.NotPurchased, Free = step == "free" }));
        Assert.Equal((active, free), (pack.Active, pack.IsFree));
        seconds++;
        Assert.False(pack.Active);
    }

    [Fact]
    public void TravelPackTellsItsContentsAsJson()
    {
        var pack = new GiftInfo
        {
            rewardJson = """[{"showBox":true,"rewards":[{"type":2,"count":5}]}]""",
            imgConfigJson = """[{"languageId":2,"bottomImageUrl":"ar"},{"languageId":1,"bottomImageUrl":"en"}]""",
        };
        Assert.Equal(5, Assert.Single(Assert.Single(pack.Rewards!).rewards!).count);
        Assert.Equal(["ar", "en"], pack.MultiImageUrls!.Select(pictures => pictures.bottomImageUrl));
        Assert.Null(pack.PopConfig);
    }

    [Fact]
    public void CopiedRoomUserIsIndependent()
    {
        var user = new UserModel { giftScore = 5, Skin = new UserSkinInfo { Cover = 2 }, Medals = { new MedalInfo { medalLevel = 3 } } };
        var copy = user.DeepCopy();
        user.Medals.Clear();
        user.Skin.Cover = 9;
        Assert.Equal((5, 2, 3), (copy.giftScore, copy.Skin.Cover, Assert.Single(copy.Medals).medalLevel));
    }

    static List<T> Sorted<T>(List<T> list)
    {
        list.Sort();
        return list;
    }
}
