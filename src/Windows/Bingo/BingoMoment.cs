using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The great moment when the player's bingo counts, with its place. The round goes on below, and takes every tap.</summary>
public sealed class BingoMoment : Component
{
    const float PlaceFrom = 0.5f, PlaceTo = 2.2f, Longest = 3;

    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Text place = null!;

    public void Play(int number)
    {
        CancelScheduled(nameof(End));
        Node.SetActive(true);
        film.VideoEvent = (kind, _) =>
        {
            if (kind != VideoEventType.Started)
                End();
        };
        film.OnOpenVideoFile("Effects/bingo");
        place.Content = number.ToString(CultureInfo.InvariantCulture);
        place.Node.KillTweens();
        place.Node.Scale = default;
        place.Node.ScaleTo(1, 0.3f).With(Eases.OutBack).After(PlaceFrom);
        After(PlaceTo, () => place.Node.Scale = Vector2.Zero);
        After(Longest, End);
    }

    void End() => Node.SetActive(false);
}
