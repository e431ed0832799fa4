using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a player has, puts on and takes off, and how others see him.</summary>
public sealed class WardrobeTests : IDisposable
{
    static readonly SkinType[] first = [SkinType.Dice, SkinType.Token, SkinType.Bubble, SkinType.Theme];

    readonly TestClient client = new();

    public WardrobeTests()
    {
        TestClient.LogIn();
        TestApp.Until(() => ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Count > 0);
    }

    public void Dispose() => client.Dispose();

    static List<SkinItem> Owned(SkinType type) => ThemeManager.Inst.GetSkinItemList(type)!.FindAll(skin => skin.isUnlock);

    [Fact]
    public void A_newcomer_has_a_choice_of_everything_and_wears_something_of_his_own()
    {
        foreach (var type in first)
        {
            Assert.Equal(3, Owned(type).Count);
            Assert.Contains(Owned(type), skin => skin.IsWeared && skin.SkinConfig!.count > 1);
        }
        Assert.True(PlayerData.Inst.faceId > 0);
    }

    [Fact]
    public void Others_see_what_somebody_puts_on_and_takes_off()
    {
        var (id, dice) = (PlayerData.Inst.id, Owned(SkinType.Dice).Find(skin => !skin.IsWeared)!.skinId);
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, dice);
        SkinLogic.Inst.RequestTakeOffSkin(SkinType.Token, SkinLogic.Inst.GetWearedSkinId(SkinType.Token));
        TestApp.Until(() => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, dice) && SkinLogic.Inst.GetWearedSkinId(SkinType.Token) == 0);

        client.Open("second");
        TestClient.LogIn();
        PlayerShowInfo? seen = null;
        EventManager.Inst.UpdatePlayerInfo += player => seen = player;
        HallNet.Inst.SendPlayerInfoRequest(id);
        TestApp.Until(() => seen?.Idx == id);
        Assert.Equal((dice, 0), (seen!.useSkinProto!.diceSkinId, seen.useSkinProto.chessSkinId));
        Assert.True(seen.faceId > 0);
    }

    /// <summary>The shelf of game effects sells them; the table shows them.</summary>
    [Fact]
    public void What_is_seen_at_a_capture_is_bought_worn_and_taken_off()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "for effects", LocalServer.Reason.Welcome, LocalServer.Amount.Coins(50_000)));
        SkinItem Splash() => ThemeManager.Inst.GetSkinItemList(SkinType.ChessFightAnimation)!.Find(static skin => skin.SkinConfig!.CostType == MoneyType.GOLD)!;
        int Seen() => client.Server.Play((LocalServer.Looks looks) => looks.Of(PlayerData.Inst.id)).Skins.chessFightAnimation;

        SkinLogic.Inst.RequestBuySkin(Splash());
        TestApp.Until(() => Splash().isUnlock);
        SkinLogic.Inst.RequestUseSkin(SkinType.ChessFightAnimation, Splash().skinId);
        TestApp.Until(() => Splash().IsWeared);
        Assert.Equal(Splash().skinId, Seen());

        SkinLogic.Inst.RequestTakeOffSkin(SkinType.ChessFightAnimation, Splash().skinId);
        TestApp.Until(() => !Splash().IsWeared);
        Assert.Equal(0, Seen());
    }

    [Fact]
    public void Whoever_taps_once_more_just_when_he_wears_a_skin_does_not_take_it_off()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "for effects", LocalServer.Reason.Welcome, LocalServer.Amount.Coins(50_000)));
        var splash = ThemeManager.Inst.GetSkinItemList(SkinType.ChessFightAnimation)!.Find(static skin => skin.SkinConfig!.CostType == MoneyType.GOLD)!;
        SkinLogic.Inst.RequestBuySkin(splash);
        TestApp.Until(() => ThemeManager.Inst.GetSkinData(splash.skinId) is { isUnlock: true });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (splash, false, false));
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        TestApp.Until(static () => Surprise.IsAt(Hand.Part(UIDataMgr.UIChooseTheme, "act")));
        Assert.True(SkinLogic.Inst.IsSkinWeared(SkinType.ChessFightAnimation, splash.skinId));
    }

    [Fact]
    public void Bingo_is_played_on_cards_of_ones_own()
    {
        const int Waves = 15001, Star = 16001;
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "for bingo", LocalServer.Reason.Welcome,
            new LocalServer.Amount(GoodsKind.BingoCards, Waves), new LocalServer.Amount(GoodsKind.BingoStamps, Star)));
        SkinLogic.Inst.RequestUseSkin(SkinType.BingoBG, Waves);
        SkinLogic.Inst.RequestUseSkin(SkinType.BingoClick, Star);
        TestApp.Until(static () => SkinLogic.Inst.IsSkinWeared(SkinType.BingoClick, Star));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuideBingo);
        var card = UIManager.Inst.GetUI(UIDataMgr.UIGuideBingo)!.Node.GetComponentInChildren<BingoMapWidget>(true)!.Node;
        var usual = Pictures.Load("Textures/Look/stamp");
        TestApp.Until(() => card.Find("skin")!.ActiveSelf && card.FindBelow("stamp")!.GetComponent<Image>()!.Sprite is { } own && own != usual);
    }

    [Fact]
    public void What_was_only_lent_is_taken_off_when_its_time_is_over()
    {
        const int Waves = 15001;
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "lent", LocalServer.Reason.Welcome,
            new LocalServer.Amount(GoodsKind.BingoCards, Waves, For: TimeSpan.FromHours(1))));
        SkinLogic.Inst.RequestUseSkin(SkinType.BingoBG, Waves);
        TestApp.Until(static () => SkinLogic.Inst.IsSkinWeared(SkinType.BingoBG, Waves));
        var dice = SkinLogic.Inst.GetWearedSkinId(SkinType.Dice);
        client.Server.Advance(TimeSpan.FromHours(2));
        TestApp.Until(static () => SkinLogic.Inst.GetWearedSkinId(SkinType.BingoBG) == 0);
        Assert.Equal(dice, SkinLogic.Inst.GetWearedSkinId(SkinType.Dice));
    }

    [Fact]
    public void Nobody_wears_what_he_doesnt_have()
    {
        var worn = SkinLogic.Inst.GetWearedSkinId(SkinType.Dice);
        var wished = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Find(skin => !skin.isUnlock)!.skinId;
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, wished);
        SkinLogic.Inst.RequestWearedSkin();
        var isAnswered = false;
        EventManager.Inst.myProfileChange += () => isAnswered = true;
        TestApp.Until(() => isAnswered);
        Assert.Equal(worn, SkinLogic.Inst.GetWearedSkinId(SkinType.Dice));
    }

    [Fact]
    public void A_player_who_got_rich_is_royal_for_himself_and_for_others()
    {
        var id = PlayerData.Inst.id;
        TestApp.Until(() => StoreLogic.Inst.RoyalInfo != null);
        client.Server.Play((LocalServer.Purse purse) =>
            purse.Give(id, "a large pack", LocalServer.Reason.Bought, new LocalServer.Amount(GoodsKind.Riches, 0, 100_000)));
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(() => PlayerData.Inst.GetRoyalLevel() == 8);
        Assert.True(GIFProcessController.CanActiveGif);

        client.Open("second");
        TestClient.LogIn();
        Assert.False(PlayerData.Inst.IsRoyal());
        PlayerShowInfo? seen = null;
        EventManager.Inst.UpdatePlayerInfo += player => seen = player;
        HallNet.Inst.SendPlayerInfoRequest(id);
        TestApp.Until(() => seen?.Idx == id);
        Assert.Equal(8, seen!.GetNobleLevel());
    }

    [Fact]
    public void A_skin_is_bought_on_its_shelf_and_worn()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        var shelf = UIManager.Inst.GetUI(UIDataMgr.UIGameTheme)!.Node;
        TestApp.Until(() => shelf.GetComponentsInChildren<GameSkinStoreItem>().Count() > 8);

        var wished = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Find(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.GOLD })!;
        TestApp.Until(() => wished.FirstPayDisscount < 1);
        var (coins, price) = (PlayerData.Inst.gold, wished.RealPrice);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (wished, false, false));
        // A swipe leads to its neighbour, and back.
        Hand.Swipe(UIDataMgr.UIChooseTheme, "preview", -1);
        Assert.NotEqual(wished.Name, Hand.Text(UIDataMgr.UIChooseTheme, "Title"));
        Hand.Swipe(UIDataMgr.UIChooseTheme, "preview", +1);
        Assert.Equal(wished.Name, Hand.Text(UIDataMgr.UIChooseTheme, "Title"));
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => ThemeManager.Inst.GetSkinData(wished.skinId) is { isUnlock: true } && PlayerData.Inst.gold == coins - price);
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        TestApp.Until(() => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, wished.skinId) && wished.FirstPayDisscount == 1);
    }

    [Fact]
    public void Three_quick_taps_on_the_arrow_beside_a_skin_lead_to_the_third_after_it()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        TestApp.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 4 });
        var shelf = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (shelf[0], false, false));
        Hand.See(UIDataMgr.UIChooseTheme, "Right");
        var arrow = Hand.Part(UIDataMgr.UIChooseTheme, "Right/icon")!.Position;
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(arrow);
            TestApp.Run(0.15);
        }
        Assert.Equal(shelf[3].Name, Hand.Text(UIDataMgr.UIChooseTheme, "Title"));

        // What he has turned to himself he can have at once.
        TestApp.Run(0.2);
        Button? taken = null;
        Button.Tapped.Add(button => taken = button);
        var act = Hand.Part(UIDataMgr.UIChooseTheme, "act")!;
        Pointer.Tap(act.LocalToWorld(act.Rect.Centre));
        Assert.Same(act, taken?.Node);
    }

    [Fact]
    public void Whoever_is_asked_about_a_skin_while_his_cheaper_first_one_arrives_pays_no_more_than_he_has_read()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "for skins", LocalServer.Reason.Welcome, LocalServer.Amount.Coins(1_000_000)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        var sold = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.FindAll(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.GOLD });
        var (first, next) = (sold[0], sold[1]);
        TestApp.Until(() => next.FirstPayDisscount < 1 && PlayerData.Inst.gold > 1_000_000);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (next, false, false));
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        SkinLogic.Inst.RequestBuySkin(first);
        TestApp.Until(() => next.FirstPayDisscount == 1);
        TestClient.Settle();
        var coins = Coins();
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestClient.Settle();
        Assert.Equal(coins, Coins());
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => Coins() == coins - next.Price);

        long Coins() => client.Server.Play((LocalServer.Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Coins);
    }

    [Fact]
    public void Whoever_looks_at_the_next_skin_before_his_cheaper_first_one_is_there_reads_what_it_costs()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        var sold = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.FindAll(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.DIAMOND });
        var (first, next) = (sold.MaxBy(static skin => skin.Price)!, sold.MinBy(static skin => skin.Price)!);
        TestApp.Until(() => next.RealPrice < next.Price);
        SkinLogic.Inst.RequestBuySkin(first);
        Assert.Equal(next.Price, next.RealPrice);
        // He has too few diamonds for it, and his first one is still to come.
        TestApp.Until(() => next.RealPrice < next.Price);
    }

    [Fact]
    public void The_skin_that_is_too_dear_waits_for_whoever_buys_diamonds_first()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        TestApp.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 } && PlayerData.Inst.diamond > 0);
        client.Server.Play((LocalServer.Purse purse) => purse.Take(PlayerData.Inst.id, LocalServer.Reason.Bought, LocalServer.Amount.Diamonds(purse.BalanceOf(PlayerData.Inst.id).Diamonds)));
        TestApp.Until(static () => PlayerData.Inst.diamond == 0);
        TestClient.Settle();
        var shelf = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!;
        var place = shelf.FindIndex(1, static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.DIAMOND });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (shelf[place - 1], false, false));
        Hand.Swipe(UIDataMgr.UIChooseTheme, "preview", +1);
        Hand.Tap(UIDataMgr.UIChooseTheme, "act");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.Tap(UIDataMgr.UITripleMsgBox, "btn_ok");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UIChooseTheme, "Title");
        Assert.Equal(shelf[place].Name, Hand.Text(UIDataMgr.UIChooseTheme, "Title"));
    }

    [Fact]
    public void The_parts_of_a_skin_are_none_to_spare_as_soon_as_it_is_opened()
    {
        SkinLogic.Inst.SendSkinRequest();
        TestApp.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        var (id, count) = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Where(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, count: > 1 }).Select(static skin => (skin.skinId, skin.SkinConfig!.count)).First();
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "parts", LocalServer.Reason.Mail, new LocalServer.Amount(GoodsKind.SkinParts, id, count + 1)));
        SkinLogic.Inst.SendSkinRequest();
        TestApp.Until(() => ThemeManager.Inst.GetSkinData(id) is { WaittingUnlock: true });
        int? left = null;
        EventManager.Inst.OnSkinResponse += (_, skin) => left ??= ThemeManager.Inst.GetSkinData(skin)!.currentFragmentCount;
        SkinLogic.Inst.RequestUnlockSkin(id);
        TestApp.Until(() => left != null);
        Assert.Equal(1, left);
    }

    [Fact]
    public void New_parts_are_marked_on_their_page_and_their_skin_until_he_looks_at_it()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        var shelf = UIManager.Inst.GetUI(UIDataMgr.UIGameTheme)!.Node;
        TestClient.Settle();
        var wished = first[..2].Select(static type => ThemeManager.Inst.GetSkinItemList(type)!.Find(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, count: > 1 })!).ToArray();
        client.Server.Play((LocalServer.Purse purse) =>
            purse.Give(PlayerData.Inst.id, "parts", LocalServer.Reason.Mail, [.. wished.Select(static skin => new LocalServer.Amount(GoodsKind.SkinParts, skin.skinId, 1))]));
        SkinLogic.Inst.SendSkinRequest();
        TestApp.Until(() => ThemeManager.Inst.IsNew(wished[1]));
        Assert.True(shelf.GetComponentsInChildren<SkinTab>().ElementAt(1).Node.Find("dot")!.ActiveSelf);

        var tile = shelf.GetComponentsInChildren<GameSkinStoreItem>().First(static tile => tile.Node.Find("m_redImage")!.ActiveSelf).Node;
        Pointer.Tap(tile);
        Hand.See(UIDataMgr.UIChooseTheme, "Title");
        Assert.False(tile.Find("m_redImage")!.ActiveSelf);
    }

    /// <summary>Through the styles he finds the shelf on which they lie.</summary>
    [Theory]
    [InlineData(SkinType.BingoBG, "m_bingo")]
    [InlineData(SkinType.EntryAnimation, "btnEntryEffect")]
    [InlineData(SkinType.Cover, "btnProfileCards")]
    public void New_parts_are_marked_from_the_hall_to_their_shelf(SkinType type, string door)
    {
        static bool IsMarked(UIData page, string way) => Hand.Part(page, way)?.GetComponentInChildren<RedDotItem>() is { IsShown: true };
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, "btn_pack"));
        Assert.False(IsMarked(UIDataMgr.UIMain, "btn_pack"));
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "parts", LocalServer.Reason.Mail,
            new LocalServer.Amount(GoodsKind.SkinParts, ThemeManager.Inst.GetSkinItemList(type)!.Find(static skin => !skin.isUnlock)!.skinId, 1)));
        SkinLogic.Inst.SendSkinRequest();
        TestApp.Until(static () => IsMarked(UIDataMgr.UIMain, "btn_pack"));
        Hand.Tap(UIDataMgr.UIMain, "btn_pack");
        TestApp.Until(() => IsMarked(UIDataMgr.UIThemeStore, door));
        Hand.Draw($"styles-{type}");
    }

    /// <summary>Other dice would roll in their place.</summary>
    [Fact]
    public void Dice_whose_file_is_still_on_its_way_dont_roll()
    {
        var dice = Owned(SkinType.Dice).Find(static skin => skin.skinId != ConstValue.DEFAULT_DICE_SKINID)!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (dice, false, false));
        var preview = UIManager.Inst.GetUI(UIDataMgr.UIChooseTheme)!.Node.GetComponentInChildren<SkinPreview>(true)!.Node;
        var roll = preview.Find("roll")!.GetComponent<Button>()!;
        roll.onClick.Invoke();
        Assert.False(preview.Find("die")!.ActiveSelf);
        TestApp.Until(() => preview.Find("die")!.ActiveSelf, meanwhile: roll.onClick.Invoke);
    }

    [Fact]
    public void Whoever_rolls_dice_whose_file_did_not_arrive_is_told_so()
    {
        const int nowhere = 10_999;
        var dice = Owned(SkinType.Dice)[0];
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (dice, false, false));
        var preview = UIManager.Inst.GetUI(UIDataMgr.UIChooseTheme)!.Node.GetComponentInChildren<SkinPreview>(true)!;
        preview.Show(new SkinItem { skinId = nowhere, skinType = SkinType.Dice });
        TestClient.Settle();
        preview.Node.Find("roll")!.GetComponent<Button>()!.onClick.Invoke();
        TestApp.Until(static () => Scene.FindComponent<Toast>() != null);
    }

    /// <summary>The host has no file of them.</summary>
    [Fact]
    public void Looks_that_come_with_the_game_are_tried_on_without_a_download()
    {
        foreach (var id in (int[])[ConstValue.DEFAULT_DICE_SKINID, ConstValue.DEFAULT_CHESS_SKINID, ConstValue.DEFAULT_BUBBLE_SKINID, ConstValue.DEFAULT_PELMAR_SKIN])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (ThemeManager.Inst.GetSkinData(id)!, false, false));
            TestClient.Settle();
        }
        client.AssertNothingFailed(LogType.Warning);
    }

    [Fact]
    public void The_banner_over_a_shelf_leads_to_the_kiln()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        var shelf = UIManager.Inst.GetUI(UIDataMgr.UIGameTheme)!.Node;
        TestApp.Until(() => shelf.GetComponentsInChildren<ThemeBannerItem>().Any());
        Pointer.Tap(shelf.GetComponentsInChildren<ThemeBannerItem>().First().Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIFusion));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Three_parts_melt_into_parts_of_another_skin(bool waits)
    {
        var owned = Owned(SkinType.Dice).Find(static skin => skin.SkinConfig?.count > 1)!.skinId;
        client.Server.Play((LocalServer.Purse purse) =>
            purse.Give(PlayerData.Inst.id, "parts", LocalServer.Reason.Bought, new LocalServer.Amount(GoodsKind.SkinParts, owned, 4), LocalServer.Amount.Coins(5000)));
        HallNet.Inst.SendFlushCurrency();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        Hand.Tap(UIDataMgr.UIThemeStore, "m_fusion");
        TestApp.Until(() => UIManager.Inst.GetUI(UIDataMgr.UIFusion) != null && ThemeManager.Inst.GetSkinData(owned)!.currentFragmentCount == 4);
        var coins = PlayerData.Inst.gold;
        foreach (var _ in (int[])[1, 2])
            Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIFusion)!.Node.GetComponentsInChildren<FusionItemWidget>().First().Node);
        Assert.Equal(2, UIManager.Inst.GetUI(UIDataMgr.UIFusion)!.Node.GetComponentsInChildren<FusionSiteWidget>().Count(static site => site.skinItem != null));
        Hand.Tap(UIDataMgr.UIFusion, "btn_quick_select");
        // His parts wait for whoever has to buy coins first.
        Hand.Tap(UIDataMgr.UIFusion, "Gold/btn_add");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.Tap(UIDataMgr.UIFusion, "btnSyn");
        Hand.Tap(UIDataMgr.UITripleMsgBox, "btn_ok");
        if (!waits)
            Hand.Tap(UIDataMgr.UIFusion, "Close");
        TestApp.Until(() => UIManager.Inst.GetUI(UIDataMgr.UIGetObject) != null && PlayerData.Inst.gold == coins - 3000);
        TestApp.Until(() => ThemeManager.Inst.AllSkins.Sum(static skin => skin.currentFragmentCount) == 4 - 3 + 10);
    }

    [Fact]
    public void The_kiln_opens_also_while_the_line_to_the_hall_is_away()
    {
        var me = PlayerData.Inst.id;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        Hand.See(UIDataMgr.UIThemeStore, "m_fusion");
        HallNet.Inst.WebSocket.DisConnect();
        TestApp.Until(() => !client.Server.Play((LocalServer.OnlinePlayers online) => online.Has(me)));
        Pointer.Tap(Hand.Part(UIDataMgr.UIThemeStore, "m_fusion")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIFusion));
    }

    [Fact]
    public void A_tap_beside_the_parts_folds_them_away_until_a_place_before_the_kiln_is_tapped()
    {
        FusionLogic.Inst.OpenKiln();
        Hand.See(UIDataMgr.UIFusion, "node_frags");
        Pointer.Tap(Hand.Part(UIDataMgr.UIFusion, "kiln")!);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIFusion, "node_frags"));
        Hand.Tap(UIDataMgr.UIFusion, "node_put_on/empty");
        Hand.See(UIDataMgr.UIFusion, "node_frags");
    }

    [Fact]
    public void A_kiln_that_is_open_when_the_week_ends_shows_the_skin_of_the_next_one()
    {
        FusionLogic.Inst.OpenKiln();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIFusion));
        var before = Hand.Text(UIDataMgr.UIFusion, "limited/row/name");
        client.Server.Advance(TimeSpan.FromDays(7));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
        EventManager.Inst.DayBegan.Invoke();
        TestApp.Until(() => Hand.Text(UIDataMgr.UIFusion, "limited/row/name") != before);
        Assert.NotEqual(LocalizationManager.GetLocalizationData(IDSUIDefine.EXPIRED), Hand.Text(UIDataMgr.UIFusion, "limited/row/time"));
    }

    [Fact]
    public void All_skins_that_can_come_out_of_a_fire_drift_by()
    {
        FusionLogic.Inst.OpenKiln();
        Hand.Tap(UIDataMgr.UIFusion, "btn_exit");
        TestApp.Run(1);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIFusion)!.Node.FindBelow("rows")![0]);
        var skins = Hand.Part(UIDataMgr.UIFusion, "LoopView")!.GetComponent<List>()!;
        var unseen = skins.Shown.Max(static skin => skin.Index) + 1;
        TestApp.Run(10);
        Assert.True(skins.Shown.Min(static skin => skin.Index) >= unseen);
    }

    [Fact]
    public void Whoever_looks_at_what_is_only_lent_reads_for_how_long_before_he_pays()
    {
        const int Melon = 10_005, Royal = 10_004;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PELMAR, null));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGameTheme, "goTimeLimit/txtTimeLimit") == "30\u00A0days");
        TestApp.Run(1);
        Hand.Draw("shelf");
        foreach (var (skin, time) in (IEnumerable<(int, string)>)[(Melon, "30\u00A0days"), (Royal, "")])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (ThemeManager.Inst.GetSkinData(skin)!, false, false));
            Hand.See(UIDataMgr.UIChooseTheme, "txtDesc");
            Assert.Equal(time, Hand.Text(UIDataMgr.UIChooseTheme, "goTimeLimit/time"));
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIChooseTheme);
        }
    }

    /// <summary>He needs them when its time is over.</summary>
    [Fact]
    public void Parts_of_what_is_only_lent_are_not_to_spare()
    {
        const int Lent = 13006;
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "lent", LocalServer.Reason.Mail,
            new LocalServer.Amount(GoodsKind.Boards, Lent, For: TimeSpan.FromDays(7)), new LocalServer.Amount(GoodsKind.SkinParts, Lent, 30)));
        SkinLogic.Inst.SendSkinRequest();
        TestApp.Until(static () => ThemeManager.Inst.GetSkinData(Lent) is { isUnlock: true, currentFragmentCount: 30 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (ThemeManager.Inst.GetSkinData(Lent)!, false, false));
        Hand.See(UIDataMgr.UIChooseTheme, "goTimeLimit");
        Hand.See(UIDataMgr.UIChooseTheme, "parts/toGo");
        Assert.False(Hand.Shows(UIDataMgr.UIChooseTheme, "txtFlag"));
        Hand.Draw("lent");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChooseTheme);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFusion);
        Hand.Tap(UIDataMgr.UIFusion, "btn_quick_select");
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
    }

    [Fact]
    public void The_kiln_is_paid_once_and_gives_what_has_come_out_though_the_answer_got_lost()
    {
        const string Melt = VornaSwagger.VornaSwaggerProtocal.SkinFragmentComposed;
        const int Price = 3000;
        var owned = Owned(SkinType.Dice).Find(static skin => skin.SkinConfig?.count > 1)!.skinId;
        client.Server.Play((LocalServer.Purse purse) =>
            purse.Give(PlayerData.Inst.id, "parts", LocalServer.Reason.Bought, new LocalServer.Amount(GoodsKind.SkinParts, owned, 3), LocalServer.Amount.Coins(Price)));
        TestClient.Settle();
        var coins = client.CoinsOf(PlayerData.Inst.id);
        List<VornaSwagger.FragmentComposeRewardModel>? rewards = null;
        EventManager.Inst.FusionSuccess += come => rewards = come;
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(Melt));
        FusionLogic.Inst.RequestFusionComposed(1, [owned, owned, owned]);
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(Melt));
        TestApp.Until(() => rewards is { Count: 1 });
        Assert.Equal(coins - Price, client.CoinsOf(PlayerData.Inst.id));
    }

    [Fact]
    public void The_hall_marks_the_way_to_a_free_pack_until_it_was_taken()
    {
        const string mark = "Left/Chest/dot";
        var data = TimeLimitedActivitiesLogic.Inst.LogicData;
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => data.CanTakeFree && Hand.Shows(UIDataMgr.UIMain, mark));
        TimeLimitedActivitiesLogic.Inst.SendGetGiftPack(data.Packs[0]);
        TestApp.Until(() => !data.CanTakeFree);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && !Hand.Shows(UIDataMgr.UIMain, mark));
    }

    [Fact]
    public void The_buyer_chooses_whose_parts_he_gets_from_a_pack()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "diamonds", LocalServer.Reason.Bought, LocalServer.Amount.Diamonds(200)));
        HallNet.Inst.SendFlushCurrency();
        var data = TimeLimitedActivitiesLogic.Inst.LogicData;
        var told = new List<bool>();
        EventManager.Inst.OnFrozenStatus += told.Add;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILimitedTimeGiftBag);
        // The hall may have asked before; he takes it once the window has its own answer.
        TestApp.Until(() => data.Packs.Count == 4 && told.Contains(true) && PlayerData.Inst.diamond >= 200);
        TimeLimitedActivitiesLogic.Inst.SendGetGiftPack(data.Packs[0]);
        TestApp.Until(() => !data.CanTakeFree);
        Assert.Equal([true, false], told.Distinct());

        var pack = data.Packs[1];
        var chosen = pack.detailConfig!.TakeLast(3).Reverse().ToList();
        data.Choose(pack, chosen);
        Assert.Equal(chosen, data.ChoiceOf(pack));
        TimeLimitedActivitiesLogic.Inst.SendGetGiftPack(pack);
        TestApp.Until(() => chosen.TrueForAll(static skin => ThemeManager.Inst.GetSkinData(skin.skinId)!.currentFragmentCount >= 5));
        TestApp.Until(() => data.Packs[1].buyNum == 1);
    }

    [Fact]
    public void Of_a_pack_he_gets_parts_of_skins_that_he_lacks_unless_he_chooses_others()
    {
        var data = TimeLimitedActivitiesLogic.Inst.LogicData;
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
        TestApp.Until(() => data.Packs.Count == 4);
        var own = data.ChoiceOf(data.Packs[1])[0];
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "a skin", LocalServer.Reason.Bought, new LocalServer.Amount((GoodsKind)own.skinType, own.skinId)));
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
        TestApp.Until(() => !data.ChoiceOf(data.Packs[1]).Exists(skin => skin.skinId == own.skinId));
    }

    [Fact]
    public void A_pack_that_was_paid_last_week_holds_what_was_chosen_then()
    {
        const int product = 370, choice = 0b111_000_000;
        var data = TimeLimitedActivitiesLogic.Inst.LogicData;
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
        TestApp.Until(() => data.Packs.Count == 4);
        var pack = data.Packs[3];
        LocalServer.Sale Pay()
        {
            var order = new LocalServer.PreOrder(1, PlayerData.Inst.id, product, pack.id, choice, pack.packId);
            var sale = new LocalServer.Sale(PlayerData.Inst.id, client.Server.Play((LocalServer.Products products) => products.Find(product)!), new VornaSwagger.GoogleOrderValidateV2ParamModel(), order);
            client.Server.Play((LocalServer.Happenings happenings) => happenings.Tell(sale));
            return sale;
        }
        bool CanBuy()
        {
            var week = client.Server.Play((LocalServer.ServerClock clock) => clock.Today.Week.DayNumber);
            var order = new LocalServer.PreOrder(1, PlayerData.Inst.id, product, pack.id, choice, week);
            var purchase = new LocalServer.Purchase(PlayerData.Inst.id, client.Server.Play((LocalServer.Products products) => products.Find(product)!), order, Waiting: 0);
            client.Server.Play((LocalServer.Happenings happenings) => happenings.Tell(purchase));
            return purchase.Refusal == null;
        }

        client.Server.Advance(TimeSpan.FromDays(7));
        Assert.Equal(pack.detailConfig!.Skip(6).Take(3).Select(static skin => skin.skinId), Pay().Goods.Select(static amount => amount.Id));
        Assert.True(CanBuy());
        pack = new() { id = pack.id, packId = pack.packId + 7 };
        Pay();
        Assert.False(CanBuy());
    }
}
