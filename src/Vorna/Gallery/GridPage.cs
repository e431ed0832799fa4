using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A thousand numbers in a grid.</summary>
public sealed class @demo : Component
{
    const int Numbers = 1000;

    ScrollCircleHelper? cells;

    protected override void OnStarted()
    {
        cells = new ScrollCircleHelper(Node, Node.Parent!.Find("Image")!, static () => new Test());
        cells.Clear();
        for (var number = 1; number <= Numbers; number++)
            cells.Add(number);
        cells.Start();
    }

    protected override void OnDestroyed() => cells?.OnDestroy();
}

/// <summary>Marks what is only tried.</summary>
public sealed class UnitTests : Component;

/// <summary>A cell with a number.</summary>
public sealed class Test : ItemBase
{
    public override void InitComponents()
    {
    }

    public override void InitEvents()
    {
    }

    public override void UpdateView(object data) => _self.Find<Text>("Text")!.Content = Convert.ToString(data, CultureInfo.InvariantCulture) ?? "";
}
