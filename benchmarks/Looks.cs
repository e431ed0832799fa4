/*
 * Measures what players' own looks cost: moving head frames at a table, a long shelf of skins, a
 * chest that opens over and over, and the memory that previews of skins leave behind. The first
 * three set up a screen and return, and Shelf and Chest leave an EachFrame that keeps it moving.
 * Previews runs its own stage and returns a figure. Shelf and Previews wait for the dice skins
 * before they read the lists.
 */
using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Benchmarks;

/// <summary>Players who have brought something of their own.</summary>
static class Looks
{
    /// <summary>From here on frames move.</summary>
    const int FirstMoving = 100_018, Moving = 4;

    /// <summary>Four frames that twinkle, and dice, pieces and a board that players have brought.</summary>
    [Moving("four players in their looks", HasNews = true)]
    static void Table(Stage stage)
    {
        stage.EnterGame("table", wishes: ["player4", "toggleQuick"]).Goal = "home";
        var frames = Stage.Root.GetComponentsInChildren<HeadFrameCtrl>().Where(static frame => frame.Node.ActiveInHierarchy).ToArray();
        // Places 0 to 3 get frames 100018 to 100021; place 4 would start at 100018 again.
        foreach (var (place, frame) in frames.Index())
            frame.PlayFrame(FirstMoving + place % Moving);
        stage.Until(() => Array.TrueForAll(frames, static frame => frame.GetComponentInChildren<Skeleton>() is { IsPlaying: true }));
    }

    /// <summary>All skins on one shelf, more than once.</summary>
    [Moving("300 skins scroll", HasNews = true, IsLong = true)]
    static void Shelf(Stage stage)
    {
        stage.EnterGame("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, null);
        stage.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        stage.Wait(2);
        var shelf = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!;
        var all = ThemeManager.Inst.AllSkins.ToArray();
        // Goes on from what the shelf already holds: with 20 there and 50 skins in all, 280 are
        // added, and the skins repeat after every 50.
        for (var i = 0; shelf.Count < 300; i++)
            shelf.Add(all[i % all.Length]);
        EventManager.Inst.onThemeSorted.Invoke();
        var view = UIManager.Inst.GetUI(UIDataMgr.UIGameTheme)!.Node.FindBelow("m_list")!.GetComponent<ScrollView>()!;
        var way = 2500;
        stage.EachFrame = () =>
        {
            // The way changes only at the ends; in between it keeps its value, and the velocity is
            // set in each frame so that the list doesn't slow down.
            if (view.VerticalPosition is <= 0 or >= 1)
                way = view.VerticalPosition <= 0 ? -2500 : 2500;
            view.Velocity = new Vector2(0, way);
        };
    }

    /// <summary>Rays, sparks and flying rewards, again and again.</summary>
    [Moving("a chest opens", Opens = true, HasNews = true)]
    static void Chest(Stage stage)
    {
        stage.EnterGame("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        stage.Wait(2);
        var opening = UIManager.Inst.GetUI(UIDataMgr.UISkinBoxNew)!.Node.FindBelow("opening")!.GetComponent<ChestOpening>()!;
        // Zero lets the chest open in the first frame; after that it opens once in four seconds.
        var next = 0d;
        stage.EachFrame = () =>
        {
            if (Clock.Time < next)
                return;
            next = Clock.Time + 4;
            opening.Hide();
            opening.Play(new SkinChestModel { type = 4 },
            [
                new() { rewardType = (int)LocalAssetType.Frag, rewardId = 10004, rewardCount = 12, rewardValueQuality = 4, rewardRaiseType = 2 },
                new() { rewardType = (int)LocalAssetType.Coin, rewardCount = 4500 },
                new() { rewardType = (int)LocalAssetType.Diamond, rewardCount = 15 },
            ]);
        };
    }

    /// <summary>Ten skins, one after the other, each in its real player; what they took is given back.</summary>
    [Measured("ten skins are tried")]
    static IEnumerable<Figure> Previews()
    {
        using var stage = new Stage();
        stage.EnterGame("hall");
        SkinLogic.Inst.SendSkinRequest();
        stage.Until(static () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        SkinItem[] skins = [.. ((SkinType[])[SkinType.Dice, SkinType.Theme]).SelectMany(static type => ThemeManager.Inst.GetSkinItemList(type)!.Take(5))];
        Try();
        Try();
        // Two rounds come before the baseline, so that what is loaded once and kept isn't counted,
        // only the growth over the next two rounds.
        var before = Kept();
        Try();
        Try();
        return [new Figure("memory kept", Math.Max(0, Math.Round((Kept() - before) / 1_048_576.0, 1)), 8, "MB")];

        void Try()
        {
            foreach (var skin in skins)
            {
                UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, false, false));
                stage.Wait(0.6f);
            }
            UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
            stage.Wait(1);
        }

        static long Kept()
        {
            // The first collection finds objects with finalizers, the wait lets these run and
            // release native memory, and the second collection frees the objects themselves. The
            // working set covers native memory too, which the size of the managed heap would miss.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            return Environment.WorkingSet;
        }
    }
}
