using System.Numerics;

namespace Vorna.Engine.Tests;

public class LayoutTests
{
    public LayoutTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    static Node Box<T>(float width, float height, params Vector2[] sizes) where T : LayoutGroup, new()
    {
        var box = new Node("box", Scene.Current.Root) { SizeDelta = new Vector2(width, height) };
        box.AddComponent<T>().Gap = 10;
        foreach (var size in sizes)
            new Node("child", box) { SizeDelta = size };
        return box;
    }

    /// <summary>Left edge, distance of the upper edge from the box's, width, height.</summary>
    static (float, float, float, float) Place(Node node)
    {
        var parent = node.Parent!.Rect;
        var corner = node.LocalPosition + node.Rect.Min - parent.Min;
        return (corner.X, parent.Height - corner.Y - node.Size.Y, node.Size.X, node.Size.Y);
    }

    [Theory]
    [InlineData("", 20, 120, 40)]
    [InlineData("center top", 70, 170, 5)]
    [InlineData("right bottom", 120, 220, 75)]
    public void A_row_puts_children_beside_each_other(string align, float first, float second, float top)
    {
        var box = Box<HBox>(300, 120, new Vector2(90, 40), new Vector2(60, 40));
        box.GetComponent<HBox>()!.Padding = new Padding(20, 5, 20, 5);
        box.GetComponent<HBox>()!.Align = align;
        Scene.Current.Step();

        Assert.Equal((first, top, 90, 40), Place(box[0]));
        Assert.Equal((second, top, 60, 40), Place(box[1]));
    }

    [Fact]
    public void Room_that_is_left_goes_to_flexible_children_and_hidden_ones_take_none()
    {
        var box = Box<VBox>(100, 300, new Vector2(50, 40), new Vector2(50, 40), new Vector2(50, 40));
        var middle = box[1].AddComponent<LayoutElement>();
        (middle.FlexibleHeight, middle.FlexibleWidth) = (1, 1);
        Scene.Current.Step();
        Assert.Equal((0, 50, 100, 200), Place(box[1]));

        box[0].SetActive(false);
        Scene.Current.Step();
        Assert.Equal((0, 0, 100, 250), Place(box[1]));
    }

    [Fact]
    public void Children_that_have_grown_make_room_for_those_that_come_later()
    {
        var box = Box<HBox>(410, 50, new Vector2(80, 40), new Vector2(80, 40));
        foreach (var child in box.Children)
            child.AddComponent<LayoutElement>().FlexibleWidth = 1;
        box[1].SetActive(false);
        Scene.Current.Step();
        Assert.Equal(410, box[0].Size.X);

        box[1].SetActive(true);
        Scene.Current.Step();
        Assert.Equal((200, 200), (box[0].Size.X, box[1].Size.X));
    }

    [Fact]
    public void Boxes_in_boxes_grow_with_their_content_in_the_same_frame()
    {
        var outer = Box<VBox>(0, 0);
        outer.SizeFromContent = true;
        var inner = new Node("inner", outer) { SizeFromContent = true };
        inner.AddComponent<HBox>().Gap = 5;
        var first = new Node("first", inner) { SizeDelta = new Vector2(40, 30) };
        new Node("second", inner) { SizeDelta = new Vector2(40, 30) };
        new Node("below", outer) { SizeDelta = new Vector2(20, 20) };
        Scene.Current.Step();
        Assert.Equal(new Vector2(85, 60), outer.Size);

        first.SizeDelta = new Vector2(100, 50);
        Scene.Current.Step();
        Assert.Equal(new Vector2(145, 80), outer.Size);
        Assert.Equal((105, 10, 40, 30), Place(inner[1]));
    }

    [Fact]
    public void A_grid_breaks_by_its_width_and_a_stretched_box_follows_its_parent_in_the_same_frame()
    {
        var window = new Node("window", Scene.Current.Root) { SizeDelta = new Vector2(330, 500) };
        var grid = new Node("grid", window) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        grid.AddComponent<Grid>().Gap = 10;
        for (var i = 0; i < 4; i++)
            new Node("cell", grid);
        Scene.Current.Step();
        Assert.Equal((0, 110, 100, 100), Place(grid[3]));

        window.SizeDelta = new Vector2(440, 500);
        Scene.Current.Step();
        Assert.Equal((330, 0, 100, 100), Place(grid[3]));
    }

    [Fact]
    public void A_sleeping_tree_is_laid_out_on_request()
    {
        var box = new Node("box") { SizeFromContent = true };
        box.AddComponent<HBox>();
        new Node("child", box) { SizeDelta = new Vector2(70, 20) };
        LayoutRebuilder.Now(box);
        Assert.Equal(new Vector2(70, 20), box.Size);
    }
}
