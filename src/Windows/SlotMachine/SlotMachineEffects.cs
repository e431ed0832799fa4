using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>What lies over and under the reels: lines that win, and signs that play their part in it.</summary>
public sealed class SlotMachineEffects : SlotMachinePart
{
    /// <summary>The table of lines is made for reels a little narrower than these.</summary>
    const float LineFrom = -14, LineTo = 966, FirstReel = 92, FirstReelOfTable = 86.3f, LineScale = 192 / 187.3f;

    const float BrokenTime = 2;

    const string Animation = "animation";

    [Bind("outlines/blueprint")] readonly Node outlineEffectBlueprint = null!;
    [Bind("broken/blueprint")] readonly Node brokenBlueprint = null!;
    [Bind("lines/all/blueprint")] readonly Node lineBlueprint = null!;
    [Bind("lines")] readonly Animator aniLine = null!;
    [Bind("frozen/blueprint")] readonly Node freezeSlotItemBlueprint = null!;
    [Bind("effects/wild")] readonly Node wildAniBlueprint = null!;
    [Bind("effects/scatter")] readonly Node scatterAniBlueprint = null!;
    [Bind("effects/scatter2")] readonly Node scatter2AniBlueprint = null!;
    [Bind("reels")] readonly Node rtLines = null!;

    NodeStock Lines => field ??= new(lineBlueprint);
    NodeStock Outlines => field ??= new(outlineEffectBlueprint);
    NodeStock Broken => field ??= new(brokenBlueprint);
    NodeStock Frozen => field ??= new(freezeSlotItemBlueprint);
    NodeStock Wilds => field ??= new(wildAniBlueprint);
    NodeStock Scatters => field ??= new(scatterAniBlueprint);
    NodeStock Scatters2 => field ??= new(scatter2AniBlueprint);

    public void ShowLines(IReadOnlyList<SymbolReward>? lines)
    {
        foreach (var line in lines ?? [])
            ShowLine(line.patternId);
    }

    public void ShowLine(int line)
    {
        var node = Lines.Take();
        List<Vector2> points = [.. SlotLineHelper.GetLinePoses(line).Select(static point => point with { X = (point.X - FirstReelOfTable) * LineScale + FirstReel })];
        (points[0], points[^1]) = (points[0] with { X = LineFrom }, points[^1] with { X = LineTo });
        node.GetComponent<UILineRenderer>()!.points = points;
        var inner = node.Find("inner")!.GetComponent<UILineRenderer>()!;
        inner.points = points;
        inner.Color = SlotLineHelper.GetLineColor(line);
    }

    public void HideLines() => Lines.ReturnAll();

    public void LineBlink(bool flag) => aniLine.SetBool("Blink", flag);

    public void LineNoAni() => aniLine.SetTrigger("AllBlink");

    Node Show(NodeStock stock, int col, int row)
    {
        var node = stock.Take();
        node.AnchoredPosition = GetSymbolPos(col, row);
        return node;
    }

    /// <param name="isRepeat">It moves as long as it is shown.</param>
    public void ShowWild(SlotPosition pos, bool isRepeat)
    {
        var node = Show(Wilds, pos.Col, pos.Row);
        node.Find("SpineOutline")!.SetActive(!isRepeat);
        node.Find("Spine")!.GetComponent<Animator>()!.Play(isRepeat ? "repeated" : Animation);
    }

    public void HideWilds() => Wilds.ReturnAll();

    public void ShowScatterAni(int col, int row) => Show(Scatters, col, row).Find("Spine")!.GetComponent<Animator>()!.Play(Animation);

    public void HideScatters() => Scatters.ReturnAll();

    public void ShowScatter2Ani(int col, int row, int multi)
    {
        var node = Show(Scatters2, col, row);
        node.Find("Spine")!.GetComponent<Animator>()!.Play(Animation);
        node.FindBelow("TxtNum")!.GetComponent<Text>()!.Content = multi.ToString(CultureInfo.InvariantCulture);
    }

    public void HideScatter2Effects() => Scatters2.ReturnAll();

    public void ShowOutlineEffect(int col, int row) => Show(Outlines, col, row);

    public void HideOutlineEffects() => Outlines.ReturnAll();

    /// <summary>A frozen sign stays where it was found.</summary>
    public void ShowRateFreeze(SlotSymbol symbol, int rate, int col, int row) => Show(Frozen, col, row).GetComponent<SlotMachineItemWidget>()!.UpdateIcon(symbol, blur: false, rate: rate);

    public void HideRateFreezes() => Frozen.ReturnAll();

    public void ShowCellBroken(SlotSymbol symbol, int col, int row)
    {
        var node = Show(Broken, col, row);
        node.Find("icon")!.GetComponent<Image>()!.Sprite = SlotMachineItemWidget.PictureOf(symbol);
        node.GetComponent<Animator>()!.Play(Animation);
    }

    public void HideAllCellBroken() => Broken.ReturnAll();

    public void HideAllCellBrokenSoon() => After(BrokenTime, HideAllCellBroken);

    public void HideAll()
    {
        foreach (var stock in (NodeStock[])[Lines, Outlines, Broken, Frozen, Wilds, Scatters, Scatters2])
            stock.ReturnAll();
    }

    /// <summary>The middle of a place on the layers over the reels.</summary>
    Vector2 GetSymbolPos(int col, int row)
    {
        const float size = 174, padding = 10;
        row = Math.Clamp(row, 0, SlotLines.Rows - 1);
        return new(rtLines.Children[Math.Clamp(col, 0, SlotLines.Reels - 1)].AnchoredPosition.X, -((row + 0.5f) * size + row * padding));
    }
}
