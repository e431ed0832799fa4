using System.Runtime;
using ChatRoom;
using Game;
using GameHall;
using PelmarStore;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>An evening as people have it: a game, rooms with gifts, the shop, skins, profiles, windows and chats, and all of it again.</summary>
static class Evening
{
    const int Rounds = 3, Rooms = 4, Skins = 40, People = 12, Chats = 5;
    const long FirstRoom = 100_001;
    const int FirstPerson = 900_000_001;

    /// <summary>So long the player looks at the hall before the next round.</summary>
    const double Rest = 35;

    static readonly UIData[] windows =
    [
        UIDataMgr.UISetting, UIDataMgr.UIMail, UIDataMgr.UIBag, UIDataMgr.UILevelReward, UIDataMgr.UIMedalRank, UIDataMgr.UIRankEnterNew,
        UIDataMgr.UISkinBoxNew, UIDataMgr.UILike, UIDataMgr.UIRecordInfo, UIDataMgr.UIFriendRequest, UIDataMgr.UIMedalMyselfWithRank, UIDataMgr.UISelectLudoPublic,
    ];

    /// <summary>Says after each round what the process keeps in memory, server included.</summary>
    public static int Spend(int width)
    {
        Stage.Width = width;
        using var stage = new Stage { IsInLife = true };
        stage.EnterGame("hall").Node.Destroy();
        stage.Until(static () => RoomNet.Inst.Authed);
        for (var round = 1; round <= Rounds; round++)
        {
            Game(stage);
            VisitRooms(stage);
            Shop(stage);
            TrySkins(stage);
            MeetPeople(stage);
            OpenWindows(stage);
            Chat(stage);
            var slowest = stage.Slowest(Rest);
            Console.WriteLine(FormattableString.Invariant($"{Memory} MB after round {round}, of which {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} MB are managed; slowest frame at rest {slowest} ms"));
        }
        return 0;
    }

    static long Memory => Environment.WorkingSet >> 20;

    static void Say(string what)
    {
        if (Environment.GetEnvironmentVariable("EVENING") != null)
            Console.WriteLine($"  {Memory} MB after {what}, {GC.GetTotalMemory(false) >> 20} MB of objects, {Scene.Current.Root.All().Count()} nodes, {JitInfo.GetCompiledMethodCount()} methods compiled");
    }

    static void Game(Stage stage)
    {
        var newcomer = new Node("Newcomer", Stage.Root).AddComponent<Newcomer>();
        stage.Until(() => newcomer.IsThere);
        newcomer.Node.Destroy();
        stage.Wait(3);
        Say("a game");
    }

    static void VisitRooms(Stage stage)
    {
        for (var room = FirstRoom; room < FirstRoom + Rooms; room++)
        {
            UIHelper.EnterChatRoom(room);
            stage.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value && RoomGiftLogic.Inst.LogicData.roomGifts.Value is { HasData: true });
            var gifts = RoomGiftLogic.Inst.LogicData.roomGifts.Value!.GetGifts(GiftTabType.All)!;
            var begin = (int)(room - FirstRoom) * gifts.Count / Rooms;
            for (var number = begin; number < begin + gifts.Count / Rooms; number++)
            {
                Gifts.Give(gifts[number], number);
                stage.Wait(1);
            }
            stage.Wait(2);
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
            stage.Wait(1);
        }
        Say("the rooms");
    }

    static void Shop(Stage stage)
    {
        foreach (var tab in (DiscountTab[])[DiscountTab.Event, DiscountTab.Card])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(tab));
            stage.Wait(2);
        }
        UIManager.Inst.CloseUIForms(UIDataMgr.UIStoreNew);
        stage.Wait(1);
        Say("the shop");
    }

    static void TrySkins(Stage stage)
    {
        SkinLogic.Inst.SendSkinRequest();
        stage.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        foreach (var skin in ThemeManager.Inst.AllSkins.Take(Skins).ToArray())
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, false, false));
            stage.Wait(0.6f);
        }
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
        stage.Wait(1);
        Say("the skins");
    }

    static void MeetPeople(Stage stage)
    {
        for (var person = FirstPerson; person < FirstPerson + People; person++)
        {
            GameHallMgr.Inst!.GameInfoMgr!.ShowPlayerInfo(new BasicPlayerInfoData { PlayerId = person }, update: true);
            stage.Wait(1);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPagePopUp);
        }
        stage.Wait(1);
        Say("twelve profiles");
    }

    static void OpenWindows(Stage stage)
    {
        foreach (var window in windows)
        {
            UIManager.Inst.ShowUIForms(window);
            stage.Wait(1);
            UIManager.Inst.CloseUIForms(window);
            stage.Wait(0.5);
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.BATTLE);
        stage.Wait(1);
        Say("twelve windows");
    }

    static void Chat(Stage stage)
    {
        for (var person = FirstPerson; person < FirstPerson + Chats; person++)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, new PrivateChatData(
                new ChatSessionRecord { sessionId = ChatMsgManager.MakeSessionId(person) }, new MessagePlayer { idx = person, name = $"Friend {person}" }));
            stage.Wait(1);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        }
        stage.Wait(1);
        Say("five chats");
    }
}
