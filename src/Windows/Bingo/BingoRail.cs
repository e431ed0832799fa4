using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The balls that were called last, the newest first.</summary>
public sealed class BingoRail : Component
{
    const int ShownBalls = 7, FadedFrom = 5;
    const float BALL_SCALE_TIME = 0.2f, BALL_MOVE_TIME = 0.5f;

    /// <summary>Where the balls lie, from the newest on; it is larger than the others.</summary>
    const float BALL_WIDTH = 135, FirstBall = 89, SecondBall = 244, FirstSize = 150 / 140f, OtherSize = 124 / 140f, FadedAlpha = 0.5f;

    /// <summary>All that were called, in their order.</summary>
    public void Show(int[] called)
    {
        var shown = called.Reverse().Take(ShownBalls).ToArray();
        Node.KillTweens();
        Node.ShowRows(shown, static (ball, number) => ball.GetComponent<BallWidget>()!.Set(number));
        foreach (var (place, ball) in Node.Children.Take(shown.Length).Index())
            Put(ball, place);
    }

    static float PlaceOf(int place) => place == 0 ? FirstBall : SecondBall + (place - 1) * BALL_WIDTH;

    void Put(Node ball, int place)
    {
        ball.KillTweens();
        ball.AnchoredPosition = new Vector2(PlaceOf(place) - Node.Rect.Width / 2, 0);
        ball.Scale = new Vector2(place == 0 ? FirstSize : OtherSize);
        ball.GetOrAddComponent<AlphaGroup>().Alpha = place < FadedFrom ? 1 : FadedAlpha;
    }

    /// <summary>The balls on the rail make room for a new one; the oldest goes and comes back as the newest.</summary>
    public void RollIn(int number)
    {
        var shown = Node.Children.Where(static ball => ball.ActiveSelf).ToList();
        var spare = shown.Count >= ShownBalls ? shown[^1] : Node.Children.FirstOrDefault(static ball => !ball.ActiveSelf) ?? Node.Children[0].Copy(Node);
        shown.Remove(spare);
        spare.SetActive(true);
        spare.SetAsFirstSibling();
        spare.GetComponent<BallWidget>()!.Set(number);
        Put(spare, 0);
        var home = spare.AnchoredPosition;
        spare.AnchoredPosition = home with { X = -Node.Rect.Width / 2 - BALL_WIDTH };
        spare.MoveTo(home, BALL_MOVE_TIME).With(Eases.OutBack);
        foreach (var (place, ball) in shown.Index())
        {
            ball.KillTweens();
            ball.ScaleTo(OtherSize, BALL_SCALE_TIME);
            ball.MoveTo(new Vector2(PlaceOf(place + 1) - Node.Rect.Width / 2, 0), BALL_MOVE_TIME).With(Eases.OutQuad);
            ball.GetOrAddComponent<AlphaGroup>().Alpha = place + 1 < FadedFrom ? 1 : FadedAlpha;
        }
        MusicManager.Inst.PlaySoundCleverly("Sound/bingo/ball");
    }
}
