using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Backgrounds of the start screen and the hall.</summary>
public sealed class BackgroundBundle : BaseBundle
{
    public Texture? startup { get; private set; }

    public Texture? home { get; private set; }

    public Sprite? pole { get; private set; }

    Sprite? startupSprite, homeSprite;

    public static string IdOf(int picture) => string.Create(CultureInfo.InvariantCulture, $"background_{picture}");

    public override void Unpack(AssetBundle bundle)
    {
        (startup, home, pole) = (bundle.Load<Texture>("startup"), bundle.Load<Texture>("home"), bundle.Load<Sprite>("pole"));
        (startupSprite, homeSprite) = (startup == null ? null : new Sprite(startup), home == null ? null : new Sprite(home));
    }

    /// <summary>Always the same one, so that what was drawn of it can be shown again.</summary>
    public Sprite? Of(SeasonPart part) => part switch
    {
        SeasonPart.Startup => startupSprite,
        SeasonPart.Home => homeSprite,
        _ => pole,
    };
}

/// <summary>The background of a chat room.</summary>
public sealed class TextureBundle : BaseBundle
{
    public Texture? texture { get; private set; }

    public override void Unpack(AssetBundle bundle) => texture = bundle.Load<Texture>("Texture");
}

/// <summary>The pictures of a bingo theme.</summary>
public sealed class BingoMapBundle : BaseBundle
{
    public Texture? background { get; private set; }

    public Texture? foreground { get; private set; }

    public Sprite? borad { get; private set; }

    public override void Unpack(AssetBundle bundle) =>
        (background, foreground, borad) = (bundle.Load<Texture>("bg"), bundle.Load<Texture>("bg1"), bundle.Load<Sprite>("board"));
}

/// <summary>The mark that a bingo skin puts on a number.</summary>
public sealed class BingoClickBundle : BaseBundle
{
    public Sprite? background { get; private set; }

    public override void Unpack(AssetBundle bundle) => background = bundle.Load<Sprite>("click");
}
