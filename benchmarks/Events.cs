using System.Numerics;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>The tab of events and the gold pass, as full as they can be.</summary>
static class Events
{
    [Moving("the tab of events scrolls", HasNews = true)]
    static void Tab(Stage stage)
    {
        Profiles.EnterHall(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        stage.Wait(3);
        Scroll(stage, Stage.Root.FindBelow("UIEventsNode") ?? Stage.Root);
    }

    [Moving("a gold pass with all its levels scrolls", HasNews = true)]
    static void Pass(Stage stage)
    {
        Profiles.EnterHall(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        stage.Wait(3);
        Scroll(stage, UIManager.Inst.GetUI(UIDataMgr.UIEventPass)!.Node);
    }

    static void Scroll(Stage stage, Node page)
    {
        // Frames come faster here than in life, but the answer that brings the list doesn't.
        stage.Until(() => ListOf(page) != null);
        var view = ListOf(page)!;
        var speed = 2000;
        stage.EachFrame = () =>
        {
            if (view.VerticalPosition is <= 0.05f or >= 0.95f)
                speed = view.VerticalPosition >= 0.95f ? 2000 : -2000;
            view.Velocity = new Vector2(0, speed);
        };
    }

    static ScrollView? ListOf(Node page) => page.GetComponentsInChildren<ScrollView>().FirstOrDefault(static view => view.Vertical);
}
