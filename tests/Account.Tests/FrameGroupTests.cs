using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class FrameGroupTests
{
    [Fact]
    public void The_last_row_hides_its_empty_cells()
    {
        App.Restart();
        var row = new Node("row", Scene.Current.Root);
        var cells = Enumerable.Range(0, 3).Select(i => new Node($"{i}", row).AddComponent<FrameItem>()).ToArray();
        row.AddComponent<FrameGroup>().LoadFrame([.. Enumerable.Range(1, 5).Select(id => new OrnamentsFaceItem { FId = id })], 1, 5);
        Assert.Equal([4, 5, null], cells.Select(cell => cell.Frame?.FId));
        Assert.Equal([false, true, false], cells.Select(cell => cell.IsOn));
        Assert.Equal([Vector2.One, Vector2.One, Vector2.Zero], cells.Select(cell => cell.Node.Scale));
    }
}
