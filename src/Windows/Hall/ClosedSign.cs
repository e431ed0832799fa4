using System.Numerics;
using System.Reflection;
using Vorna.Engine;

namespace Vorna;

/// <summary>A lock on the way to a window, or to a tab of the hall, that is still to come. It goes by itself when that is there.</summary>
public sealed class ClosedSign : Component
{
    [Bind] readonly string window = "";
    [Bind] readonly MainType tab = MainType.NONE;

    /// <summary>From the upper end corner.</summary>
    [Bind] readonly Vector2 shift = new(-2, 2);

    protected override void OnCreated()
    {
        if (IsOpen)
            return;
        Templates.Create("Blueprints/Widgets/Lock", Node)!.AnchoredPosition = shift;
        foreach (var mark in Node.GetComponentsInChildren<RedDotItem>(withInactive: true).ToArray())
            mark.Node.Destroy();
    }

    public bool IsOpen => tab != MainType.NONE
        ? UIMain.HasTab(tab)
        : UIManager.HasTemplate(typeof(UIDataMgr).GetField(window, BindingFlags.Public | BindingFlags.Static)?.GetValue(null) as UIData
            ?? throw new InvalidOperationException($"there is no window {window}"));
}
