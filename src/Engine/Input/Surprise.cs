using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// For whom was this press meant? Whoever taps quickly means what was there, so a press is not taken when
/// <list type="bullet">
/// <item>it is the first one, told again by the system (<see cref="IsEcho"/>);</item>
/// <item>it is the second half of a double tap, or belongs to a quick series, and something else lies there now, or it would do the same twice (<see cref="IsSecondTap"/>);</item>
/// <item>it falls through the place of what has gone with his last tap, onto the sheet or the board below, or onto something there that costs and has come in its stead (<see cref="IsForWhatHasGone"/>);</item>
/// <item>what lies there has just come by itself, or has become something else, or was covered by a box until the answer closed it (<see cref="IsAt"/>);</item>
/// <item>it costs something, and has opened with the answer while his finger was on its way to something else (<see cref="HasCutIn"/>).</item>
/// </list>
/// Whatever else comes of his last press, also once a server has answered, is expected, and takes the next one at once.
/// </summary>
public static partial class Surprise
{
    // All times are seconds

    /// <summary>Nobody presses again so soon: some window managers hand a short click on twice, as a touchpad makes it.</summary>
    const double Echo = 0.05;

    /// <summary>So soon the quickest finger comes down again.</summary>
    const double QuickestTap = 0.1;

    /// <summary>A second tap so soon belongs to the first. Many people tap twice, and mean what was there at first.</summary>
    const double DoubleTap = 0.3;

    /// <summary>The same for the back key: not what lay below the window that is still seen leaving, nor below the line that he wrote.</summary>
    const double DoubleBack = 0.25;

    /// <summary>So soon after something has come, nobody taps because of it: his finger was on its way to what lay there before.</summary>
    const double Glance = 0.25;

    /// <summary>A tap is on its way for so long. Where lines move on all the time he has to come between two of them.</summary>
    public const double Reflex = 0.3;

    /// <summary>What happens so soon after a press is his doing.</summary>
    const double Consequence = 0.5;

    /// <summary>Whoever presses a button, or its key, so soon after it has come hasn't read it yet.</summary>
    const double Unseen = 0.5;

    /// <summary>In this time somebody sees that something has come, and holds his finger back.</summary>
    public const double Noticing = 0.6;

    /// <summary>A button that does its work once at a time is off for so long.</summary>
    public const float OneAtATime = 1;

    /// <summary>So much wider and higher than what lies on it is a board, or a sheet, and no button.</summary>
    const float SmallestBoard = 4;

    static readonly AppStatic<State> state = new(static () => new State());

    // One press after another

    /// <summary>So soon after an earlier one can have come the press that is told now. While a frame takes long, nobody looks what he does.</summary>
    static double Since(double earlier) => (Pointer.WaitingSince ?? Clock.RealTime) - earlier;

    /// <summary>In a long frame he has had the time to press twice himself.</summary>
    internal static bool IsEcho(double lastPress) => Clock.RealTime - Pointer.WaitingSince is not >= QuickestTap && Math.Abs(Since(lastPress)) < Echo;

    internal static bool IsSecondTap(double firstTap) => Since(firstTap) < DoubleTap;

    internal static bool IsSecondBack(double first) => Clock.RealTime - first < DoubleBack;

    /// <summary>
    /// The same for a place: how many taps have followed each other there, with the one that begins now. In a quick series all belong to the first, until he can have seen what that
    /// one has done.
    /// </summary>
    internal static int CountTaps(Vector2 point)
    {
        if (state.Value.Tapped is not { } last || !IsSecondTap(last.Again) || Since(last.Time) >= Noticing || !Pointer.IsSamePlace(last.Place, point))
            return 1;
        state.Value.Tapped = last with { Again = Clock.RealTime };
        return last.Count + 1;
    }

    /// <summary>
    /// What he has tapped is no longer there, and the press isn't for what lies there now: a window that has opened since, or what lay below one that has closed. So it is with
    /// an arrow that goes with the last page: whoever taps on quickly doesn't mean the sheet on which it stood, which closes all.
    /// </summary>
    /// <param name="pressed">What would take the press.</param>
    internal static bool IsForWhatHasGone(Node? pressed, PointerEvent press)
    {
        if (state.Value.Tapped is not { } last || pressed == last.Node)
            return false;
        if (press.ClickCount > 1 || pressed != null && HasCutIn(pressed, last.Node))
            return true;
        if (pressed == null || last.Node.Alive() is not { } tapped)
            return false;
        if (Since(last.Time) < Consequence && Pointer.IsSamePlace(last.Place, press.Position) && HasLostSheet(tapped) && !IsExpectedThere(pressed, tapped, last.Time))
            return true;
        return tapped.Rect.Contains(tapped.WorldToLocal(press.Position))
            && (IsUnread(pressed, tapped) || !tapped.ActiveInHierarchy && (HasTakenItsPlace(pressed) || Since(last.Time) < Consequence && LiesOn(tapped, pressed, press.Position)));
    }

