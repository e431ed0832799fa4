using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Sets the pictures of the page going.</summary>
public sealed class PicturesPage : Component
{
    const float FlightPause = 2;

    static readonly string[] swapped = ["crown", "gift", "rose"];

    [Bind] readonly Text_Link invitation = null!;
    [Bind] readonly Text tapped = null!;
    [Bind("back")] readonly FlipBook backwards = null!;
    [Bind("swap")] readonly RawImage picture = null!;
    [Bind("flyer")] readonly MoveSlerp flight = null!;
    [Bind("film")] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Button play = null!;
    [Bind] readonly Text state = null!;

    int shown;

    protected override void OnStarted()
    {
        invitation.Set_TextLinkFuncCB(name => tapped.Content = name.Replace('_', ' '), () => tapped.Content = "…");
        backwards.PlayReverse();
        var start = flight.Node.AnchoredPosition;
        Every(0, FlightPause, () => Move(start));
        film.VideoEvent = (type, _) => state.Content = type.ToString();
        play.onClick.Add(Play);
        Play();
    }

    void Play() => film.OnOpenVideoFile("Effects/rose");

    void Move(Vector2 start)
    {
        picture.Texture = Pictures.Load($"Textures/Emoji/{swapped[shown++ % swapped.Length]}")?.Texture;
        flight.Node.AnchoredPosition = start;
        flight.To(flight.Node.Position + new Vector2(flight.Node.IsMirrored ? -230 : 230, 0));
        flight.Play();
    }
}
