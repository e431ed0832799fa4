using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Colours a name by the effect that its owner wears.</summary>
public sealed class VIPNameEffect : Component
{
    /// <summary>The width of the outline, for letters of size 1.</summary>
    const float Outlined = 0.075f;

    Text? name;
    Outline? usualOutline;

    public void ShowEffect(NameEffectEnum effect)
    {
        if (name == null)
        {
            name = GetComponent<Text>()!;
            usualOutline = name.Outline;
        }
        var look = GameVal.NameEffectInfos.GetValueOrDefault(effect);
        name.Gradient = look == null ? "" : $"{Hex(look.TopColor)} {Hex(look.BottomColor)}";
        name.Outline = look == null ? usualOutline : new Outline(name.FontSize * Outlined, look.OutlineColor);
    }

    static string Hex(SKColor colour) => $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";

    /// <param name="skinId">What is no effect shows none.</param>
    public void ShowEffect(int? skinId) => ShowEffect((NameEffectEnum)(skinId ?? 0));
}
