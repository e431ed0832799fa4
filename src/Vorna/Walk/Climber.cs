using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Climber
{
    static readonly TimeSpan week = TimeSpan.FromDays(7);

    /// <summary>Somebody has had a good week: he finds himself in the rankings and in his league, and moves up when it ends. Then there is a race.</summary>
    [Way]
    public static async Task Climb(Walker me)
    {
        await me.Go("hall");
        me.Server!.Play((Accounts accounts) =>
        {
            accounts.AddExperience(PlayerData.Inst.id, 1_300);
            return true;
        });
        Win(me, 40_000);
        HallNet.Inst.SendFlushCurrency();
        await me.Until("the first place", static () => PlayerData.Inst.m_globalRank > 0);
        await me.Tap("global");
        await me.See(UIDataMgr.UIRankEnterNew, "the rankings", static () => Scene.FindComponent<RankEnterItemNew>() != null);
        await Look(me, UIDataMgr.UIRankGlobalJoy, 1);
        await Look(me, UIDataMgr.UIRankFriend, 2);
        await Look(me, UIDataMgr.UIRankLegendStar, 3);
        await Look(me, UIDataMgr.UIRankGlobalJoy, 5, "joy makers");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRankEnterNew);

        await me.Tap("league");
        await me.See(UIDataMgr.UILeague, "the group", static () => Scene.FindComponent<RankItemNew>() != null);
        await me.Tap("prizes");
        await me.See(UIDataMgr.UILeagueRule);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILeagueRule);
        await me.Tap("Divisinos");
        await me.See(UIDataMgr.UIDivision);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIDivision);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILeague);

        Win(me, 900_000_000);
        var isRace = false;
        GuideManager.Inst.FinishGuide(GuideType.SUPER_STAR_GUIDE);
        for (var weeks = 0; weeks < 4; weeks++)
        {
            me.Server!.Advance(week);
            HallNet.Inst.SendTimeSync();
            if (weeks == 0)
            {
                HallNet.Inst.OnSegSettleRetsRequest();
                await me.See(UIDataMgr.UIRankUp);
                await me.Pause(4);
                await me.See("moved up");
                await me.Tap("mask");
                global::Game.GameHallMgr.Inst!.GameRankMgr.EnterSubRankPanel(1);
                await me.Until("the crown", static () => Scene.FindComponent<RankMoment>() != null);
                await me.Pause(2);
                me.Keep("first in the world");
                UIManager.Inst.DestoryUIForms(UIDataMgr.UIRankGlobalJoy);
            }
            await me.Pause(1);
            if (SuperStarsShine)
                await Look(me, UIDataMgr.UIRankSupernova, 6);
            global::Game.GameHallMgr.Inst!.GameRankMgr.ShowTip();
            await me.Pause(0.5f);
            if (global::Game.GameHallMgr.Inst!.GameRankMgr.ActivityRankShowData?.endTimeSpan > TimeHelper.ServerSeconds)
                await Look(me, UIDataMgr.UIRankActivity, 7);
            LdActivityLogic.Inst.RequestActivityConfig(true);
            await me.Pause(1);
            if (LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig == null || isRace)
                continue;
            isRace = true;
            await Race(me);
        }
    }

    static bool SuperStarsShine => global::Game.GameHallMgr.Inst!.GameRankMgr.SupernovaSettleTime > TimeHelper.ServerSeconds;

    static void Win(Walker me, long prize) => me.Server!.Play((Happenings happenings) =>
    {
        happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(RoomType.Quick, TableMode.Public, 100, []), 1, true, prize));
        return true;
    });

    static async Task Look(Walker me, UIData window, int board, string? name = null)
    {
        Win(me, 500);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGet);
        global::Game.GameHallMgr.Inst!.GameRankMgr.EnterSubRankPanel(board);
        await me.See(window, "the list", static () => Scene.FindComponent<RankItemNew>() != null && Scene.Find("loading") is not { ActiveInHierarchy: true });
        if (name != null)
            me.Keep(name);
        if (board == 1)
        {
            await me.Tap("Jump");
            await me.See("own line");
        }
        UIManager.Inst.DestoryUIForms(window);
    }

    static async Task Race(Walker me)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGet);
        await me.Until("the banner", static () => Scene.FindComponent<LdActivityEntranceItem>() != null);
        me.Keep("race in the hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
        await me.See(UIDataMgr.UILDActivity, "the boats", static () => LdActivityLogic.Inst.ActivityData.Value?.gameRankPlayerInfoes.Count == 4);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        await LetOthersRow(me);
        var race = me.Server!.Play((LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Public, 100, [])))!;
        for (var capture = 0; capture < 13; capture++)
            me.Server.Play((LudoTables _) => race.Score(PlayerData.Inst.id, RaceDeed.Capture));
        await me.Pause(2);
        Pointer.Tap(Scene.Find("rank")!);
        await me.See("boats");
        Pointer.Tap(Scene.Find("rewards_tip")!);
        for (var capture = 0; capture < 7; capture++)
            me.Server.Play((LudoTables _) => race.Score(PlayerData.Inst.id, RaceDeed.Capture));
        await me.See(UIDataMgr.UILDActivitySettle);
        await me.Until("the victory", static () => Scene.FindComponent<RankMoment>() != null);
        await me.Pause(1.8f);
        me.Keep("victory");
        await me.Until("the prize", static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        await me.See("prize of the race");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGetObject);
        await me.See("end of the race");
        await me.Tap("btn_go");
        await me.See(UIDataMgr.UILdActivityNotice);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILdActivityNotice);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILDActivity);
    }

    /// <summary>They row in their evenings: until one of them has come some way, and none has arrived.</summary>
    static async Task LetOthersRow(Walker me)
    {
        static bool IsOnTheWay() => LdActivityLogic.Inst.ActivityData.Value?.gameRankPlayerInfoes.Exists(static boat => boat.Idx != PlayerData.Inst.id && boat.Score > 30) == true;
        for (var hours = 0; hours < 36 && !IsOnTheWay(); hours += 3)
        {
            me.Server!.Advance(TimeSpan.FromHours(3));
            LdActivityLogic.Inst.RequestActivityInfo(true, false);
            await me.Pause(0.3f);
        }
        HallNet.Inst.SendTimeSync();
    }
}
