/*
 * Measures a player's page, his long lists of records and likes, and the making of a picture to
 * share. Methods marked Moving get a stage, bring the game to the right page and leave a callback
 * in EachFrame that keeps something scrolling. Methods marked Measured make a stage of their own,
 * act once and return the slowest frame that followed. Both kinds begin with EnterHall, which,
 * like Slowest, also serves the benchmarks of rankings and maps.
 */
using System.Numerics;
using Game;
using Game.Hall.PlayerInfo;
using GameHall;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>Who somebody is, with all that moves on his page, and long lists of what was booked and who likes him.</summary>
static class Profiles
{
    const int GreatCover = 30_006, Unicorn = 31_003, GoldenHall = 32_003, FirstMoving = 100_018;

    /// <summary>
    /// Looked up anew at each use, so it can be read only once the page has been shown.
    /// </summary>
    static Node Page => UIManager.Inst.GetUI(UIDataMgr.UIPlayerInfoPage)!.Node;

    [Moving("a page in its looks", HasNews = true)]
    static void Looks(Stage stage)
    {
        EnterHall(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Page.GetComponentInChildren<PlayerCover>()!.Show(GreatCover);
        Page.GetComponentInChildren<PlayerAdornment>()!.Show(Unicorn);
        Page.GetComponentInChildren<StyleGroup>()!.LoadTheme(GoldenHall, false);
        Page.GetComponentInChildren<HeadFrameCtrl>()!.PlayFrame(FirstMoving);
        stage.Wait(3);
        var view = Page.GetComponentInChildren<ScrollView>()!;
        // The direction turns every second, so even a short page keeps moving: at 4.3 s the rest
        // is 0.3 and it goes by 900, at 5.3 s it is 1.3 and it goes by -900.
        stage.EachFrame = () => view.Velocity = new Vector2(0, Clock.Time % 2 < 1 ? 900 : -900);
    }

    [Measured("somebody's page opens")]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        EnterHall(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        // The tap below needs a widget of the top three, which is there only when the ranking has
        // lines.
        stage.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIMedalRank)!.Node.GetComponentInChildren<List>()!.Shown.Count > 0);
        stage.Wait(2);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMedalRank)!.Node.GetComponentInChildren<RankTop3Widget>()!.Node);
        return [new Figure("slowest frame", Slowest(stage, 3), 50)];
    }

    [Moving("10,000 records scroll", HasNews = true, IsLong = true)]
    static void Records(Stage stage)
    {
        EnterHall(stage);
        var records = GameHallMgr.Inst!.GameInfoMgr!;
        var isTold = false;
        // The server's own answer must not come later and replace them.
        records.GetPlayerRecordInfo(ConsumeRecordType.CoinOther, _ => isTold = true);
        stage.Until(() => isTold);
        var known = new ConsumeRecordResponseV2 { consumeRecordType = ConsumeRecordType.CoinOther, lastGetRecordTime = TimeHelper.ServerMilliseconds };
        // One record a minute, the newest first. Every third is a loss: number 3 changes -3,
        // number 4 changes 40.
        known.consumeRecords.AddRange(Enumerable.Range(0, 10_000).Select(static number => new ConsumeRecord
        {
            exchangeType = 1 + number % 9,
            Timestamp = TimeHelper.ServerMilliseconds - number * 60_000L,
            changeAmount = number % 3 == 0 ? -number : number * 10,
            afterChangedAmount = 1_000_000 - number,
        }));
        records.KeepRecords(known);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
        stage.Wait(1);
        var list = UIManager.Inst.GetUI(UIDataMgr.UIRecordInfo)!.Node.GetComponentInChildren<List>()!;
        // The list shows only part of the records. Its last line holds the button for more, so
        // each round goes there, taps it and waits until the count has grown.
        while (list.Count < 10_000)
        {
            var count = list.Count;
            list.MoveTo(count - 1);
            stage.Wait(0.5);
            Pointer.Tap(list.Node.GetComponentInChildren<RecordEnd>()!.Node.FindBelow("btnMore")!);
            stage.Until(() => list.Count > count);
        }
        // Loading has left the list at its end, where there is nothing further to scroll to.
        list.MoveTo(0);
        Scroll(stage, list);
    }

    [Moving("5,000 likes scroll", HasNews = true, IsLong = true)]
    static void Likes(Stage stage)
    {
        EnterHall(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILike);
        stage.Wait(2);
        // The likes are handed straight to whoever listens to the event, so the page has to be
        // open by now.
        EventManager.Inst.LikeListUpdate.Invoke([.. Enumerable.Range(0, 5000).Select(static number => new LikesPlayerShowInfoItem
        {
            playerShowInfo = new PlayerShowInfo { Idx = 5000 + number, nikeName = $"Player {number}", Level = 1 + number % 60, vipLevel2 = number % 4 },
            Timestamp = TimeHelper.ServerMilliseconds - number * 60_000L,
        })]);
        Scroll(stage, UIManager.Inst.GetUI(UIDataMgr.UILike)!.Node.GetComponentInChildren<List>()!);
    }

    /// <summary>Whatever is celebrated goes on meanwhile.</summary>
    [Measured("a picture to share is made")]
    static IEnumerable<Figure> Picture()
    {
        using var stage = new Stage();
        EnterHall(stage);
        PlayerData.Inst.LastWinMoney = 4000;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.Win, true));
        stage.Wait(3);
        // The node is found by this very spelling.
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIShareTools)!.Node.FindBelow("ohterButton")!);
        return [new Figure("slowest frame", Slowest(stage, 2), 16)];
    }

    /// <summary>
    /// Returns only when GameInfoMgr exists, which Records uses without asking.
    /// </summary>
    internal static void EnterHall(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        stage.Until(static () => GameHallMgr.Inst?.GameInfoMgr != null);
        stage.Wait(3);
    }

    static void Scroll(Stage stage, List list) => stage.EachFrame = () => list.View.Velocity = new Vector2(0, 2500);

    /// <summary>
    /// Drives the frames itself until the seconds are over, so call it right after the act to be
    /// measured. Frames of 12.34, 48.06 and 20 ms give 48.1; without any frame it is 0.
    /// </summary>
    internal static double Slowest(Stage stage, double seconds)
    {
        var slowest = 0.0;
        for (var end = Clock.Time + seconds; Clock.Time < end;)
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        return Math.Round(slowest, 1);
    }
}
