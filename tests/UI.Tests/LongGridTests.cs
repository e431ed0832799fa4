using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>A thousand numbers in a grid that hangs on one of its four sides.</summary>
public sealed class LongGridTests
{
    [Theory]
    [InlineData(0, 1, 1, 1, "1 2 3")]
    [InlineData(0, 0, 1, 0, "1 2 3")]
    [InlineData(0, 0, 0, 1, "1 2 3 4")]
    [InlineData(1, 0, 1, 1, "1 2 3 4")]
    public void It_begins_at_its_side_and_makes_only_what_is_seen(float left, float bottom, float right, float top, string first)
    {
        TestApp.Start();
        var scroll = new Node("scroll", Scene.Current.Root) { SizeDelta = new Vector2(340, 440) };
        scroll.AddComponent<ScrollView>();
        var content = new Node("content", new Node("view", scroll) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }) { AnchorMin = new(left, bottom), AnchorMax = new(right, top) };
        content.AddComponent<Grid>().Gaps = new Vector2(10);
        var made = new List<Cell>();
        var grid = new ScrollCircleHelper(scroll, new Node("cell", Scene.Current.Root) { SizeDelta = new Vector2(100) }, () =>
        {
            made.Add(new Cell());
            return made[^1];
        });
        for (var number = 1; number <= 1000; number++)
            grid.Add(number);
        grid.Start();
        TestApp.Run(0.1);
        var line = made.Where(cell => cell.Shown > 0).GroupBy(static cell => cell._self.Parent).MinBy(static cells => cells.Min(static cell => cell.Shown))!;
        Assert.Equal(first, string.Join(' ', line.Select(static cell => cell.Shown.ToString(CultureInfo.InvariantCulture))));
        var place = scroll.WorldToLocal(line.Key!.LocalToWorld(line.Key.Rect.Centre));
        Assert.True(scroll.Rect.Contains(place), $"{place}");
        Assert.InRange(made.Count, 9, 40);
    }

    sealed class Cell : ItemBase
    {
        public int Shown { get; private set; }

        public override void InitComponents()
        {
        }

        public override void InitEvents()
        {
        }

        public override void UpdateView(object data) => Shown = (int)data;
    }
}
