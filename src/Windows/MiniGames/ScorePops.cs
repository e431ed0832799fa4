using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A word that jumps up, stays for a moment and shrinks away.</summary>
public abstract class PoppingWidget : Component
{
    protected const float Grow = 0.3f, Stay = 0.5f, Quick = 0.1f;

    /// <summary>How large a word is for a moment as it jumps up. So much room it needs, or the window cuts it off.</summary>
    public static readonly Vector2 Largest = new(1.1f);

    double shownUntil;

    /// <summary>What was said last, while it is still read where it stands.</summary>
    Node? last;

    protected override void OnCreated() => Node.Scale = default;

    /// <param name="place">In the parent's own coordinates.</param>
    protected void Pop(string words, Vector2 place, float delay = 0)
    {
        Tweens.Kill(this);
        LeaveLast();
        GetComponent<Text>()!.Content = words;
        (Node.Scale, Node.SizeDelta) = (Largest, GetComponent<Text>()!.PreferredSize);
        Node.LocalPosition = place;
        Node.ClampToParent();
        Node.Scale = default;
        EndLast(Node.LocalPosition, Node.Size);
        shownUntil = Clock.Time + delay + Grow + Stay;
        Tweens.Sequence().Pause(delay).Append(Node.ScaleTo(1, Grow).With(Eases.OutBack)).Pause(Stay).Append(Node.ScaleTo(0, Grow).With(Eases.OutQuad)).Named(this);
    }

    /// <summary>The next move can come before the points of this one have been read.</summary>
    void LeaveLast()
    {
        Shrink(last);
        last = null;
        if (Node.Scale.X <= 0)
            return;
        last = Node.Copy(Node.Parent!);
        last.Scale = Node.Scale;
        var left = (float)(shownUntil - Clock.Time);
        if (left > 0)
            last.ScaleTo(1, Quick);
        last.ScaleTo(0, left > 0 ? Grow : Quick).After(Math.Max(left, 0)).Then(last.Destroy);
    }

    void EndLast(Vector2 place, Vector2 room)
    {
        if (last.Alive() is { } old && IsNear(old, place, room))
            Shrink(old);
    }

    static void Shrink(Node? old)
    {
        old = old.Alive();
        old?.KillTweens();
        old?.ScaleTo(0, Quick).Then(old.Destroy);
    }

    static bool IsNear(Node words, Vector2 place, Vector2 room)
    {
        var apart = Vector2.Abs(words.LocalPosition - place);
        return apart.X < room.X && apart.Y < room.Y;
    }

    protected void Leave()
    {
        Tweens.Kill(this);
        Node.ScaleTo(0, Quick).Named(this);
        shownUntil = 0;
    }

    /// <summary>Something else is to be read here now.</summary>
    /// <param name="room">How far apart they are at least, in width or in height.</param>
    public void MakeWay(Vector2 place, Vector2 room)
    {
        EndLast(place, room);
        if (IsNear(Node, place, room))
            Leave();
    }

    public void Hide()
    {
        Tweens.Kill(this);
        last.Alive()?.Destroy();
        Node.Scale = default;
    }
}

/// <summary>The points of a move.</summary>
public sealed class BlockEliminationAddScoreWidget : PoppingWidget
{
    public void ShowAddScore(long score, Vector2 place) => Pop("+" + score.ToString("N0", CultureInfo.InvariantCulture), place);
}

/// <summary>Praise for a good move, in three steps.</summary>
public sealed class EvaluationWidget : PoppingWidget
{
    const float Below = 112, Delay = 0.2f;

    static readonly Vector2 pointsRoom = new(240, 100);

    static readonly string[] words = ["puzzle_good", "puzzle_great", "puzzle_superb"];

    /// <summary>Says where the points go: below the praise, if there is any.</summary>
    /// <param name="steps">From how many points on there is which praise.</param>
    public Vector2 Show(long score, Vector2 place, ReadOnlySpan<int> steps)
    {
        var step = -1;
        while (step + 1 < steps.Length && score >= steps[step + 1])
            step++;
        if (step < 0)
        {
            // The points of this move can come where the last one was praised.
            MakeWay(place, pointsRoom);
            return place;
        }
        Leave();
        Pop(LocalizationManager.GetLocalizationData(words[step]), place, Delay);
        return place - new Vector2(0, Below);
    }
}
