using Vorna;
using Vorna.Engine;

namespace Game;

/// <summary>The pictures of rewards: heaps of coins and diamonds by their number, and whatever has a picture of its own.</summary>
public sealed class GameRewardsMgr : SingletonTemplate<GameRewardsMgr>
{
    const int Coins = 1, Diamonds = 2, Potion = 14;

    static readonly int[] picturedTypes = [0, 13, 20];

    bool isOpen;

    public new void Init() => isOpen = true;

    public void Uninit() => isOpen = false;

    public void GetRewardSprite(RawImage image, int type, string? url, long amount, float width)
    {
        if (!isOpen)
            return;
        if (picturedTypes.Contains(type))
            Download(image, url, width);
        else if (type is not (Coins or Diamonds or Potion))
            return;
        else if (!string.IsNullOrEmpty(url))
            Download(image, url, 0);
        else
            Show(image, Pictures.Load($"Textures/Look/{PictureOf(type, amount)}"));
    }

    /// <summary>The look has four heaps of each.</summary>
    public static string PictureOf(int type, long amount) => type switch
    {
        Coins => amount switch
        {
            < 300 => "coin",
            < 600 => "coins-1",
            < 900 => "coins-2",
            < 3000 => "coins-3",
            _ => "coins-4",
        },
        Diamonds => amount switch
        {
            < 11 => "gem",
            < 20 => "gems-1",
            < 30 => "gems-2",
            < 40 => "gems-3",
            _ => "gems-4",
        },
        _ => "energy",
    };

    static void Show(RawImage image, Sprite? sprite)
    {
        image.Enabled = true;
        if (sprite == null)
            return;
        image.Texture = sprite.Texture;
        Resize(image, image.Node.Size.X, sprite.Texture);
    }

    static void Download(RawImage image, string? url, float width) => PictureDownloader.Inst.GetRes(url, ResEnum.Pic, image.Node, picture =>
    {
        if (picture.texture is not { } texture)
            return;
        image.Color = SkiaSharp.SKColors.White;
        image.Texture = texture;
        Resize(image, width > 0 ? width : image.Node.Size.X, texture);
        image.Enabled = true;
    });

    static void Resize(RawImage image, float width, Texture texture) => image.Node.Size = new(width, width * texture.Height / texture.Width);
}
