using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>A sign on a reel. While the reel runs it is seen blurred.</summary>
public sealed class SlotMachineItemWidget : Component
{
    static readonly string[] names = ["10", "j", "q", "k", "a", "plane", "dice", "wild", "scatter", "freeze"];
    static readonly string[] paths = [.. names.Select(static name => $"Textures/Look/s-{name}")], blurredPaths = [.. names.Select(static name => $"Textures/Look/s-{name}-blur")];

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtMum = null!;
    [Bind] readonly Node imgMask = null!;

    SlotSymbol _slotMachineItemType;
    bool _isBlur;

    /// <summary>Its place on the strip, counted from below.</summary>
    public int Index { get; set; }

    public Vector2 OriginPos { get; private set; }

    public Vector2 MoveTargetPos { get; private set; }

    /// <summary>It has fallen to where it belongs.</summary>
    public bool AniFinish { get; private set; }

    public SlotSymbol GetSymbol => _slotMachineItemType;

    public static Sprite? PictureOf(SlotSymbol symbol, bool blur = false) => Pictures.Load((blur ? blurredPaths : paths)[(int)symbol]);

    /// <param name="useOld">Keeps its sign.</param>
    /// <param name="rate">What a frozen sign is worth.</param>
    public void UpdateIcon(SlotSymbol symbol, bool blur, bool useOld = false, int rate = -1)
    {
        if (useOld && blur == _isBlur)
            return;
        _isBlur = blur;
        if (!useOld)
            _slotMachineItemType = symbol;
        var hasRate = _slotMachineItemType == SlotSymbol.SymScatter2 && !blur && rate > 0;
        txtMum.Node.SetActive(hasRate);
        imgMask.SetActive(hasRate);
        if (hasRate)
            txtMum.Content = rate.ToString(CultureInfo.InvariantCulture);
        icon.Sprite = PictureOf(_slotMachineItemType, blur);
        icon.Node.SetActive(true);
    }

    public void SetEmpty() => icon.Node.SetActive(false);

    public void SetMoveTargetPosition(float offset)
    {
        OriginPos = Node.AnchoredPosition;
        MoveTargetPos = OriginPos with { Y = OriginPos.Y - offset };
        AniFinish = false;
    }

    public void MoveToPosition(Vector2 pos) => Node.AnchoredPosition = pos;

    public void SetFinished() => AniFinish = true;
}
