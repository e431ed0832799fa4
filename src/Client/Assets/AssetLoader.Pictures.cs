using Vorna.Engine;

namespace Vorna;

// Pictures that come with the game.
public static partial class AssetLoader
{
    const float FlagWidth = 68;

    /// <summary>A small picture of a group.</summary>
    public static Sprite? LoadAtlasSprite(AtlasName atlasName, string spriteName) => LoadAtlasSprite(atlasName.ToString(), spriteName);

    /// <inheritdoc cref="LoadAtlasSprite(AtlasName, string)"/>
    public static Sprite? LoadAtlasSprite(string atlasName, string spriteName) => Pictures.Find($"Atlas/{atlasName}/{spriteName}");

    // Flags

    /// <summary>Shows a flag by the address that servers know it by: the packaged one, else a downloaded one.</summary>
    public static void GetCountryPic(string? url, Image image, bool resetSize = false)
    {
        var name = string.IsNullOrEmpty(url) ? "0" : Path.GetFileNameWithoutExtension(url);
        if (LoadAtlasSprite(AtlasName.Country, "icon_country_" + name) is { } flag)
        {
            AssetWatchExtends.ClearNetUrl(image.Node);
            ShowFlag(image, flag, resetSize);
            return;
        }
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, image.Node, entry => ShowFlag(image, entry.sprite, resetSize));
    }

    static void ShowFlag(Image image, Sprite? flag, bool resetSize)
    {
        image.Sprite = flag;
        image.Color = SkiaSharp.SKColors.White;
        if (resetSize)
            KestroHelper.SetNativeWidth(image, FlagWidth);
    }

    // Heads

    /// <summary>For a player without a picture, and while one is on its way.</summary>
    public static Texture? GetDefaultHead() => LoadHead("defaultPhoto_1");

    /// <summary>For a player who hides who it is.</summary>
    public static Texture? GetMysteryMan() => LoadHead("MysteryMan");

    /// <summary>For what the game itself says.</summary>
    public static Texture? GetSystemHead() => LoadHead("system");

    /// <summary>For an empty place.</summary>
    public static Texture? GetUnmanned() => LoadHead("Unmanned");

    /// <summary>A packaged head by its name or its whole path.</summary>
    public static Texture? LoadHead(string name) => Pictures.Load(name.Contains('/') ? name : "Textures/Head/" + name)?.Texture;

    // Medals and icons

    public static Texture? GetDefaultMedal(DefaultMedalType medalType) =>
        Pictures.Load($"Textures/Independence/Medal/default_{medalType.ToString().ToLowerInvariant()}")?.Texture;

    public static Sprite? LoadBigRoyalIcon(int royalLevel) =>
        Pictures.Load($"Textures/Independence/Royal/privilege_1_{Math.Clamp(royalLevel, 1, RoyalConfigLoader.Inst.MaxLevel)}");
}

/// <summary>Icons of rewards, props, gifts and currencies that come with the game.</summary>
public static class OfflineIconLoader
{
    public static Sprite? LoadIcon(OfflineIconType type, int iconType) =>
        OfflineIconConfigLoader.Inst.GetItem(type, iconType) is { } item ? Pictures.Load("Textures/ClientIcon/" + item.icon) : null;
}
