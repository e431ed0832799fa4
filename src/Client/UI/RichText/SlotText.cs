/*
 * Shows text whose numbered slots become gaps, and puts nodes into them. Markup swaps each usable
 * slot for a blank quad of its thing's size, so the layout leaves room for it. OnLateUpdate then
 * compares markup, box and direction with the last placing, and on a change Fill hides everything
 * and moves the things into the gap boxes in text order.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

public enum SlotTextItemEnum
{
    /// <summary>A node below the label, which moves into the gap.</summary>
    SceneNode = 0,

    /// <summary>Only a gap.</summary>
    Empty = 1,

    /// <summary>A template, copied for each use.</summary>
    Blueprint = 2,
}

/// <summary>What can stand in a gap of the text.</summary>
public sealed class SlotTextInfo
{
    [Bind] public SlotTextItemEnum itemType = SlotTextItemEnum.SceneNode;
    [Bind] public Node? slotRt = null;
    [Bind] public Vector2 size = Vector2.Zero;
    [Bind] public Vector2 offset = Vector2.Zero;
}

/// <summary>A label that keeps gaps like <c>&lt;slot index=0&gt;</c> free among its words and puts its things there, such as a coin before a price.</summary>
public sealed partial class SlotText : Text
{
    [Bind] readonly List<SlotTextInfo> needSlotInfos = [];

    readonly Dictionary<SlotTextInfo, List<Node>> copies = [];
    (string Text, float Size, string Markup) read = ("", 0, "");
    (string Markup, Vector2 Box, bool FromRight) placed;

    /// <summary>A text with a gap that has no number is not shown; the one before it stays.</summary>
    public override string Content
    {
        get => base.Content;
        set
        {
            // A number with no entry behind it passes as well; InfoOf then gives null and the slot
            // leaves no gap.
            if (Slot().Matches(value ?? "").All(slot => int.TryParse(slot.Groups[1].Value, CultureInfo.InvariantCulture, out _)))
                base.Content = value!;
            else
                Log.Warning($"{Describe()}: \"{value}\" has a slot without a number");
        }
    }

    /// <summary>
    /// Markup and Fill both ask this, so they skip the same slots and the gaps stay in step with
    /// the infos.
    /// </summary>
    SlotTextInfo? InfoOf(Match slot) => needSlotInfos.ElementAtOrDefault(int.Parse(slot.Groups[1].Value, CultureInfo.InvariantCulture)) is { } info
        && (info.itemType == SlotTextItemEnum.Empty || info.slotRt != null) ? info : null;

    protected override string Markup
    {
        get
        {
            // The font size belongs to the key because Gap writes sizes relative to it.
            if (read.Text != Content || read.Size != FontSize)
                read = (Content, FontSize, Slot().Replace(Content, slot => InfoOf(slot) is { } info ? Gap(SizeOf(info)) : ""));
            return read.Markup;
        }
    }

    /// <summary>
    /// Height counts in font sizes and width in heights: 60 by 30 at font size 20 gives size=1.5
    /// width=2.
    /// </summary>
    string Gap(Vector2 size) => string.Create(CultureInfo.InvariantCulture, $"<quad size={size.Y / FontSize} width={size.X / size.Y}>");

    Vector2 SizeOf(SlotTextInfo info)
    {
        var size = info.itemType == SlotTextItemEnum.Empty ? info.size : info.slotRt!.Size * info.slotRt.Scale;
        // A side of zero or less makes the gap a square of the font size, which also keeps Gap
        // from dividing by zero.
        return size is { X: > 0, Y: > 0 } ? size : new Vector2(FontSize);
    }

    protected override void OnLateUpdate()
    {
        var now = (Markup, Node.Size, Direction.RightToLeft);
        if (placed == now)
            return;
        placed = now;
        Fill();
    }

    void Fill()
    {
        // Things whose slot has left the text must vanish. Before a blueprint has copies, this
        // hides the template itself.
        foreach (var thing in needSlotInfos.SelectMany(info => copies.GetValueOrDefault(info) ?? (info.slotRt == null ? [] : [info.slotRt])))
            thing.SetActive(false);

        var used = new Dictionary<SlotTextInfo, int>();
        var infos = Slot().Matches(Content).Select(InfoOf).OfType<SlotTextInfo>();
        foreach (var (info, gap) in infos.Zip(GapBoxes))
        {
            // Counts the uses of one entry within this pass, so a blueprint named twice gets
            // copies 0 and 1.
            var number = used.GetValueOrDefault(info);
            used[info] = number + 1;
            if (ThingOf(info, number) is not { } thing)
                continue;
            (thing.AnchorMin, thing.AnchorMax, thing.Pivot) = (Vector2.Zero, Vector2.Zero, new Vector2(0.5f));
            thing.LocalPosition = gap.Centre + info.offset;
            thing.SetActive(true);
        }
    }

    Node? ThingOf(SlotTextInfo info, int number)
    {
        if (info.itemType != SlotTextItemEnum.Blueprint)
            return info.slotRt;
        if (!copies.TryGetValue(info, out var known))
            copies[info] = known = [];
        // Numbers rise by one from 0 in each pass, so one new copy is enough; earlier copies are
        // used again.
        if (number >= known.Count)
            known.Add(info.slotRt!.Copy(Node));
        return known[number];
    }

    [GeneratedRegex(@"<slot index=([^>]*)>")]
    private static partial Regex Slot();
}
