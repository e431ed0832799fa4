using System.Globalization;
using GameHall;
using PelmarStore;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>VIP by the month, royal levels, and what both give.</summary>
public sealed class NobleTests : IDisposable
{
    const int EmberDice = 10009;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static int Me => PlayerData.Inst.id;

    static AccountVIPInfo Vip => SkinScribeVIPModel.Inst.vipInfo;

    VipLevel Rights => client.Server.Play((Vips vips) => vips.Of(Me));

    void Subscribe(VipType level)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(level));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIStoreNew, "btnSubscribe"));
        var page = Scene.Current.Root.All().First(node => node.ActiveInHierarchy && node.GetComponent<VipPrivilegePage>() is { } found && found.CurrentVip == level);
        Pointer.Tap(page.FindBelow("btnSubscribe")!);
        Hand.See(UIDataMgr.UICashier, "buy");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        while (Vip.Level != (VIPLevel)level)
        {
            TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject) || Vip.Level == (VIPLevel)level);
            UIManager.Inst.GetUI(UIDataMgr.UIGetObject)?.Node.FindBelow("btn_close")!.GetComponent<Button>()!.onClick.Invoke();
        }
    }

    void Give(params Amount[] amounts) => client.Server.Play((Purse purse) => purse.Give(Me, $"{Guid.NewGuid()}", Reason.Bought, amounts));

    [Fact]
    public void The_right_that_he_asks_about_is_in_view_among_the_others()
    {
        TestClient.LogIn();
        TestApp.Until(static () => RoyalConfigLoader.Inst.values?.privileges.Count > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalPrivilege, (RoyalConfigLoader.Inst.values!.privileges[^1].type, 1));
        Hand.See(UIDataMgr.UIRoyalPrivilege, "goHighLight");
        var (row, chosen) = (Hand.Part(UIDataMgr.UIRoyalPrivilege, "scrollVew")!, Hand.Part(UIDataMgr.UIRoyalPrivilege, "goHighLight")!);
        Assert.True(row.Rect.Contains(row.WorldToLocal(chosen.LocalToWorld(chosen.Rect.Centre))));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void That_there_are_royal_levels_is_said_until_he_was_in_the_shop_or_has_had_time_to_read_it(bool goesThere)
    {
        Buyer.LogIn(client);
        SceneLoader.Inst.LoadPlaza();
        TestClient.Settle();
        PlayerData.Inst.SetExp(0, 3);
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        Hand.See(UIDataMgr.UIMain, "royalTip/node");
        if (goesThere)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        TestApp.Run(goesThere ? 1 : 61);
        Assert.False(NewModuelLogic.Inst.IsModuleRemind(AccountAnimationType.RoyalOpenAnimation));
    }

    [Fact]
    public void That_there_are_royal_levels_is_said_for_a_minute_in_all()
    {
        Buyer.LogIn(client);
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET level = 3"));
        SceneLoader.Inst.LoadPlaza();
        TestClient.Settle();
        PlayerData.Inst.SetExp(0, 3);
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        Hand.See(UIDataMgr.UIMain, "royalTip/node");
        LookElsewhere();
        Assert.True(Hand.Shows(UIDataMgr.UIMain, "royalTip/node"));
        TestApp.Run(40);
        LookElsewhere();
        Assert.True(Hand.Shows(UIDataMgr.UIMain, "royalTip/node"));
        TestApp.Run(30);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "royalTip/node"));

        static void LookElsewhere()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
            TestApp.Run(70);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
            TestApp.Run(1);
        }
    }

    [Fact]
    public void A_month_of_VIP_gives_its_rights_at_once_and_goes_on_until_it_is_stopped()
    {
        Buyer.LogIn(client);
        Assert.Equal(200, Rights.Friends);
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, EmberDice);
        Subscribe(VipType.Vip2);

        Assert.Equal(500, Rights.Friends);
        TestApp.Until(static () => GameData.Inst.m_friendMAxLimit == 500);
        TestApp.Until(static () => ThemeManager.Inst.GetSkinData(EmberDice) is { isUnlock: true });
        Assert.NotEqual(EmberDice, SkinLogic.Inst.GetWearedSkinId(SkinType.Dice));
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, EmberDice);
        TestApp.Until(static () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, EmberDice));

        client.Server.Advance(TimeSpan.FromDays(70));
        Assert.Equal(500, Rights.Friends);
        PlazaHttpRequest.Inst.SetVipRenewal(false);
        TestApp.Until(static () => Vip.IsInSubscibe() && !Vip.isRenewing.Value);
        client.Server.Advance(TimeSpan.FromDays(32));
        Assert.Equal(200, Rights.Friends);
        Assert.NotEqual(EmberDice, client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, GoodsKind.Dice)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nobody_pays_for_months_of_VIP_in_which_he_was_away_and_he_finds_what_he_wore()
    {
        Buyer.LogIn(client);
        Subscribe(VipType.Vip2);
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, EmberDice);
        TestApp.Until(static () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, EmberDice));
        var me = Me;
        client.StayAway(TimeSpan.FromDays(100));
        Assert.Equal(1, Paid());
        for (var visit = 0; visit < 2; visit++)
        {
            client.Open("first");
            TestClient.LogIn();
            Assert.Equal((2, 2), (Paid(), client.Server.Play((Vips vips) => vips.LevelOf(me))));
            Assert.Equal(EmberDice, client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(me, GoodsKind.Dice)));
            client.StayAway(TimeSpan.FromDays(1));
        }

        int Paid() => (int)client.Server.Play((Database database) => database.Number($"SELECT count(*) FROM receipts WHERE player = {me}"));
    }

    [Fact]
    public void VIP_stays_when_the_line_to_the_hall_broke_and_came_back()
    {
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(30)));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        TestApp.Until(static () => Vip.Level == VIPLevel.VIP3);
        var isBack = false;
        EventManager.AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => isBack);
        TestClient.Settle();
        Assert.Equal(VIPLevel.VIP3, Vip.Level);
    }

    [Fact]
    public void The_rights_of_VIP_go_with_it_while_the_game_is_open()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        Give(new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromHours(1)));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        TestApp.Until(static () => Has(800, true));
        client.Server.Advance(TimeSpan.FromMinutes(61));
        TestApp.Until(static () => Has(200, false));

        static bool Has(int friends, bool skin) => GameData.Inst.m_friendMAxLimit == friends && ThemeManager.Inst.GetSkinData(EmberDice)?.isUnlock == skin;
    }

    [Fact]
    public void What_came_while_the_line_was_broken_is_known_when_it_is_back()
    {
        TestClient.LogIn();
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo != null);
        TestApp.Run(31, 0.1);
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Give(new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(3)), new Amount(GoodsKind.Riches, Count: 100_000));
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => Vip is { isVip.Value: true, isReceived.Value: false, skinChestSpeed.Value: > 1 });
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 8 });
    }

    [Fact]
    public void Whoever_goes_up_loses_nothing_and_the_gifts_of_a_month_come_once()
    {
        Buyer.LogIn(client);
        Subscribe(VipType.Vip1);
        var before = Buyer.CoinsOf(client);
        var answers = 0;
        PlazaHttpRequest.Inst.SendAccountVipReceiveReward(() => answers++);
        PlazaHttpRequest.Inst.SendAccountVipReceiveReward(() => answers++);
        TestApp.Until(() => answers == 2 && Buyer.CoinsOf(client) > before);
        Assert.Equal(before + 8000, Buyer.CoinsOf(client));

        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGetObject);
        Subscribe(VipType.Vip3);
        var (level, end) = client.Server.Play((Vips vips) => (vips.LevelOf(Me), vips.SubscriptionOf(Me)!.Until!.Value));
        Assert.Equal(3, level);
        Assert.InRange((end - client.Server.Play((ServerClock clock) => clock.Now)).TotalDays, 28 + 7, 31 + 9);
    }

    [Fact]
    public void What_the_pages_of_VIP_promise_is_what_the_server_gives()
    {
        TestClient.LogIn();
        var levels = client.Server.Play((Vips vips) => vips.Levels);
        Assert.Equal(levels.Count - 1, VipPrivilegesLogic.Inst.LogicData.InfoDataList.Count);
        foreach (var page in VipPrivilegesLogic.Inst.LogicData.InfoDataList)
        {
            var level = levels[page.VipLevel];
            Assert.Equal((level.Friends, level.Blocked, level.Experience - 100, level.Chests),
                (page.Values[VipPrivilegeType.MoreFriends], page.Values[VipPrivilegeType.BlackList], page.Values[VipPrivilegeType.LevelUpAcceleration], page.Values[VipPrivilegeType.BoxAcceleration]));
            Give(new Amount(GoodsKind.Vip, page.VipLevel, For: TimeSpan.FromDays(1)));
            foreach (var (right, kind, id) in new[]
            {
                (VipPrivilegeType.HeadFrame, GoodsKind.Frames, 100100 + page.VipLevel), (VipPrivilegeType.FreeSkin, GoodsKind.Dice, EmberDice),
                (VipPrivilegeType.ExclusiveSkin, GoodsKind.Entrances, 17001), (VipPrivilegeType.ChatBubble, GoodsKind.Bubbles, 12013),
                (VipPrivilegeType.Nickname, GoodsKind.NameColours, (int)NameEffectEnum.Vip3),
            })
                Assert.True(page.UnlockList.Contains(right) == client.Server.Play((Wardrobe wardrobe) => wardrobe.Has(Me, kind, id)), $"VIP {page.VipLevel}: {right}");
        }
    }

    [Fact]
    public void Games_and_bingo_bring_more_experience_with_VIP_and_the_potion_doubles_it()
    {
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Vip, 2, For: TimeSpan.FromDays(1)));
        Assert.Equal((7, 60), Extra());
        Give(new Amount(GoodsKind.DoubleExperience, For: TimeSpan.FromDays(1)));
        Assert.Equal((7 + 32, 60 + 260), Extra());

        // What comes beside the 25 of a won game and the 200 of a round.
        (int Game, int Round) Extra() => (
            After(new GameEnded(Me, new(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 1, true, 0)),
            After(new BingoEnded(Me, 1, 100, 1, [], 0, 0, Experience: 200)));

        int After<T>(T ended) where T : notnull
        {
            var before = Experience();
            client.Server.Play((Happenings happenings) => happenings.Tell(ended));
            return Experience() - before;
        }

        int Experience() => client.Server.Play((Accounts accounts) => accounts.Find(Me)!.Exp);
    }

    [Fact]
    public void An_answer_from_before_he_bought_VIP_does_not_take_it_back()
    {
        TestClient.LogIn();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.AccountVipInfo));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Give(new Amount(GoodsKind.Vip, 2, For: TimeSpan.FromDays(1)));
        KnownChanges.Note(VornaSwaggerProtocal.GooglePaySubscriptionValidate);
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.AccountVipInfo));
        TestApp.Until(static () => Vip.vipId.Value == 2);
    }

    [Fact]
    public void Riches_lift_at_once_are_settled_each_month_and_their_coins_stay()
    {
        TestClient.LogIn();
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo != null);
        Give(new Amount(GoodsKind.Riches, Count: 100_000));
        StoreLogic.Inst.RequestRoyalInfo(true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 8, nobleCurrency: 5000 });
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoyalLevelNotice);

        (int Level, long Coins) Now() => client.Server.Play((Royals royals) => (royals.LevelOf(Me), royals.CoinsOf(Me)));
        client.Server.Advance(TimeSpan.FromDays(32));
        Assert.Equal((8, 5000), Now());
        client.Server.Advance(TimeSpan.FromDays(62));
        Assert.Equal((6, 5000), Now());

        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 6 });
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalHistory);
        TestApp.Until(static () => StoreLogic.Inst.RoyalHistory is { recordModels: [{ changeNum: -100_000 }, { changeNum: 100_000 }] });
    }

    [Fact]
    public void Whoever_rises_again_while_he_reads_of_a_royal_level_reads_of_the_next_one_after_it()
    {
        TestClient.LogIn();
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo != null);
        foreach (var (riches, level) in new[] { (10_000, "1"), (10_000, "3") })
        {
            Give(new Amount(GoodsKind.Riches, Count: riches));
            StoreLogic.Inst.RequestRoyalInfo(true);
            TestApp.Until(() => StoreLogic.Inst.RoyalInfo?.level == int.Parse(level, CultureInfo.InvariantCulture));
            TestClient.Settle();
            Assert.Equal("1", Hand.Text(UIDataMgr.UIRoyalLevelNotice, "txt_level"));
        }
        Hand.Tap(UIDataMgr.UIRoyalLevelNotice, "Close");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIRoyalLevelNotice, "txt_level") == "3");
        Hand.Tap(UIDataMgr.UIRoyalLevelNotice, "Close");
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_royal_page_shows_his_own_level_each_time_he_comes()
    {
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Riches, Count: 20_000));
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 3 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
        Look();
        Hand.Tap(UIDataMgr.UIStoreNew, "tabVip");
        Hand.Tap(UIDataMgr.UIStoreNew, "tabRoyal");
        Look();
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
        Look();

        static void Look()
        {
            Hand.See(UIDataMgr.UIStoreNew, "loopView");
            Assert.Equal(3, RoyalPages.NearestIndex);
        }
    }

    static List RoyalPages => Hand.Part(UIDataMgr.UIStoreNew, "loopView")!.GetComponent<List>()!;

    [Fact]
    public void Each_royal_page_says_once_how_many_riches_keep_its_level()
    {
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Riches, Count: 130_000));
        client.Server.Advance(TimeSpan.FromDays(32));
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 9, wealthNum: 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
        Hand.See(UIDataMgr.UIStoreNew, "loopView");
        Assert.Single(Words, Keep("60,000"));
        Hand.Tap(UIDataMgr.UIStoreNew, "btnLeft");
        TestApp.Until(static () => RoyalPages.NearestIndex == 8);
        Assert.Single(Words, Keep("45,000"));

        static string Keep(string riches) => TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_unkept_f"), riches);
    }

    static IEnumerable<string> Words => RoyalPages.ShownItem(RoyalPages.NearestIndex)!.Node.GetComponentsInChildren<Text>().Where(static text => text.Node.ActiveInHierarchy).Select(static text => text.Content);

    [Fact]
    public void The_faces_of_a_royal_level_are_open_as_soon_as_it_is_reached()
    {
        TestClient.LogIn();
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo != null);
        var faces = VornaEmojiLogic.Inst;
        faces.RequestAccoutEmojiList(false);
        TestApp.Until(() => faces.LogicData is { VornaEmojisOwned.Value: not null, ServerEmojiConfigs.Count: > 0 });
        Give(new Amount(GoodsKind.Riches, Count: 100_000));
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: > 3 });
        faces.RequestAccoutEmojiList(false);
        TestApp.Until(() => faces.LogicData.ServerEmojiConfigs.Exists(face => face.emojiBusinessType == EmojiBusinessType.EmojiBusinessNoble && faces.IsOwnedEmoji(face.emojiId)));
    }

    [Fact]
    public void Royal_coins_buy_what_the_level_allows_and_never_more_than_the_limit()
    {
        const int frame = 4, price = 1500;
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Riches, Count: 100_000));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
        TestApp.Until(static () => NobleExchangeStoreLogic.Inst.nobleCoin == 5000);
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { nobleCurrency: 5000 });
        // It can't be looked at before.
        Assert.Contains("frame", NobleExchangeStoreLogic.Inst.Items.Find(static item => item.itemId == frame)!.tipsLanguageList![0].content, StringComparison.Ordinal);
        NobleExchangeStoreLogic.Inst.NobleExchange(frame);
        NobleExchangeStoreLogic.Inst.NobleExchange(frame);
        TestApp.Until(static () => NobleExchangeStoreLogic.Inst.nobleCoin == 5000 - price);
        Assert.Equal(5000 - price, StoreLogic.Inst.RoyalInfo!.nobleCurrency);
        TestApp.Until(static () => GameData.Inst.IsFrameOwned(100002));
        TestApp.Run(0.5);
        Assert.StartsWith("30", Buyer.FirstReward);
        Assert.Equal(5000 - price, client.Server.Play((Royals royals) => royals.CoinsOf(Me)));
        Assert.True(client.Server.Play((Purse purse) => purse.Find(Me, GoodsKind.Frames, 100002)?.Until != null));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalExchangeStoreHistory);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIRoyalExchangeStoreHistory, "text_num") == "30 days");
        Assert.True(NobleExchangeStoreLogic.Inst.nobleExchangeRecordList is [{ price: price }]);
    }

    [Fact]
    public void Waves_from_the_exchange_are_worn_at_once_since_their_days_run()
    {
        const int waves = 10;
        TestClient.LogIn();
        Give(new Amount(GoodsKind.Riches, Count: 100_000));
        NobleExchangeStoreLogic.Inst.NobleExchange(waves);
        TestApp.Until(() => client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, GoodsKind.MicRipples)) != null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_name_that_was_plain_for_a_while_has_the_colours_again_that_it_had()
    {
        TestClient.LogIn();
        var all = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.NameColours).Select(static colours => colours.Id).ToArray());
        Give([.. all.Select(static id => new Amount(GoodsKind.NameColours, id))]);
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, GoodsKind.NameColours, all[^1]));
        client.Server.Play((Looks looks) => looks.LetNameShine(Me, false));
        Assert.Null(Worn());
        client.Server.Play((Looks looks) => looks.LetNameShine(Me, true));
        Assert.Equal(all[^1], Worn());

        int? Worn() => client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, GoodsKind.NameColours));
    }

    [Fact]
    public void A_moving_wall_in_the_exchange_is_a_picture_with_its_lights_over_it()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIExchangeStore, "ExchangeStoreItem1"));
        var shelf = Hand.Part(UIDataMgr.UIExchangeStore, "loop_list_view")!.GetComponent<List>()!;
        shelf.MoveTo(shelf.Count - 2);
        Node? Card() => shelf.Node.All().FirstOrDefault(static node => node is { Name: "mediaPlayerDisplay", ActiveInHierarchy: true });
        TestApp.Until(() => Card()?.Parent!.GetComponent<Image>() is { Sprite: not null });
        TestApp.Run(1);
        Hand.Draw("exchange");
        Pointer.Tap(Card()!.GetComponentInParent<ExchangeStoreItem>()!.Node.Find("btn_preview")!);
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIExchangeStore, "staticIcon")?.GetComponent<Image>() is { Sprite: not null } && Hand.Shows(UIDataMgr.UIExchangeStore, "dynamic"));
        TestApp.Run(1);
        Hand.Draw("exchange-wall");
    }

    [Fact]
    public void What_stood_in_the_place_of_a_wall_does_not_come_late_and_lie_over_it()
    {
        using var pictures = new PictureServer();
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
        Hand.See(UIDataMgr.UIExchangeStore, "ExchangeStoreItem1");
        var card = Hand.Part(UIDataMgr.UIExchangeStore, "ExchangeStoreItem1")!.GetComponent<ExchangeStoreItem>()!;
        card.Refresh(new AccountNobleExchangeItemModel { itemUrl = pictures.AddPicture("/late.png", 40, 40) }, static _ => { });
        card.Refresh(NobleExchangeStoreLogic.Inst.Items.Find(static item => item.itemType == (int)ExchangeItemPreviewType.RoomBg)!, static _ => { });
        TestClient.Settle();
        Assert.Equal((true, false), (card.Node.FindBelow("wall")!.ActiveSelf, card.Node.FindBelow("icon")!.ActiveSelf));
    }

    [Fact]
    public void A_name_is_coloured_with_the_level_and_loses_its_colours_with_it()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        var name = Hand.Part(UIDataMgr.UIPlayerInfoPage, "who/name")!.GetComponent<Text>()!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UINameEffectEdit);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UINameEffectEdit, "btnLock"));
        Give(new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(3)));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UINameEffectEdit, "btnUse"));
        Hand.Tap(UIDataMgr.UINameEffectEdit, "btnUse");
        TestApp.Until(static () => SkinLogic.Inst.IsSkinWeared(SkinType.ColorfulNickname, (int)NameEffectEnum.Vip3));
        Assert.NotEmpty(name.Gradient);
        HallNet.Inst.SetPlayerVipCard(1, static _ => { });
        TestApp.Until(() => Shown().visitingCard == 1);
        Assert.Equal((int)NameEffectEnum.Vip3, Shown().useSkinProto.colorfulNickname);
        client.Server.Advance(TimeSpan.FromDays(4));
        Assert.Equal((0, 0), (Shown().visitingCard, Shown().useSkinProto.colorfulNickname));
        TestApp.Until(() => name.Gradient.Length == 0);

        PlayerShowInfo Shown()
        {
            var player = client.Server.Play((Accounts accounts) => accounts.Find(Me)!);
            return client.Server.Play((Profiles profiles) => profiles.Of(player));
        }
    }

    [Theory, InlineData("swipes"), InlineData("taps the arrow")]
    public void The_hand_that_shows_how_to_turn_the_pages_of_VIP_goes_with_the_first_turn(string way)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip1));
        Hand.See(UIDataMgr.UIStoreNew, "goIndicateScroll");
        if (way == "swipes")
            Hand.Swipe(UIDataMgr.UIStoreNew, "scrollRect", +1);
        else
            Hand.Tap(UIDataMgr.UIStoreNew, "btnRight");
        TestApp.Run(2);
        Assert.False(Hand.Shows(UIDataMgr.UIStoreNew, "goIndicateScroll"));
    }

    [Fact]
    public void Two_quick_taps_turn_two_pages_of_VIP()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip1));
        Hand.See(UIDataMgr.UIStoreNew, "btnRight");
        var arrow = Hand.Part(UIDataMgr.UIStoreNew, "btnRight")!;
        var place = arrow.LocalToWorld(arrow.Rect.Centre);
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Tap(place);
            TestApp.Run(0.2);
        }
        TestApp.Run(1);
        Assert.Equal(2, Hand.Part(UIDataMgr.UIStoreNew, "pages")!.GetComponent<List>()!.NearestIndex);
    }

    [Fact]
    public void What_comes_with_each_month_of_VIP_can_be_looked_at()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip3));
        Hand.See(UIDataMgr.UIStoreNew, "rewardRoot/oneOf");
        var gifts = Hand.Part(UIDataMgr.UIStoreNew, "rewardRoot/oneOf")!.Parent!.Parent!.Children;
        Pointer.Tap(gifts[^1]);
        Hand.See(UIDataMgr.UIStoreNew, "itemsShowPanel/items");
        Hand.Tap(UIDataMgr.UIStoreNew, "itemsShowPanel");
        Pointer.Tap(gifts[^2]);
        Hand.See(UIDataMgr.UIChooseTheme, "Close");
    }

    [Fact]
    public void Whoever_looks_at_what_comes_with_VIP_goes_on_when_it_is_told_again()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip3));
        Hand.See(UIDataMgr.UIStoreNew, "rewardRoot/oneOf");
        Pointer.Tap(Hand.Part(UIDataMgr.UIStoreNew, "rewardRoot/oneOf")!.Parent!.Parent!.Children[^1]);
        Hand.See(UIDataMgr.UIStoreNew, "itemsShowPanel/items");
        VIPLogic.Inst.VipSubscriptionConfig.ForceUpdate();
        TestApp.Run(0.1);
        Assert.True(Hand.Shows(UIDataMgr.UIStoreNew, "itemsShowPanel/items"));
    }

    [Fact]
    public void The_film_of_a_gift_in_the_exchange_goes_on_while_he_looks_at_it()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
        Hand.Tap(() => Hand.Part(UIDataMgr.UIExchangeStore, "ExchangeStoreItem1/btn_preview"));
        TestApp.Until(static () => Film?.IsPlaying == true);
        TestApp.Run(8);
        Assert.True(Film!.IsPlaying);
    }

    [Fact]
    public void A_gift_whose_film_cannot_be_fetched_is_seen_as_a_picture()
    {
        const int unknown = 1;
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
        Hand.Tap(() => Hand.Part(UIDataMgr.UIExchangeStore, "ExchangeStoreItem1/btn_preview"));
        TestApp.Until(static () => Film?.IsPlaying == true);
        Hand.Part(UIDataMgr.UIExchangeStore, "giftPreview")!.GetComponent<UIGiftPreview>()!.Load(unknown, NobleExchangeStoreLogic.Inst.Items[0].itemUrl);
        Hand.See(UIDataMgr.UIExchangeStore, "giftPreview/goLoading");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIExchangeStore, "giftPreview/goLoading"));
        Hand.See(UIDataMgr.UIExchangeStore, "giftPreview/picture");
        TestClient.Settle();
        Hand.Draw("gift without a film");
    }

    static VideoSurface? Film => Hand.Part(UIDataMgr.UIExchangeStore, "giftPreview/player")?.GetComponent<VideoSurface>();
}
