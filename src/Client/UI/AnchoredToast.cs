using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A text for a bubble that points at a place on the canvas, from above or from below.</summary>
public sealed class AnchoredToast
{
    public enum AnchoredType
    {
        Top = 0,
        Bottom = 1,
    }

    public string text = "";
    public Vector2 anchored;
    public Vector2 size;
    public AnchoredType anchoredType = AnchoredType.Bottom;

    /// <summary>Seconds; 0 keeps it until something else closes it.</summary>
    public int Duration = 1;
}

/// <summary>A tip with a title and optional parts, separated by "|".</summary>
public sealed class ActiveTipsData
{
    public string title = "";
    public string setActiveName = "";
    public Action<Node>? OnActiveObject;
    public Action? OnClose;
}
