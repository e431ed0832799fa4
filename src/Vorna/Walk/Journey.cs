using System.Globalization;
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna;

/// <summary>The journey round the world.</summary>
static class Journey
{
    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static bool HasArrived => UITravel.Current?.Controller.travelState is TravelState.Arriving or TravelState.WaitingClock;

    static bool IsIdle => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    /// <summary>Somebody sets out, spins, drives to his first stop, buys what he goes on, and looks round.</summary>
    [Way]
    public static async Task Road(Walker me)
    {
        await Enter(me);
        me.Server?.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "walk", Reason.Welcome, new Amount(GoodsKind.TravelCrystals, Count: 5000)));
        for (var spin = 0; spin < 3; spin++)
        {
            await Tap(me, "btn_spin");
            await me.Pause(0.5f);
            me.Keep("the reels turn");
            await me.Until("the end of the spin", static () => IsIdle);
            me.Keep("a spin");
        }
        await Tap(me, "btn_driving");
        await me.See("cars");
        Keys.Press("Escape");
        await Upgrade(me, 1);

        if (Data.TravelInfo.CurrentSpotId == 0)
        {
            me.Server?.Advance(TimeSpan.FromMinutes(5));
            HallNet.Inst.SendTimeSync();
            await CheckIn(me);
        }
        await Tap(me, "btn_menu");
        await me.See("menu");
    }

    /// <summary>Somebody who has never travelled is led: energy, a shield, better shoes, a bomb, a thief, and his first stop.</summary>
    [Way(IsNew = true, InRealTime = true)]
    public static async Task Learn(Walker me)
    {
        await me.Tap("btn_ok");
        await me.See(UIDataMgr.UIHallGameGuideTip);
        await me.Tap("Close");
        await FirstEvening.Follow(me, "99100");
        await me.Tap("Travel");
        await me.See(UIDataMgr.UIWelcomeTravel);
        for (var page = 2; page <= 3; page++)
        {
            await me.Tap("btnRight");
            await me.See("welcome");
        }
        await me.Tap("Close");
        await FirstEvening.Follow(me, "20101");
        Stay(me);
        await me.Tap("the light", static () => UIManager.Inst.GetUI<UITutorial>()?.Node.Find("mask"));
        await Obey(me, "20102", "btn_spin");
        await me.Until("the first crystals", static () => IsIdle);
        await me.Tap("btn_spin");
        await FirstEvening.Follow(me, "20201");
        await me.Tap("the light", static () => UIManager.Inst.GetUI<UITutorial>()?.Node.Find("mask"));
        await Obey(me, "20202", "btn_spin");
        await me.Until("the end of the spin", static () => IsIdle);
        await me.Tap("btn_spin");
        await Obey(me, "20501", "btnUpgrade");
        await me.Until("better shoes", static () => Data.TravelCarLv == 1);
        Stay(me);
        await me.See("better shoes");
        await me.Tap("btn_spin");
        await Obey(me, "20401", "bomb");
        await me.See(UIDataMgr.UIAttackRewardResult);
        await me.Tap("btnOk");
        await me.Until("the own road", static () => IsIdle);
        await me.Tap("btn_spin");
        await me.Until("more energy", static () => IsIdle && !UITravel.Current!.Controller.IsDropping);
        await me.Tap("btn_spin");
        await Obey(me, "20301", "btnStealCrosshair1");
        await Grope(me, 2, 3);
        Move(me, static traveller => traveller with { Distance = int.MaxValue });
        VornaTravelLogic.Inst.RequestTravelInfo();
        await CheckIn(me);

        // Some of them travel too.
        me.Server?.Play((Friendships friendships) => ComputerPlayers.Everybody.Take(10).ToList().ForEach(friend => friendships.Join(PlayerData.Inst.id, friend)));
        await Spin(me, SlotMachineItemType.Bomb);
        await Obey(me, "20602", "btn_friend");
        await me.See("friends");
        Keys.Press("Escape");
        await Throw(me);
    }

    /// <summary>However long the lessons take, he doesn't arrive in the middle of them.</summary>
    static void Stay(Walker me) => Move(me, static traveller => traveller with { Distance = 0, Since = traveller.Since + 3_600_000 });

    static void Move(Walker me, Func<Traveller, Traveller> to) => me.Server?.Play((Travellers road) => road.Keep(to(road.Find(PlayerData.Inst.id)!)));

    static async Task Obey(Walker me, string step, string control)
    {
        await FirstEvening.Follow(me, step);
        await me.Tap(control);
    }

    /// <summary>Somebody throws a bomb at another car and sends a thief to a third one. In real time: on a fast server a slow thief comes too late.</summary>
    [Way(InRealTime = true)]
    public static async Task Raids(Walker me)
    {
        await Enter(me);
        await Raid(me, SlotMachineItemType.Bomb, async () =>
        {
            await Aim(me);
            me.Keep("a bomb for somebody");
            await Throw(me);
        });
        await Raid(me, SlotMachineItemType.Mascot, async () =>
        {
            await me.Until("a thief", static () => UITravel.Current!.Controller.pvpState == TravelPvpState.WaitingSteal);
            await me.Pause(1);
            me.Keep("a thief");
            await Grope(me, 1, 2, 3);
        });
        await me.See("home again");
    }

    /// <summary>When his line breaks the raid is over, and he gets back what it cost: he begins anew.</summary>
    static async Task Raid(Walker me, SlotMachineItemType with, Func<Task> raid)
    {
        TaskCompletionSource? newLine = null;
        EventManager.Inst.GatewayConnected.AddListener(() => newLine?.TrySetResult());
        Task first;
        do
        {
            newLine = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            await me.Until("the own road", static () => IsIdle);
            await Spin(me, with);
            first = await Task.WhenAny(raid(), newLine.Task);
        }
        while (first == newLine.Task);
        await first;
    }

    static async Task Grope(Walker me, params int[] places)
    {
        foreach (var place in places)
        {
            await me.Until("an answer", static () => !UITravel.Current!.Controller.WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseMascot));
            await me.Tap($"btnStealCrosshair{place}");
            await me.Pause(0.7f);
            me.Keep($"he gropes {place}");
        }
        await me.See(UIDataMgr.UIAttackRewardResult);
        await me.Tap("btnOk");
        await me.Until("the own road", static () => IsIdle);
    }

    /// <summary>
    /// Two friends with good cars, one of whom reads Arabic. The first bomb meets a shield, the second a car; its owner looks on, mends it and pays it back.
    /// </summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Neighbours(Walker me)
    {
        await me.Go("hall");
        me.BringSpeaker("ar", Neighbour, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("somebody who wants to be a friend", static () => GameData.Inst.m_friendRequestList.Count > 0);
        var friend = GameData.Inst.m_friendRequestList[0];
        Equip(me.Server!, PlayerData.Inst.id);
        Equip(me.Server!, friend.Idx);
        me.Server!.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Shields(1)));
        HallNet.Inst.AgreeAddFriend(friend.Idx, friend);
        await me.Until("the friend", () => GameData.Inst.IsFriend(friend.Idx, false));
        await SetOut(me);
        await me.Until("his friend on the road", () => me.Server.Play((GatewayPlayers players) => players.Has(friend.Idx, GatewayGame.Travel)));
        await me.Pause(3);
        await Bomb(me, "btn_friend", "friends");
        await Bomb(me, "btn_friend", "friends again");
        await me.Until("his friend's revenge", static () => Data.carFaultLevel > 0);
        await LookOn(me, "paid back");
    }

    static async Task Neighbour(Walker me)
    {
        await me.Go("hall");
        var friend = int.Parse(me.Words[0], CultureInfo.InvariantCulture);
        HallNet.Inst.SendAddFriendMsgRequestByIdx(friend);
        await me.Until("the friend", () => GameData.Inst.IsFriend(friend, false));
        await SetOut(me);
        await me.Until("a bomb", static () => Data.GetProp(SlotMachineItemType.Shield) == 0);
        await LookOn(me, "a shield holds");
        await me.Until("another one", static () => Data.carFaultLevel > 0);
        await LookOn(me, "a car is hit");
        await Tap(me, "btnRepair");
        await me.Until("his car as new", static () => Data.carFaultLevel == 0);
        await me.See("mended");
        await Bomb(me, "btn_revenge", "who owes one");
    }

    /// <summary>He has travelled for long, and the next stop is far.</summary>
    static void Equip(ServerHost server, int player)
    {
        server.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(player) with { Stop = 20, Car = 8, Begun = 0 }));
        server.Play((Purse purse) => purse.Give(player, "walk", Reason.Welcome, Travellers.Crystals(50_000)));
    }

    /// <summary>A bomb for somebody whom he knows.</summary>
    static async Task Bomb(Walker me, string list, string name)
    {
        await Spin(me, SlotMachineItemType.Bomb);
        await Aim(me);
        await me.Tap(list);
        await me.See(name);
        await me.Tap("btnAttack");
        await me.Pause(2);
        await Throw(me);
    }

    static async Task LookOn(Walker me, string name)
    {
        for (var moment = 1; moment <= 3; moment++)
        {
            await me.Pause(0.7f);
            me.Keep($"{name} {moment}");
        }
    }

    static async Task Enter(Walker me)
    {
        await me.Go("hall");
        await SetOut(me);
    }

    static async Task SetOut(Walker me)
    {
        await me.Tap("Travel");
        await me.See(UIDataMgr.UITravel, "the road", static () => IsIdle);
    }

    /// <summary>He drives on all the while. Where he arrives before he gets to something, he checks in first.</summary>
    static async Task Tap(Walker me, string name)
    {
        while (!await me.Tap(name, static () => HasArrived))
            await CheckIn(me);
    }

    static async Task Upgrade(Walker me, int level)
    {
        await Tap(me, "btnUpgrade");
        await me.Until("the next one", () => Data.TravelCarLv == level);
        await me.Pause(1.6f);
        me.Keep($"number {level}");
    }

    /// <summary>The last metres to a stop, and on from there.</summary>
    static async Task CheckIn(Walker me)
    {
        await me.Until("the stop", static () => HasArrived);
        await me.Pause(2);
        me.Keep("nearly there");
        await me.Until("the end of the way", static () => UITravel.Current?.Controller.travelState == TravelState.WaitingClock);
        await me.See("a stop");
        await me.Tap("BtnCheckIn");
        await me.Until("the stamp", static () => Scene.Find("BtnCheckIn") == null);
        await me.Pause(0.7f);
        me.Keep("checked in");
        await me.Until("the next stretch", static () => UITravel.Current?.Controller.travelState == TravelState.Traveling);
        await me.See("on the road again");
    }

    static Task Aim(Walker me) => me.Until("somebody to throw a bomb at",
        static () => Scene.Current.Root.All().Any(static node => node is { Name: "btnAttackCrosshair", ActiveInHierarchy: true }));

    static async Task Throw(Walker me)
    {
        await me.Tap("btnAttackCrosshair");
        await me.Pause(1.1f);
        me.Keep("it hits");
        await me.See(UIDataMgr.UIAttackRewardResult);
        await me.Tap("btnOk");
        await me.Until("the own road", static () => IsIdle);
    }

    static async Task Spin(Walker me, SlotMachineItemType wanted)
    {
        var wishes = UITravel.Current!.WantedItems;
        wishes.Clear();
        wishes.Add(wanted);
        await Tap(me, "btn_spin");
    }
}
