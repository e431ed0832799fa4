using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class TouchTests
{
    readonly List<string> told = [];
    readonly EventTriggerListener touch;

    public TouchTests()
    {
        TestApp.Start();
        var node = new Node("spot", Scene.Current.Root) { SizeDelta = new Vector2(200, 200) };
        node.AddComponent<TouchArea>();
        touch = EventTriggerListener.Get(node);
        touch.onClick = _ => told.Add("click");
        touch.onRealUp = _ => told.Add("up");
    }

    static void Tap(int times, double pause = 0.1)
    {
        for (var i = 0; i < times; i++)
        {
            Pointer.Tap(Vector2.Zero);
            TestApp.Run(pause);
        }
    }

    [Theory]
    [InlineData(1, "click")]
    [InlineData(2, "double")]
    [InlineData(3, "double click")]
    public void A_second_tap_makes_a_double_one(int taps, string heard)
    {
        touch.onRealUp = null;
        touch.onDoubleClick = _ => told.Add("double");
        Tap(taps);
        TestApp.Run(0.5);
        Assert.Equal(heard, string.Join(' ', told));
    }

    [Fact]
    public void A_press_that_lasts_is_told_once_and_is_no_tap()
    {
        var over = 0f;
        touch.RegisterLongClick(_ => told.Add("long"));
        touch.RegisterLongPress((_, seconds) => over = seconds);
        Pointer.Down(Vector2.Zero);
        TestApp.Run(0.3);
        Assert.Empty(told);
        TestApp.Run(0.7);
        Pointer.Up(Vector2.Zero);
        Assert.Equal(["long"], told);
        Assert.Equal(0.65, over, 0.05);
        Tap(1);
        Assert.Equal(["long", "up", "click"], told);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_floats_makes_room_for_what_stands_there_already(bool rightToLeft)
    {
        Direction.RightToLeft = rightToLeft;
        var floating = new Node("floating", Scene.Current.Root) { SizeDelta = new Vector2(100, 100) };
        floating.AddComponent<TouchArea>();
        var place = floating.AddComponent<DragAndAdsorb>();
        place.checkOtherPosition = () => new Vector2(place.Reach.X, 0);
        foreach (var side in (float[])[-300, 300])
        {
            Hand.Drag(floating.Position, new Vector2(side, 0) - floating.Position);
            TestApp.Run(0.5);
            Assert.Equal(side > 0, floating.Position.X > 0);
            Assert.Equal(side > 0, Math.Abs(floating.Position.Y) >= 50);
        }
    }

    [Fact]
    public void What_floats_and_is_let_go_in_the_very_middle_knows_at_which_side_it_rests()
    {
        var floating = new Node("floating", Scene.Current.Root) { SizeDelta = new Vector2(100, 100) };
        floating.AddComponent<TouchArea>();
        var place = floating.AddComponent<DragAndAdsorb>();
        Hand.Drag(Vector2.Zero, new Vector2(0, 200));
        TestApp.Run(0.5);
        Assert.Equal(floating.AnchoredPosition.X > 0 ? DragAndAdsorb.Direction.Right : DragAndAdsorb.Direction.Left, place.direction);
    }
}
