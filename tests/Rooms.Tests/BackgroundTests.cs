using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>The owner of a room buys what stands behind its seats.</summary>
public sealed class BackgroundTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static ChatBackgroundData Data => BackgroundLogic.Inst.LogicData;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static Sprite? Shown => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<BackgroundBehavior>(true)!.Node.Find("image")!.GetComponent<Image>()!.Sprite;

    [Fact]
    public void What_he_chooses_for_his_own_room_is_not_shown_in_the_one_where_he_is()
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, new Amount(GoodsKind.RoomBackgrounds, GoodsCatalogue.FirstBackground + 4)));
        Door.Furnish();
        TestApp.Until(() => CRPlazaLogic.Inst.LogicData.MyRoom.Value != null);
        Door.Enter(100_001);
        BackgroundLogic.Inst.UseSkin(new Web.RoomBackground { Id = 4 });
        TestApp.Until(() => Data.usingID == 4);
        TestApp.Run(0.5);
        const long OfTheHouse = 2;
        Assert.Equal(OfTheHouse, Data.ShownHere);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_comes_into_a_room_whose_background_went_with_the_royal_level_of_its_owner_sees_the_classic_one()
    {
        TestClient.LogIn();
        var room = Door.Furnish();
        var royal = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomBackgrounds).First(static good => good.Royal > 0)).Id - GoodsCatalogue.FirstBackground;
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.Background = royal);
        Door.Enter(room);
        Assert.Equal(0, Data.ShownHere);
    }

    [Fact]
    public void What_comes_with_the_game_has_its_name_in_the_language_of_now()
    {
        TestClient.LogIn();
        Assert.Equal("Classic", Ask());
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        Assert.Equal(LocalizationManager.GetLocalizationData("classic"), Ask());

        static string Ask()
        {
            Data.mineChatBackground.Clear();
            BackgroundLogic.Inst.RequestMineBackground();
            TestApp.Until(static () => Data.mineChatBackground.Count > 0);
            return Data.mineChatBackground[0].data.Name;
        }
    }

    [Fact]
    public void A_sale_that_ends_today_is_over_tomorrow()
    {
        TestClient.LogIn();
        Assert.Equal((true, 499), Offer());
        client.Server.Advance(TimeSpan.FromDays(1));
        Assert.Equal((false, 699), Offer());

        static (bool, int) Offer()
        {
            var isThere = false;
            BackgroundLogic.Inst.RequestBackgroundShop(0, _ => isThere = true);
            TestApp.Until(() => isThere);
            var stage = Data.Get(4L)!;
            return (stage.isBuyTimeLimit, stage.payPrice);
        }
    }

    [Fact]
    public void Whoever_puts_up_one_of_the_last_of_his_own_finds_the_others_where_they_were()
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Enumerable.Range(1, 10).Select(static number => new Amount(GoodsKind.RoomBackgrounds, GoodsCatalogue.FirstBackground + number))));
        Door.Furnish();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
        TestApp.Until(static () => Data.mineChatBackground.Count > 9);
        UIManager.Inst.GetUI(UIDataMgr.UIBackgroundList)!.Node.GetComponentInChildren<TabGroup>()!.index = 1;
        var list = Hand.Part(UIDataMgr.UIBackgroundList, "m_PanelMine/view")!.GetComponent<List>()!;
        TestApp.Until(() => list.Shown.Count > 0);
        TestClient.Settle();
        list.MoveToEnd();
        TestApp.Run(1);
        var (first, place) = (list.Shown[0].Index, list.View.Offset);
        Assert.True(first > 0);
        Hand.Tap(() => list.Shown[^1].Node.FindBelow("btn_Use"));
        TestApp.Until(static () => Data.usingID > 0);
        TestClient.Settle();
        Assert.Equal((first, place), (list.Shown[0].Index, list.View.Offset));
    }

    [Fact]
    public void While_its_picture_is_on_its_way_none_shows_that_of_another()
    {
        using var pictures = new PictureServer();
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
        TestApp.Until(static () => Data.count == 10 && Scene.FindComponent<BackgroundSkinItem>() != null);
        var card = Scene.FindComponent<BackgroundSkinItem>()!;
        var picture = card.Node.FindBelow("img_icon")!.GetComponent<Image>()!;
        TestApp.Until(() => picture.Sprite != null);
        card.Show(new ChatBackgroundSkinGoods(new Web.RoomBackground { Id = 9, Name = "Other", SmallUrl = pictures.AddPicture("/other.png", 40, 40) }));
        Assert.Null(picture.Sprite);
        TestApp.Until(() => picture.Sprite != null);
    }

    [Fact]
    public void While_the_picture_of_a_room_is_on_its_way_none_shows_that_of_another()
    {
        using var pictures = new PictureServer();
        TestApp.Start();
        var image = new Node("room", Scene.Current.Root).AddComponent<Image>();
        var room = image.Node.AddComponent<RoomPicture>();
        room.Show(pictures.AddPicture("/first.png", 40, 40));
        TestApp.Until(() => image.Sprite != null);
        room.Show(pictures.AddPicture("/second.png", 40, 40));
        Assert.Null(image.Sprite);
        TestApp.Until(() => image.Sprite != null);
    }

    [Fact]
    public void Whoever_looks_at_it_when_its_sale_ends_sees_the_usual_price()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
        TestApp.Until(static () => Data.count == 10);
        EventManager.Inst.OnBackgroundSkinItemClick.Invoke(4);
        Hand.See(UIDataMgr.UIBackgroundList, "TimeLimint");
        Assert.StartsWith("499", Hand.Text(UIDataMgr.UIBackgroundList, "price/text_number"));
        client.Server.Advance(client.Server.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) + TimeSpan.FromSeconds(2));
        TestApp.Run(4);
        Assert.StartsWith("699", Hand.Text(UIDataMgr.UIBackgroundList, "price/text_number"));
    }

    [Fact]
    public void Whoever_thinks_about_it_until_its_sale_has_ended_is_asked_for_the_usual_price()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(2000)));
        TestApp.Until(static () => PlayerData.Inst.diamond >= 2000);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
        TestApp.Until(static () => Data.count == 10);
        EventManager.Inst.OnBackgroundSkinItemClick.Invoke(4);
        Hand.Tap(UIDataMgr.UIBackgroundList, "btn_buy");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        Assert.Equal("499", Price());
        var before = PlayerData.Inst.diamond;
        client.Server.Advance(client.Server.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) + TimeSpan.FromSeconds(2));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => Price() == "699");
        Assert.Equal(before, PlayerData.Inst.diamond);

        static string Price() => Hand.Text(UIDataMgr.UIYesAndNoTips2, "MoneyComponent/text_number");
    }

    /// <summary>His tap was on its way when the day ended.</summary>
    [Fact]
    public void Whoever_buys_it_in_the_last_moment_of_its_sale_pays_what_he_has_read()
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(2000)));
        var before = Diamonds();
        client.Server.Advance(client.Server.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) + TimeSpan.FromSeconds(0.5));
        var isDone = false;
        BackgroundLogic.BuyRoomBackground(4, reply => isDone = reply?.Succ == BackgroundLogic.Done);
        TestApp.Until(() => isDone);
        Assert.Equal(before - 499, Diamonds());

        long Diamonds() => client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
    }

    [Fact]
    public void It_is_bought_tried_shown_to_everybody_and_gone_when_its_days_are_over()
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(2000)));
        var own = Door.Furnish();
        Door.Enter(own);
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
        TestApp.Until(() => Data.count == 10 && Data.mineChatBackground.Count == 1);
        Hand.See(UIDataMgr.UIBackgroundList, "BackgroundItem1");
        EventManager.Inst.OnBackgroundSkinItemClick.Invoke(4);
        Hand.See(UIDataMgr.UIBackgroundList, "btn_buy");
        TestApp.Until(() => Hand.Part(UIDataMgr.UIBackgroundList, "item/img_icon")!.GetComponent<Image>()!.Sprite != null);
        Hand.Tap(UIDataMgr.UIBackgroundList, "btn_equipment");
        Hand.See(UIDataMgr.UIBackgroundList, "Panel_test_equipment");
        Hand.Tap(UIDataMgr.UIBackgroundList, "Panel_test_equipment");
        var before = PlayerData.Inst.diamond;
        Hand.Tap(UIDataMgr.UIBackgroundList, "btn_buy");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(() => Data.mineChatBackground.Count == 2);
        TestApp.Until(() => PlayerData.Inst.diamond == before - 499);
        Hand.See(UIDataMgr.UIGetObject, "Panel");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGetObject);

        BackgroundLogic.Inst.UseSkin(Data.mineChatBackground[1].data);
        TestApp.Until(() => Data.usingID == 4 && Shown != null);
        Assert.Equal("4", Wait(() => ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo)).Background);
        UIManager.Inst.GetUI(UIDataMgr.UIBackgroundList)!.Node.GetComponentInChildren<TabGroup>()!.index = 1;
        Hand.See(UIDataMgr.UIBackgroundList, "btn_Useing");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBackgroundList);
        Hand.See(UIDataMgr.UIChatRoom, "seats");

        // With nobody there, three days take no time. He is back for the last minutes.
        client.AssertNothingFailed();
        ben.Dispose();
        client.StayAway(TimeSpan.FromDays(3) - TimeSpan.FromMinutes(5));
        client.Open("first");
        TestClient.LogIn();
        Door.Enter(own);
        TestApp.Until(() => Data.usingID == 4 && Shown != null);
        client.Server.Advance(TimeSpan.FromMinutes(6));
        TestApp.Until(() => Data.usingID == 0 && Shown == null);
        client.AssertNothingFailed();
    }
}