    /// <summary>
    /// The whole sheet on which it lies has gone, or is just leaving, as when he has chosen a phrase there. Whoever has put it away himself goes on below it: he closes one box
    /// after the other.
    /// </summary>
    static bool HasLostSheet(Node tapped)
    {
        if (tapped.GetComponent<Button>() is { LeadsBack: true })
            return false;
        var above = tapped.Parent;
        while (above is { ActiveSelf: true } && above.GetComponent<AlphaGroup>() is not { Enabled: true, BlocksTouches: false })
            above = above.Parent;
        return above != null;
    }

    /// <summary>
    /// It has come of his tap, and costs nothing, or is about the same: he gives one more. What was there before lay below the sheet: a piece on a board, a field for chips.
    /// </summary>
    static bool IsExpectedThere(Node pressed, Node tapped, double tap) =>
        pressed.GetComponent<Selectable>() is not { } button || button.SeenAt >= tap && (button.About is not { } about || about.Equals(tapped.GetComponent<Selectable>()?.About));

    /// <summary>
    /// Whoever has seen nothing happen taps once more. Where the answer has just brought something that costs, he agrees to nothing by that: he has ended a search, and would lay
    /// the stake for the next one. Nor does he where a question has opened over what he has tapped, and its yes lies there.
    /// </summary>
    static bool IsUnread(Node pressed, Node tapped) =>
        pressed.GetComponent<Selectable>() is { About: { } about } button && !about.Equals(tapped.GetComponent<Selectable>()?.About)
        && (tapped.ActiveInHierarchy ? Since(button.SeenAt) < Unseen : IsFresh(pressed, isExpected: true));

    /// <summary>On a slow line he taps once more before he can have seen the answer, and would stop what he has just started, or give the same gift twice.</summary>
    static bool HasTakenItsPlace(Node pressed) => pressed.GetComponent<Selectable>() is { } button && Since(button.SeenAt) < Glance;

    /// <summary>On a slow line he goes on to something else before the answer comes. To what costs something, and opens just then under his finger, he hasn't agreed.</summary>
    static bool HasCutIn(Node pressed, Node tapped) =>
        pressed.GetComponent<Selectable>() is { About: { } about } button && Since(button.SeenAt) < Glance && !about.Equals(tapped.Alive()?.GetComponent<Selectable>()?.About)
        && IsFresh(pressed, isExpected: true);

    internal static void NoteTap(Node tapped, PointerEvent press) => state.Value.Tapped = (tapped, Clock.RealTime, Clock.RealTime, press.PressPosition, press.ClickCount);

    /// <summary>Whether a key taps a button. It isn't meant for one that has just come, nor for what lies behind a note that was put away with two presses.</summary>
    public static bool IsKeyFor(Node button, double shownAt) =>
        Clock.Time - shownAt > Unseen && Pointer.SinceLastPress > DoubleTap && !Pointer.HasClicked && !IsAt(button) && Pointer.Reaches(button);

    // What has just come

    /// <summary>It has just come, and lies where something else was.</summary>
    /// <param name="isOther">It stands in the place of what he has just tapped, and does something else: his next tap can still be meant for that.</param>
    /// <param name="time">Seconds for which it takes no press.</param>
    public static void Note(Node node, bool isOther = false, double time = Noticing)
    {
        var current = state.Value;
        var until = Clock.UnscaledTime + time;
        foreach (var before in current.Fresh)
            until = before.Node == node && !before.IsExpected ? Math.Max(until, before.Until) : until;
        current.Fresh.RemoveAll(old => old.Until <= Clock.UnscaledTime || old.Node == node);
        var isExpected = !isOther && (Cause == current.Presses || IsBesideRepeatedTap(node));
        if (!isExpected || !IsOwnHand)
            current.Fresh.Add((node, until, isExpected));
    }

