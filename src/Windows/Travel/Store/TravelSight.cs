using SkiaSharp;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The sight of a stop in its own light: sky, sun, ground, and what stands there.</summary>
public sealed class TravelSight : BaseBehaviour
{
    /// <summary>By the sight: three colours of the sky, and what is underfoot.</summary>
    static readonly Dictionary<string, (string Sky, string Ground)> lights = new()
    {
        ["temple"] = ("#35B7C0 #9BE6D2 55% #FFF0BE 80%", Grass),
        ["pyramids"] = ("#F9946A #FFCB82 55% #FFF0BE 80%", Sand),
        ["palace"] = ("#8D5DF0 #F8A0C4 55% #FFE7B8 80%", Grass),
        ["tower"] = ("#4FA8F0 #A9DDFA 55% #FFF4DA 80%", Grass),
        ["pagoda"] = ("#F8619F #FFB0A0 55% #FFF0CE 80%", Grass),
        ["lighthouse"] = ("#1E9DB3 #7CE8DA 55% #E9FFF6 80%", Water),
        ["steps"] = ("#2FA7C9 #A4E8D4 55% #FFF3C8 80%", Sand),
        ["gate"] = ("#F0783C #FFC275 55% #FFF0CE 80%", Sand),
        ["bridge"] = ("#3F8FE0 #9BD4FA 55% #FFE9C8 80%", Water),
        ["mill"] = ("#4FA8F0 #B8E4FA 55% #FFF0C4 80%", Grass),
        ["peak"] = ("#F8619F #FFB98F 55% #FFF0BE 80%", Grass),
    };

    const string PaleSky = "#C3CBD0 #D6D9D6 55% #E6E2D6 80%", PaleGround = "#CDCFC4 #B5B9AF";

    static readonly SKColor pale = new(150, 156, 160, 150);

    const string Grass = "#A9E27C #62C268", Sand = "#FFE3A2 #EDBB6C", Water = "#7CE8DA #1E9DB3", Usual = "temple", Prefix = "mark-";

    [Bind] readonly Image sky = null!;
    [Bind] readonly Image ground = null!;
    [Bind] readonly Image mark = null!;

    /// <summary>The name of what stands at a stop, out of the address of its picture.</summary>
    static string SightOf(SpotConfig? spot)
    {
        var picture = spot?.mapSpotUrl ?? "";
        var begin = picture.LastIndexOf(Prefix, StringComparison.Ordinal);
        var name = begin < 0 ? "" : picture[(begin + Prefix.Length)..].Split('.')[0];
        return lights.ContainsKey(name) ? name : Usual;
    }

    /// <param name="isReached">What the player hasn't seen yet has no colours.</param>
    public void Show(SpotConfig? spot, bool isReached = true)
    {
        var name = SightOf(spot);
        sky.Fill = isReached ? lights[name].Sky : PaleSky;
        ground.Fill = isReached ? lights[name].Ground : PaleGround;
        mark.Color = isReached ? SKColors.White : pale;
        mark.Sprite = Pictures.Load($"Textures/Look/{Prefix}{name}");
    }
}
