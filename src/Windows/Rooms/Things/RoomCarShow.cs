using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The vehicle in the film of somebody's arrival, and his name: it drives in, stands on the stage, and drives on.</summary>
public sealed class RoomCarShow : Component
{
    const float ComesAt = 0.16f, Way = 0.5f, GoesAt = 2.8f, Outside = 1100;

    /// <summary>With the ribbon of the film, which is never seen without a name.</summary>
    const float NamedAt = 0.78f, UnnamedAt = 3.05f, UnnamedIn = 0.19f;

    [Bind] readonly Image picture = null!;
    [Bind] readonly EmojiText.EmojiText driver = null!;

    public void Show(GiftView car)
    {
        Hide();
        Node.SetActive(true);
        driver.Content = car.Name ?? "";
        driver.Node.Scale = default;
        var place = picture.Node.AnchoredPosition with { X = -Outside };
        picture.Node.AnchoredPosition = place;
        picture.LoadGift(car.Id);
        After(ComesAt, () => picture.Node.MoveTo(place with { X = 0 }, Way).With(Eases.OutCubic));
        After(NamedAt, () => driver.Node.ScaleTo(1, 0.25f).With(Eases.OutCubic));
        After(GoesAt, () => picture.Node.MoveTo(place with { X = Outside }, Way).With(Eases.InCubic));
        After(UnnamedAt, () => driver.Node.ScaleTo(0, UnnamedIn).With(Eases.InCubic));
    }

    public void Hide()
    {
        CancelScheduled();
        picture.Node.KillTweens();
        driver.Node.KillTweens();
        Node.SetActive(false);
    }
}
