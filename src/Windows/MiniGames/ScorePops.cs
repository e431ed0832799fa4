using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A word that jumps up, stays for a moment and shrinks away.</summary>
public abstract class PoppingWidget : Component
{
    protected const float Grow = 0.3f, Stay = 0.5f, Quick = 0.1f;

    protected override void OnCreated() => Node.Scale = default;

    /// <param name="place">In the parent's own coordinates.</param>
    protected void Pop(Vector2 place, float delay = 0)
    {
        Tweens.Kill(this);
        (Node.Scale, Node.SizeDelta) = (Vector2.One, GetComponent<Text>()!.PreferredSize);
        Node.LocalPosition = place;
        Node.ClampToParent();
        Node.Scale = default;
        Tweens.Sequence().Pause(delay).Append(Node.ScaleTo(1, Grow).With(Eases.OutBack)).Pause(Stay).Append(Node.ScaleTo(0, Grow).With(Eases.OutQuad)).Named(this);
    }

    protected void Leave()
    {
        Tweens.Kill(this);
        Node.ScaleTo(0, Quick).Named(this);
    }

    /// <summary>Something else is to be read here now.</summary>
    /// <param name="room">How far apart they are at least, in width or in height.</param>
    public void MakeWay(Vector2 place, Vector2 room)
    {
        var apart = Vector2.Abs(Node.LocalPosition - place);
        if (apart.X < room.X && apart.Y < room.Y)
            Leave();
    }

    public void Hide()
    {
        Tweens.Kill(this);
        Node.Scale = default;
    }
}

/// <summary>The points of a move.</summary>
public sealed class BlockEliminationAddScoreWidget : PoppingWidget
{
    public void ShowAddScore(long score, Vector2 place)
    {
        GetComponent<Text>()!.Content = "+" + score.ToString("N0", CultureInfo.InvariantCulture);
        Pop(place);
    }
}

/// <summary>Praise for a good move, in three steps.</summary>
public sealed class EvaluationWidget : PoppingWidget
{
    const float Below = 100, Delay = 0.2f;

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
            Leave();
            return place;
        }
        GetComponent<Text>()!.Content = LocalizationManager.GetLocalizationData(words[step]);
        Pop(place, Delay);
        return place - new Vector2(0, Below);
    }
}
