using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The great moment when the player's bingo counts, with its place. The round goes on below, and takes every tap.</summary>
public sealed class BingoMoment : Component
{
    /// <summary>So long the cards below it are dark.</summary>
    public const float LightFrom = 2.4f;

    const float PlaceFrom = 0.5f, PlaceTo = 2.28f, PlaceGoes = 0.18f, LightTime = 0.2f, Longest = 3;

    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Text place = null!;

    public void Play(int number)
    {
        CancelScheduled();
        Node.SetActive(true);
        WindowMotion.Fade(Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        film.VideoEvent = (kind, _) =>
        {
            if (kind != VideoEventType.Started)
                End();
        };
        film.OnOpenVideoFile("Effects/bingo");
        place.Content = number.ToString(CultureInfo.InvariantCulture);
        place.Node.Scale = default;
        place.Node.ScaleTo(1, 0.3f).With(Eases.OutBack).After(PlaceFrom);
        // The flower on which it stands shrinks away, and the dark goes with it.
        place.Node.ScaleTo(0, PlaceGoes).With(Eases.InQuad).After(PlaceTo);
        After(LightFrom, GrowLight);
        After(Longest, End);
    }

    void GrowLight() => WindowMotion.Fade(Node.GetOrAddComponent<AlphaGroup>(), 1, 0, LightTime);

    void End() => Node.SetActive(false);
}
