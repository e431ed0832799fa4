using System.Reflection;
using ChatRoom;
using SlotMachine;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>A page that another one has covered goes on as before when it comes back. New pages of the catalogue are looked at by themselves.</summary>
public sealed class CoveredPageTests : IDisposable
{
    /// <summary>They lead away at once, cover others only for a moment, are never covered, or close when there is no table.</summary>
    static readonly UIData[] apart = [UIDataMgr.UIPrivateMatching, UIDataMgr.UIStart, UIDataMgr.UIMain, UIDataMgr.UINavBar, UIDataMgr.UITopestCollider, UIDataMgr.UILudo, UIDataMgr.UIMedalRank, UIDataMgr.UIChatRoom, UIDataMgr.UIFrozenMarquee];

    const double Frame = 0.1;

    const int Looks = 4;

    static readonly NullabilityInfoContext Nullability = new();

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static IEnumerable<(UIData Data, NullabilityInfo Type)> Catalogue => typeof(UIDataMgr).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(static entry => entry.GetValue(null) is UIData data && !apart.Contains(data)).Select(static entry => ((UIData)entry.GetValue(null)!, Nullability.Create(entry)));

    /// <summary>Those that need nothing to be opened with.</summary>
    internal static IEnumerable<UIOpening> Pages => Catalogue.Where(static page => ClassOf(page.Data) is not { } type || typeof(FixedUIBase).IsAssignableFrom(type) || typeof(MainUIBase).IsAssignableFrom(type)).Select(Open).Where(static opening => opening.Data != null);

    /// <summary>Also what only lies over a page.</summary>
    internal static IEnumerable<UIOpening> Openable => Catalogue.Select(Open).Where(static opening => opening.Data != null);

    static Type? ClassOf(UIData window) => typeof(UIPrizeQuiz).Assembly.GetType($"Vorna.{window.name}");