    /// <summary>
    /// A box that lay over it has closed. When that comes of the answer to his last press, he expects it, but can just be tapping something else in the box, such as the way out.
    /// </summary>
    public static void NoteUncovered(Node window)
    {
        Note(window);
        if (!IsOwnHand)
            state.Value.Fresh.Add((window, Clock.UnscaledTime + Glance, false));
    }

    /// <summary>Where he taps on and on, only what comes under his finger takes him by surprise: what has changed elsewhere he has turned to himself.</summary>
    static bool IsBesideRepeatedTap(Node node) => Button.AtWork is { Repeats: true } && !node.Rect.Contains(node.WorldToLocal(Pointer.Position));

    /// <summary>What a button is about has become something else: he has agreed to what he has read. Only what his own hand has just changed elsewhere he knows.</summary>
    internal static void NoteChange(Node button)
    {
        if (!IsOwnHand || Pointer.HasClicked && state.Value.Tapped?.Node == button)
            Note(button, isOther: true);
    }

    /// <summary>
    /// Another row stands in the place of one. What his own hand has just changed elsewhere, on a tab above the list, he knows. Where he has tapped himself, and seen nothing
    /// happen yet, a second tap is on its way.
    /// </summary>
    internal static void NoteRow(Node row, Node list)
    {
        if (!IsOwnHand || state.Value.Tapped is { } last && Pointer.IsAbove(list, last.Node))
            Note(row, isOther: true, Cause == Presses ? Reflex : Noticing);
    }

    /// <summary>It has taken nobody's place.</summary>
    internal static void Forget(Node part) => state.Value.Fresh.RemoveAll(one => Pointer.IsAbove(part, one.Node));

    /// <summary>A press there was meant for something else.</summary>
    public static bool IsAt(Node? node) => IsFresh(node, isExpected: false);

    static bool IsFresh(Node? node, bool isExpected)
    {
        var fresh = state.Value.Fresh;
        for (; node != null && fresh.Count > 0; node = node.Parent)
        {
            if (fresh.Exists(one => one.Node == node && one.IsExpected == isExpected && one.Until > Clock.UnscaledTime))
                return true;
        }
        return false;
    }

    /// <summary>The next press is meant for this one, as it is there now.</summary>
    internal static void Expect(Node? next)
    {
        var current = state.Value;
        current.Fresh.Clear();
        if (current.Tapped?.Node != next)
            current.Tapped = null;
    }

    /// <summary>
    /// Once in a frame: where the mouse rests one thing to tap can take the place of another by itself, and a tap that is on its way is meant for the first. Where there was
    /// nothing, he has waited for it.
    /// </summary>
    internal static void LookUnderMouse()
    {
        var (current, point) = (state.Value, Pointer.Position);
        if (Pointer.IsDown || !Pointer.HasPlace)
            return;
        var target = Pointer.HandlerOf<IPointerClick>(Pointer.Topmost(point));
        if (target?.GetComponent<Selectable>() is not { CanUse: true })
            target = null;
        if (target != null && current.UnderMouse is { } before && target != before && point == current.Mouse && Pointer.SinceLastUse > Consequence && !IsAt(target)
            && !LiesOn(target, before, point))
            Note(target, time: Reflex);
        (current.UnderMouse, current.Mouse) = (target, point);
    }

    /// <summary>A piece that can be played now hasn't taken the place of its board: he has waited for it there.</summary>
    static bool LiesOn(Node piece, Node board, Vector2 point)
    {
        if (board.Alive() is not { ActiveInHierarchy: true } || board.GetComponent<Selectable>() is not { CanUse: true })
            return false;
        var size = Vector2.Abs(board.WorldToLocal(piece.LocalToWorld(piece.Rect.Max)) - board.WorldToLocal(piece.LocalToWorld(piece.Rect.Min))) * SmallestBoard;
        return size.X < board.Rect.Width && size.Y < board.Rect.Height && board.Rect.Contains(board.WorldToLocal(point));
    }

    sealed class State
    {
        /// <summary>What has just come. What came with the answer to his last press he has expected.</summary>
        public readonly List<(Node Node, double Until, bool IsExpected)> Fresh = [];

        /// <summary>Again: when he has pressed there once more, and it wasn't taken.</summary>
        public (Node Node, double Time, double Again, Vector2 Place, int Count)? Tapped;

        /// <summary>What could be tapped where the mouse rested in the last frame.</summary>
        public Node? UnderMouse;
        public Vector2 Mouse;

        public long Presses = 1, Followed = LastPress;
    }
}
