using GameHall;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class RewardWindowTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Rewards_are_shown_and_collected_also_beside_an_unknown_kind()
    {
        TestClient.LogIn();
        var collected = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(
        [
            new RewardResultModel { rewardType = (int)LocalAssetType.Coin, rewardCount = 24_000 },
            new RewardResultModel { rewardType = (int)LocalAssetType.Diamond, rewardCount = 80 },
            new RewardResultModel { rewardType = 4321, rewardCount = 1, rewardValueQuality = 3 },
        ])
        { btnNameOK = "result_collect", ButtonOK = () => collected++ });

        TestApp.Run(1.5);
        var cards = UIManager.Inst.GetUI(UIDataMgr.UIGetObject)!.Node.FindBelow("itemsObject")!;
        Assert.Equal(["+24,000", "+80", "+1"], cards.Children.Select(static card => card.FindBelow("Text")!.GetComponent<Vorna.Engine.Text>()!.Content));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Assert.Equal(1, collected);
    }

    [Fact]
    public void A_frame_that_was_won_is_known_at_once()
    {
        const int frame = 100_002;
        TestClient.LogIn();
        TestApp.Until(static () => GameData.Inst.GetFrame(frame) != null);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "a prize", Reason.Event, new Amount(GoodsKind.Frames, frame)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData([new RewardResultModel { rewardType = (int)LocalAssetType.HeadFrame, rewardId = frame, rewardCount = 1 }]));
        TestApp.Until(static () => GameData.Inst.IsFrameOwned(frame));
    }

    [Fact]
    public void What_comes_while_something_else_waits_to_be_collected_is_seen_after_it()
    {
        TestClient.LogIn();
        var collected = new List<int>();
        foreach (var coins in (int[])[100, 200])
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetLeagueReward", new List<ReceiveReward> { new() { itemType = ItemType.Coin, Count = coins } }, Collected: () => collected.Add(coins)));
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Run(1);
        Assert.Equal(["+200"], Cards(UIDataMgr.UIGet));
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        Assert.Equal([100, 200], collected);
    }

    /// <summary>A game that begins or ends takes all boxes off the screen.</summary>
    [Fact]
    public void What_comes_after_a_prize_was_taken_off_the_screen_is_seen_at_once()
    {
        TestClient.LogIn();
        Show(100);
        UIManager.Inst.DestroyPopups();
        Show(200);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGet, "itemsObject"));
        Assert.Equal(["+200"], Cards(UIDataMgr.UIGet));

        static void Show(int coins) => UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetLeagueReward", new List<ReceiveReward> { new() { itemType = ItemType.Coin, Count = coins } }));
    }

    [Fact]
    public void A_late_picture_does_not_lie_over_the_frame_that_has_taken_its_card()
    {
        using var pictures = new PictureServer();
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData([new RewardResultModel { rewardType = (int)LocalAssetType.Coin, rewardCount = 5 }]));
        Hand.See(UIDataMgr.UIGetObject, "itemsObject");
        var card = Hand.Part(UIDataMgr.UIGetObject, "itemsObject")!.Children[0].GetComponent<GetObjectItemWidget>()!;
        card.Load(new() { assetType = LocalAssetType.URL, url = pictures.AddPicture("/gift.png", 40, 40), num = 1 });
        card.Load(new() { assetType = LocalAssetType.HeadFrame, id = 100_002, num = 1 });
        TestApp.Until(() => pictures.Asked.Count > 0);
        TestApp.Run(1);
        Assert.False(card.Node.FindBelow("Icon")!.ActiveSelf);
    }

    static string[] Cards(UIData window) =>
        [.. Hand.Part(window, "itemsObject")!.Children.Where(static card => card.ActiveSelf).Select(static card => card.FindBelow("Text")!.GetComponent<Vorna.Engine.Text>()!.Content)];

    [Fact]
    public void Each_feature_tells_in_its_own_numbers_what_the_player_has_got()
    {
        TestClient.LogIn();
        var frames = client.Server.Play((Gifts gifts) => gifts.Treasures([new() { Kind = GoodsKind.Frames, Id = 100_014, Days = 7 }, new() { Kind = GoodsKind.Frames, Id = 100_002 }]));
        (object Record, string[] Cards)[] records =
        [
            (new List<ReceiveReward> { new() { itemType = ItemType.Coin, Count = 2_000 } }, ["+2,000"]),
            (new List<SettleReward> { new() { Type = ItemType.Jewel, Num = 30 }, new() { Type = ItemType.ExpCapsule, Num = 48 } }, ["+30", "+2 days"]),
            (new List<GiftPackReward> { new(3, 0, 8, 5), new(4, 0, 0, 24) }, ["+5", "+1 day"]),
            (new List<RewardDetailData>
            {
                new() { Type = RewardDetailData.ItemType.Prop, Id = 100_001, Num = 7 * 86_400 },
                new() { Type = RewardDetailData.ItemType.VIP2, Num = 72 },
                new() { Type = RewardDetailData.ItemType.VipRoomTicket, Num = 24 },
            }, ["7 days", "+3 days", "+1 day"]),
            (new List<TreasureInfoModel> { new() { rewardType = 13, rewardId = 10_005, rewardCount = 12 } }, ["+12"]),
            (frames, ["7 days", "+1"]),
            (client.Server.Play((Gifts gifts) => new List<Common.CommonReward>
            {
                gifts.OnTheRoad(new Gift { Kind = GoodsKind.TravelEnergy, Count = 20 }),
                gifts.OnTheRoad(new Gift { Kind = GoodsKind.TravelShields, Count = 1 }),
            }), ["+20", "+1"]),
            (new List<SettleReward> { new() { Type = ItemType.Prop, Id = 100_014, Num = 7 * 86_400 }, new() { Type = ItemType.Prop, Id = 100_002, Num = 1 } }, ["7 days", "+1"]),
        ];
        foreach (var (record, cards) in records)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetLeagueReward", record));
            Hand.See(UIDataMgr.UIGet, "CloseButton");
            Assert.Equal(cards, Cards(UIDataMgr.UIGet).Select(static text => string.Join(" ", text.Split())));
            Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        }
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_gets_helpers_for_bingo_reads_which_they_are()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetBingoProps", new List<GiftPackReward> { new(BingoMatchData.Helper, 0, 8, 2) }));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGet, "kind") == "A star for bingo");
        Hand.See(UIDataMgr.UIGet, "kind");
    }

    /// <summary>What a row says of a new kind has to be there as well.</summary>
    [Fact]
    public void Whatever_goods_can_be_a_prize_have_a_picture_and_words()
    {
        TestClient.LogIn();
        var goods = client.Server.Play((GoodsCatalogue goods) => goods);
        bool HasAddress(GoodsKind kind) => GoodsTraits.Of(kind).Picture is { } picture ? File.Exists(Path.Combine(Vorna.Engine.Templates.Root, "Travel", "Pictures", $"{picture}.webp"))
            : goods.Of(kind == GoodsKind.SkinParts ? GoodsKind.Dice : kind).Count > 0;
        static bool ComesWithTheGame(LocalAssetType? type) => type is null or LocalAssetType.Bingo || OfflineIconLoader.LoadIcon(OfflineIconType.NormalReward, (int)type) != null;
        var unseen = Enum.GetValues<GoodsKind>().Where(kind => !HasAddress(kind)).Select(static kind => (Kind: kind, Traits: GoodsTraits.Of(kind))).ToArray();

        static bool HasText(string? key)
        {
            LocalizationManager.GetLocalizationData(key?.Replace("{0}", "5"), out var exists);
            return key == null || exists;
        }
        var unsaid = Enum.GetValues<LocalAssetType>().Select(RewardKind.Of).SelectMany(static kind => (string?[])[kind.Name, kind.Got, kind.Tip]).Where(static key => !HasText(key)).Distinct();
        string[] faults =
        [
            .. unseen.Where(static goods => !ComesWithTheGame(goods.Traits.Reward))
                .Select(static goods => $"{goods.Kind}: no row in goods.json, no icon in OfflineIconConfig and no picture on the road"),
            .. unseen.Where(static goods => goods.Traits.Letter is { } letter && !ComesWithTheGame(RewardItems.KindOf(letter)))
                .Select(static goods => $"{goods.Kind}: letters call it {goods.Traits.Letter}, which has no picture in the game; give it a name of its own in RewardDetailData.ItemType"),
            .. unsaid.Select(static key => $"{key}: no text in assets/Texts/localization"),
        ];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void What_comes_with_a_first_purchase_is_shown_after_the_pack_for_bingo()
    {
        TestClient.LogIn();
        BingoMatchLogic.Inst.LogicData.m_giftRewards = [.. Enumerable.Range(1, 10).Select(static count => new GiftPackDetailConfigModel { rewardType = 1, rewardValue = count })];
        BingoMatchLogic.Inst.ShowRechargeRes(true);
        Hand.See(UIDataMgr.UIGet, "CloseButton");
        Assert.Equal(10, Cards(UIDataMgr.UIGet).Length);
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        Hand.See(UIDataMgr.UIGet, "Box");
        Assert.Equal(["+15,000", "+150"], Cards(UIDataMgr.UIGet));
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        client.AssertNothingFailed();
    }
}
