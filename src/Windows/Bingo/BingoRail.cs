using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The balls that were called last, the newest first.</summary>
public sealed class BingoRail : Component
{
    const float BALL_SCALE_TIME = 0.2f, BALL_FADE_TIME = 0.3f, BALL_MOVE_TIME = 0.5f;

    const float FirstSize = 150 / 140f, OtherSize = 124 / 140f, FadedAlpha = 0.5f;

    /// <summary>Where the balls lie, from the newest on; it is larger than the others.</summary>
    [Bind] readonly float first = 89;
    [Bind] readonly float second = 244;
    [Bind] readonly float width = 135;

    [Bind] readonly int shown = 7;
    [Bind] readonly int faded = 5;

    public bool IsSilent { get; set; }

    /// <summary>All that were called, in their order.</summary>
    public void Show(int[] called)
    {
        var last = called.Reverse().Take(shown).ToArray();
        Node.KillTweens();
        Node.ShowRows(last, static (ball, number) => ball.GetComponent<BallWidget>()!.Set(number));
        foreach (var (place, ball) in Node.Children.Take(last.Length).Index())
            Put(ball, place);
    }

    float PlaceOf(int place) => place == 0 ? first : second + (place - 1) * width;

    void Put(Node ball, int place)
    {
        ball.KillTweens();
        ball.AnchoredPosition = new Vector2(PlaceOf(place) - Node.Rect.Width / 2, 0);
        ball.Scale = new Vector2(place == 0 ? FirstSize : OtherSize);
        ball.GetOrAddComponent<AlphaGroup>().Alpha = place < faded ? 1 : FadedAlpha;
    }

    /// <summary>A new one pushes the balls on the rail, all with the same swing, or it would roll over them. The oldest fades away.</summary>
    public void RollIn(int number)
    {
        var lying = Node.Children.Where(static ball => ball.ActiveSelf).ToList();
        var spare = Node.Children.FirstOrDefault(static ball => !ball.ActiveSelf) ?? Node.Children[0].Copy(Node);
        spare.SetActive(true);
        spare.SetAsFirstSibling();
        spare.GetComponent<BallWidget>()!.Set(number);
        Put(spare, 0);
        var home = spare.AnchoredPosition;
        spare.AnchoredPosition = home with { X = -Node.Rect.Width / 2 - width };
        spare.MoveTo(home, BALL_MOVE_TIME).With(Eases.OutBack);
        foreach (var (place, ball) in lying.Index())
        {
            var (group, isLast) = (ball.GetOrAddComponent<AlphaGroup>(), place + 1 >= shown);
            var fading = WindowMotion.Fade(group, group.Alpha, isLast ? 0 : place + 1 < faded ? 1 : FadedAlpha, BALL_FADE_TIME);
            if (isLast)
                fading.Then(() => ball.SetActive(false));
            ball.ScaleTo(OtherSize, BALL_SCALE_TIME);
            ball.MoveTo(new Vector2(PlaceOf(place + 1) - Node.Rect.Width / 2, 0), BALL_MOVE_TIME).With(Eases.OutBack);
        }
        if (IsSilent)
            return;
        MusicManager.Inst.PlaySoundCleverly("Sound/bingo/ball");
        BingoVoice.Call(number);
    }
}
