using Vorna.Engine;

namespace Vorna;

/// <summary>How hard a round of bingo is, and so what it costs.</summary>
public sealed class HardStars : Component
{
    public void Show(int degree)
    {
        foreach (var (index, star) in Node.Children.Index())
            star.GetComponent<Image>()!.Sprite = Pictures.Load(index < degree ? "Textures/Look/star" : "Textures/Look/star-off");
    }
}
