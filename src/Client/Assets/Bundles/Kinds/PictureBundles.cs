using Vorna.Engine;

namespace Vorna;

/// <summary>Backgrounds of the start screen and the hall.</summary>
public sealed class BackgroundBundle : BaseBundle
{
    public Texture? startup { get; private set; }

    public Texture? home { get; private set; }

    public Sprite? pole { get; private set; }

    public override void Unpack(AssetBundle bundle) =>
        (startup, home, pole) = (bundle.Load<Texture>("startup"), bundle.Load<Texture>("home"), bundle.Load<Sprite>("pole"));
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
