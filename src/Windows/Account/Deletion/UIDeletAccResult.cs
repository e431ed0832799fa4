using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>All that the player would lose.</summary>
public sealed class UIDeletAccResult : DeletionWindow
{
    const int SecondsToRead = 15;

    [Bind] readonly Text tips = null!;
    [Bind] readonly Button Continue = null!;
    [Bind("Continue")] readonly SlowButton wait = null!;
    [Bind] readonly AlphaGroup losses = null!;
    [Bind] readonly Node friends = null!;
    [Bind] readonly Node level = null!;
    [Bind] readonly Node coins = null!;
    [Bind] readonly Node diamonds = null!;
    [Bind] readonly Node frames = null!;
    [Bind] readonly Node skins = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Lead(Continue, UIDataMgr.UIDeletAccSure);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, (_, _) => AskAgain());
        Hear(EventManager.Inst.expChanged, (_, _) => AskAgain());
        Hear(DeletAccResultOp.GEIINFO, ShowLosses);
    }

    protected override void Ask() => HallNet.Inst.SendStopAccountInfoRequest();

    /// <summary>What he has keeps its place until it is known.</summary>
    protected override void UpdateInfo()
    {
        losses.Alpha = 0;
        tips.Content = Say("deletacc12", RedName);
        wait.Wait(SecondsToRead, "deletacc1");
    }

    void ShowLosses(StopAccountInfoResponse all)
    {
        if (losses.Alpha < 1)
            WindowMotion.Fade(losses, losses.Alpha, 1, WindowMotion.DimTime);
        Show(friends, all.friendNum, "lose_friends");
        Show(level, all.Level, "lose_level");
        Show(coins, all.Money, "golds_low");
        Show(diamonds, all.Gold, "diamonds_low");
        Show(frames, all.ornamentNum, "lose_frames");
        Show(skins, all.skinNum, "lose_skins");
    }

    static void Show(Node row, long count, string of)
    {
        row.SetActive(count != 0);
        row.FindBelow("count")!.GetComponent<Text>()!.Content = KestroHelper.OptimizeMoney(count.ToString(CultureInfo.InvariantCulture));
        row.FindBelow("of")!.GetComponent<Text>()!.Content = Say(of, count);
    }
}
