using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>How far something stands from a point in one part of the screen.</summary>
public sealed class AreaOffsetData
{
    [Bind] public int areaNum = 1;
    [Bind] public Vector2 offset = Vector2.Zero;
}

/// <summary>
/// Puts its target beside a point, on the side where there is room. The screen has six parts: 1 to 3 below and 4 to 6 above, from left to right.
/// </summary>
public sealed class RegionalPositionCorrection : Component
{
    [Bind] readonly Node target = null!;
    [Bind] readonly List<AreaOffsetData> offsetData = [];

    /// <summary>Gives the part in which the point lies, or −1 when it is not on the screen; then nothing moves.</summary>
    public int UpdatePosition(Vector2 position)
    {
        var area = GetAreaNumber(position);
        if (area > 0 && offsetData.Find(data => data.areaNum == area) is { } beside)
            target.Position = position + beside.offset;
        return area;
    }

    public static int GetAreaNumber(Vector2 position)
    {
        var screen = Scene.Current.Root.Rect;
        var place = (position - screen.Min) / screen.Size;
        if (place.X < 0 || place.X > 1 || place.Y < 0 || place.Y > 1)
            return -1;
        return (place.Y >= 0.5f ? 4 : 1) + (place.X >= 2 / 3f ? 2 : place.X >= 1 / 3f ? 1 : 0);
    }
}

/// <summary>Gives wide screens a place and a size of their own.</summary>
public sealed class PadPosFixer : Component
{
    [Bind] readonly Vector2 m_oriPos;
    [Bind] readonly Vector2 m_padPos;
    [Bind] readonly float m_oriScale = 1;
    [Bind] readonly float m_padScale = 1;
    [Bind] readonly bool m_fixPos = true;
    [Bind] readonly bool m_fixScale = true;

    protected override void OnStarted()
    {
        if (m_fixPos)
            Node.AnchoredPosition = GameConfigs.IsPad ? m_padPos : m_oriPos;
        if (m_fixScale)
            Node.Scale = new Vector2(GameConfigs.IsPad ? m_padScale : m_oriScale);
    }
}

/// <summary>Grows on very tall screens.</summary>
public sealed class AutoScaler : Component
{
    protected override void OnCreated()
    {
        if (GameConfigs.UIScale >= 1)
            Node.Scale = new Vector2(GameConfigs.UIScale);
    }
}

/// <summary>Spreads the few cells of a single row over its whole width.</summary>
public sealed class GridRelayoutSpacing : Component
{
    [Bind] readonly float offset;

    Vector2 oldSpacing;

    Grid Cells => GetComponent<Grid>()!;

    protected override void OnCreated() => oldSpacing = Cells.Gaps;

    public void Do()
    {
        var count = Node.Children.Count(static cell => cell.ActiveSelf);
        Cells.Gaps = count > Cells.Columns ? oldSpacing : oldSpacing with { X = offset + (Node.Size.X - Cells.Cell.X * count) / (count + 1) };
    }
}

/// <summary>One of the places that a node goes to in turn.</summary>
public sealed class ChangingRectData
{
    [Bind] public Vector2 pos = Vector2.Zero;
    [Bind] public Vector2 scale = Vector2.One;
}

/// <summary>Goes from place to place, again and again.</summary>
public sealed class AutoChangingRect : Component
{
    [Bind] readonly bool m_isAuto = true;
    [Bind] readonly float m_perTime = 2;
    [Bind] readonly List<ChangingRectData> m_datas = [];
    [Bind] int m_startIndex;

    protected override void OnStarted()
    {
        if (m_isAuto)
            StartChangingRect(m_perTime);
    }

    public void StartChangingRect(float delayTime) => Every(delayTime, m_perTime, ChangingRect);

    void ChangingRect()
    {
        if (m_datas.Count == 0)
            return;
        m_startIndex = (m_startIndex + 1) % m_datas.Count;
        (Node.LocalPosition, Node.Scale) = (m_datas[m_startIndex].pos, m_datas[m_startIndex].scale);
    }
}

/// <summary>Stays where another node is, or glides after it.</summary>
public sealed class TransformFollower : Component
{
    [Bind] Node? target = null;
    [Bind] readonly bool smooth;
    [Bind] readonly float speed = 5;
    [Bind] readonly bool targetDisableMiss;

    public void SetTarget(Node? next) => target = next;

    protected override void OnUpdate()
    {
        if (target.Alive() is not { } followed || targetDisableMiss && !followed.ActiveInHierarchy)
        {
            target = null;
            return;
        }
        Node.Position = Vector2.Lerp(Node.Position, followed.Position, smooth ? Math.Clamp(speed * Clock.FrameTime, 0, 1) : 1);
    }
}

/// <summary>Can be dragged about the screen, keeps away from its edges, and is found again where it was left.</summary>
public sealed class DragObjectPrefs : Component, IBeginDrag, IDrag
{
    [Bind] readonly Node? target = null;
    [Bind] readonly float left;
    [Bind] readonly float right;
    [Bind] readonly float top;
    [Bind] readonly float bottom;
    [Bind] readonly string key = "";

    Node Dragged => target ?? Node;

    protected override void OnStarted()
    {
        if (key.Length > 0 && Read(PlayerPrefs.GetString(key)) is { } place)
            Dragged.AnchoredPosition = place;
        if (!Scene.Current.Root.Rect.Contains(Dragged.Position))
            Dragged.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnDestroyed()
    {
        if (key.Length > 0)
            PlayerPrefs.SetString(key, string.Create(CultureInfo.InvariantCulture, $"({Dragged.AnchoredPosition.X:F2}, {Dragged.AnchoredPosition.Y:F2})"));
    }

    static Vector2? Read(string text) => text.Trim('(', ')').Split(',') is [var x, var y]
        && float.TryParse(x, CultureInfo.InvariantCulture, out var across) && float.TryParse(y, CultureInfo.InvariantCulture, out var up) ? new Vector2(across, up) : null;

    public void OnBeginDrag(PointerEvent pointer)
    {
    }

    public void OnDrag(PointerEvent pointer)
    {
        var screen = Scene.Current.Root.Rect;
        Dragged.Position = Vector2.Clamp(pointer.Position, screen.Min + new Vector2(left, bottom), screen.Max - new Vector2(right, top));
    }
}