    static UIOpening Open((UIData Data, NullabilityInfo Type) page) => page switch
    {
        var (data, _) when data == UIDataMgr.UISlotMachine => UIDataMgr.UISlotMachine.With(TimeHelper.ServerSeconds + 3600),
        var (data, type) when type.GenericTypeArguments is [] => data,
        var (data, type) when type.GenericTypeArguments[0].ReadState == NullabilityState.Nullable => (UIOpening)data.GetType().GetMethod("With")!.Invoke(data, [null])!,
        _ => default,
    };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_page_goes_on_as_before_when_it_comes_back(bool isInRoom)
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        if (isInRoom)
        {
            UIHelper.EnterChatRoom(100_001);
            TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        }
        var ended = Pages.Where(page => page.Data.flag == nameof(UIChatRoom) == isInRoom).SelectMany(Lost).ToArray();
        Assert.True(ended.Length == 0, string.Join("\n", ended));
        client.AssertNothingFailed();
    }

    public static TheoryData<string> Forms => [UIDataMgr.UISignatureEdit.name, UIDataMgr.UIFeedBack.name, UIDataMgr.UIReport.name, UIDataMgr.UISendBarrage.name];

    [Theory]
    [MemberData(nameof(Forms))]
    public void What_he_was_writing_when_a_page_took_its_place_is_there_when_he_comes_back_to_it(string form)
    {
        TestClient.LogIn();
        var window = Catalogue.First(page => page.Data.name == form).Data;
        Open();
        var field = UIManager.Inst.GetUI(window)!.Node.GetComponentsInChildren<InputField>().MaxBy(static field => field.Multiline)!;
        field.Content = "Half a";
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Assert.False(UIManager.Inst.ExistUI(window));
        Open();
        Assert.Equal("Half a", field.Content);

        // What he has closed himself he has done with.
        UIManager.Inst.CloseUIForms(window);
        Open();
        Assert.Equal("", field.Content);

        void Open() => UIManager.Inst.ShowUIForms(window == UIDataMgr.UIReport ? UIDataMgr.UIReport.With(new(1234, ReportModule.GAME)) : window);
    }

    public static TheoryData<string> Sent => [VornaSwaggerProtocal.FeedbackMsgAdd, VornaSwaggerProtocal.SendReport];

    [Theory]
    [MemberData(nameof(Sent))]
    public void What_has_arrived_since_a_page_took_its_place_is_not_there_to_be_sent_again(string path)
    {
        TestClient.LogIn();
        UIOpening form = path == VornaSwaggerProtocal.SendReport ? UIDataMgr.UIReport.With(new(1234, ReportModule.GAME)) : UIDataMgr.UIFeedBack;
        UIManager.Inst.ShowUIForms(form);
        var window = UIManager.Inst.GetUI(form.Data)!.Node;
        var field = window.GetComponentsInChildren<InputField>().First(static field => field.Multiline);
        window.GetComponentInChildren<ReportItemWidget>()?.toggle.IsOn = true;
        field.Content = "All of it";
        client.Server.Play((LateAnswers late) => late.Hold(path));
        Vorna.Engine.Pointer.Tap((window.FindBelow("submit") ?? window.FindBelow("SendBtn"))!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        client.Server.Play((LateAnswers late) => late.Release(path));
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        UIManager.Inst.ShowUIForms(form);
        Assert.Equal("", field.Content);
    }

    static readonly Dictionary<string, (UIData Table, Action Begin)> games = new()
    {
        ["the cards"] = (UIDataMgr.UIGambling, static () => GamblingLogic.Inst.StartGame()),
        ["bingo"] = (UIDataMgr.UIBingo, SeekBingo),
    };

    static void SeekBingo()
    {
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        Hand.Tap(UIDataMgr.UIBingoMatching, "_startBtn");
    }

    public static TheoryData<string> Games => [.. games.Keys];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_game_whose_line_has_broken_behind_a_page_says_so_at_once_when_it_comes_back(string game)
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        var (table, begin) = games[game];
        begin();
        TestApp.Until(() => UIManager.Inst.ExistUI(table));
        TestApp.Run(1, Frame);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5, Frame);
        client.StopServer();
        // The next attempt, of which the table would hear, is seconds away then.
        var isTried = false;
        EventManager.Inst.GatewayStartConnect += () => isTried = true;
        TestApp.Until(() => isTried, TestApp.Standstill);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5, Frame);
        Assert.True(UIManager.Inst.ExistUI(table));
        Hand.Draw($"{table} without a line");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGatewayReconnect));
    }

    static readonly Dictionary<string, (UIData Page, string Answer)> late = new()
    {
        ["the league"] = (UIDataMgr.UILeague, "starttip"),
        ["the goal of invitations"] = (UIDataMgr.UIPullNewUsers, "EmptyNode"),
        ["one's own gifts"] = (UIDataMgr.UIPlayerInfoPage, "goGiftEmpty"),
    };

    public static TheoryData<string> Late => [.. late.Keys];

    [Theory]
    [MemberData(nameof(Late))]
    public void What_is_answered_behind_another_page_is_seen_when_it_comes_back(string what)
    {
        var (page, answer) = late[what];
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(page);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(() => Hand.Shows(page, answer));
    }

    [Fact]
    public void What_was_bought_behind_a_page_is_counted_when_it_comes_back()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        TestApp.Run(0.5);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        client.Server.Play((Purse purse) => _ = purse.Give(PlayerData.Inst.id, "bought", Reason.Shop, Amount.Diamonds(777)));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Run(2);
        Assert.Equal(RollingMoney.Write(PlayerData.Inst.diamond), Hand.Text(UIDataMgr.UIThemeStore, "Diamond/text"));
    }

    [Fact]
    public void What_waits_for_the_end_of_a_visit_to_the_shop_waits_also_when_the_shop_is_opened_from_further_on()
    {
        TestClient.LogIn();
        var ends = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD) { CloseAction = () => ends++ });
        Hand.Tap(UIDataMgr.UIStoreNew, "btn_pack");
        Hand.Tap(UIDataMgr.UIThemeStore, "Gold/btn_add");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UIThemeStore, "m_pelmar");
        Assert.Equal(0, ends);
        Hand.Tap(UIDataMgr.UIThemeStore, "Close");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Assert.Equal(1, ends);
    }

    static readonly UIOpening[] boxesOfRooms = [UIDataMgr.UIRoomUpgrade, UIDataMgr.UIRoomUpgradeKnight, UIDataMgr.UIBackgroundList, UIDataMgr.UICRJoinRoom, UIDataMgr.UIGuessedNumber];

    static readonly UIOpening[] boxesOfHall = [UIDataMgr.UIHead, UIDataMgr.UINameEffectEdit, UIDataMgr.UIGameProps.With(false), UIDataMgr.UIDailyBonus_7];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Where_money_runs_short_the_shop_leads_back(bool isInRoom)
    {
        TestClient.LogIn();
        if (isInRoom)
        {
            UIHelper.EnterChatRoom(100_001);
            TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        }
        foreach (var box in isInRoom ? boxesOfRooms : boxesOfHall)
        {
            UIManager.Inst.ShowUIForms(box);
            TestApp.Run(1, Frame);
            UIManager.Inst.AskToStore(MoneyType.DIAMOND);
            Hand.Tap(UIDataMgr.UITripleMsgBox, "btn_ok");
            Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
            TestApp.Run(1, Frame);
            Assert.True(UIManager.Inst.ExistUI(box.Data), box.Data.name);
            UIManager.Inst.CloseUIForms(box.Data);
        }
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_day_that_begins_behind_a_page_is_told_when_it_comes_back()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Run(11);
        var told = 0;
        EventManager.Inst.DayBegan += () => told++;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        Assert.Equal(1, told);
    }

    [Fact]
    public void Rankings_and_terms_that_are_open_when_a_day_begins_are_those_of_the_new_day()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        TestApp.Until(static () => Left.Length > 0);
        var before = Left;
        Sleep();
        TestApp.Until(() => Left != before);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.diamondRank.Value != null);
        var ranking = RoomLogic.Inst.LogicData.diamondRank.Value;
        Sleep();
        TestApp.Until(() => RoomLogic.Inst.LogicData.diamondRank.Value != ranking);
        client.AssertNothingFailed();
    }

    static readonly Dictionary<string, (UIOpening Page, Func<object?> List)> rankings = new()
    {
        ["the cards"] = (UIDataMgr.UIGamblingRank, static () => GamblingLogic.Inst.RankListModel),
        ["the slot machine"] = (UIDataMgr.UISlotMachineRank, static () => SlotMachineLogic.Inst.LogicData.PoolRank),
        ["the journey"] = (UIDataMgr.UITravelRank, static () => VornaTravelLogic.Inst.LogicData.rank3Model.Value),
        ["all travellers"] = (UIDataMgr.UITravelRankDetail.With(TravelRankType.Global), static () => VornaTravelLogic.Inst.LogicData.globalRankModel.Value),
    };

    public static TheoryData<string> Rankings => [.. rankings.Keys];

    [Theory]
    [MemberData(nameof(Rankings))]
    public void A_ranking_that_is_open_when_a_day_begins_is_asked_for_anew(string game)
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed);
        var (page, list) = rankings[game];
        UIManager.Inst.ShowUIForms(page);
        TestApp.Until(() => list() != null);
        TestClient.Settle();
        var old = list();
        Sleep();
        TestApp.Until(() => list() != old);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_league_that_is_open_when_a_day_begins_is_told_anew()
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        client.Open("first");
        ServerTime.Follow(client);
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
        TestApp.Until(static () => Best.Length > 0);
        var before = Best;
        Sleep();
        TestApp.Until(() => Best != before);
        client.AssertNothingFailed();
    }

    /// <summary>What the first of the league has won.</summary>
    static string Best => GameData.Inst.SegRankResponse?.rankItems is [var first, ..] ? $"{first.Player.Idx} {first.winMoneyNew}" : "";

    void Sleep()
    {
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11, Frame);
        client.Server.Advance(TimeSpan.FromDays(1));
    }

    static string Left => Hand.Text(UIDataMgr.UIPullNewUsers, "time/text_time");

    /// <summary>Coins and diamonds can come at any moment, from a friend or for a film.</summary>
    [Fact]
    public void A_page_that_shows_the_balance_follows_it()
    {
        TestClient.LogIn();
        client.LinkPhone();
        Earn(234_567, 76_543);
        var old = Pages.Where(static page => page.Data.flag != nameof(UIChatRoom)).SelectMany(Stale).ToArray();
        Assert.True(old.Length == 0, string.Join("\n", old));
    }

    IEnumerable<string> Stale(UIOpening page)
    {
        UIManager.Inst.ShowUIForms(page);
        TestApp.Run(2, Frame);
        string[] stale = [];
        if (UIManager.Inst.GetUI(page.Data) is { } window)
        {
            string[] balance = [RollingMoney.Write(PlayerData.Inst.gold), RollingMoney.Write(PlayerData.Inst.diamond)];
            var shown = window.Node.GetComponentsInChildren<Text>().Where(text => balance.Contains(text.Content)).ToList();
            Earn(1111, 111);
            TestApp.Run(2, Frame);
            stale = [.. shown.Where(text => balance.Contains(text.Content)).Select(text => $"{page.Data}: {text.Node.Path} still shows {text.Content}, so it doesn't hear of money")];
        }
        UIManager.Inst.DestoryUIForms(page.Data, anim: false);
        TestApp.Run(0.1);
        return stale;
    }

    void Earn(int coins, int diamonds)
    {
        client.Server.Play((Purse purse) => _ = purse.Give(PlayerData.Inst.id, $"earned {PlayerData.Inst.gold}", Reason.Shop, Amount.Coins(coins), Amount.Diamonds(diamonds)));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Run(0.5, Frame);
    }

    static IEnumerable<string> Lost(UIOpening page)
    {
        UIManager.Inst.ShowUIForms(page);
        TestApp.Run(1, Frame);
        string[] lost = [];
        if (UIManager.Inst.GetUI(page.Data) is { CurrentUIType.UIForms_ShowMode: UIFormShowMode.HideOther } window)
        {
            var life = Life.Of(window);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
            // So a private table does.
            MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
            TestApp.Run(0.5, Frame);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
            TestApp.Run(1, Frame);
            // A round that is being drawn keeps its clock for a moment: only what never comes back is lost.
            for (var look = 0; look < Looks && life.Count > 0; look++)
                life.ExceptWith(Life.Of(window));
            lost = [.. life.Select(what => $"{page.Data}, covered and back: no longer {what}")];
        }
        UIManager.Inst.DestoryUIForms(page.Data, anim: false);
        TestApp.Run(0.1);
        return lost;
    }
}
