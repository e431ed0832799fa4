using Vorna.Engine;

namespace Vorna;

// Pictures that come with the game.
public static partial class AssetLoader
{
    const float FlagWidth = 68;

    static readonly AppStatic<Dictionary<DefaultMedalType, Texture?>> defaultMedalDic = new(static () => []);

    /// <summary>The pictures of a group, by name.</summary>
    public static SpriteAtlas? LoadAtlas(AtlasName atlasName, Node? observer) => LoadAtlas(atlasName.ToString(), observer);

    /// <inheritdoc cref="LoadAtlas(AtlasName, Node)"/>
    public static SpriteAtlas? LoadAtlas(string atlasName, Node? observer) => Load<SpriteAtlas>("Atlas/" + atlasName, observer, AssetType.spriteatlas);

    /// <summary>A small picture of a group, for as long as its observer lives.</summary>
    public static Sprite? LoadAtlasSprite(AtlasName atlasName, string spriteName, Node? observer) => LoadAtlasSprite(atlasName.ToString(), spriteName, observer);

    /// <inheritdoc cref="LoadAtlasSprite(AtlasName, string, Node)"/>
    public static Sprite? LoadAtlasSprite(AtlasName atlasName, string spriteName, Component? observer) =>
        LoadAtlasSprite(atlasName, spriteName, observer.Alive()?.Node);

    /// <inheritdoc cref="LoadAtlasSprite(AtlasName, string, Node)"/>
    public static Sprite? LoadAtlasSprite(string atlasName, string spriteName, Node? observer)
    {
        if (LoadAtlas(atlasName, observer) is { } atlas)
            return atlas.GetSprite(spriteName);
        Log.Error($"Load图集:{atlasName}失败，请检查路径");
        return null;
    }

    // Flags

    /// <summary>Shows a flag by the address that servers know it by: the packaged one, else a downloaded one.</summary>
    public static void GetCountryPic(string? url, Image image, bool resetSize = false)
    {
        var name = string.IsNullOrEmpty(url) ? "0" : Path.GetFileNameWithoutExtension(url);
        if (LoadAtlasSprite(AtlasName.Country, "icon_country_" + name, MonoContext.Inst) is { } flag)
            ShowFlag(image, flag, resetSize);
        else
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, image, entry => ShowFlag(image, entry.sprite, resetSize));
    }

    /// <summary>The same by the country's number.</summary>
    public static void GetCountryPic(int countryId, Image image, bool resetSize = false) =>
        GetCountryPic(PlayerData.Inst.GetCountryData(countryId, 1)?.flagUrl, image, resetSize);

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
    public static Texture? LoadHead(string name) => Pictures.Load(name.Contains('/') ? name : AssetDefine.HeadRoot + name)?.Texture;

    /// <summary>The figure of a moving frame round a head; it plays the animation that is named like the frame.</summary>
    public static string? LoadDefaultFrame(DefaultFrameType type) => type switch
    {
        DefaultFrameType.frame1 => "Blueprints/Figures/Frame1",
        DefaultFrameType.frame2 => "Blueprints/Figures/Frame2",
        _ => null,
    };

    // Medals and icons

    /// <summary>The medal of somebody who has none. One that is missing is not looked for again.</summary>
    public static Texture? GetDefaultMedal(DefaultMedalType medalType)
    {
        var known = defaultMedalDic.Value;
        if (!known.TryGetValue(medalType, out var medal))
            known[medalType] = medal = Load<Texture>($"Textures/Independence/Medal/default_{medalType.ToString().ToLowerInvariant()}", MonoContext.Inst);
        return medal;
    }

    public static Sprite? LoadBigRoyalIcon(int royalLevel, Node? watch) =>
        Load<Sprite>($"Textures/Independence/Royal/privilege_1_{Math.Clamp(royalLevel, 1, RoyalConfigLoader.Inst.MaxLevel)}", watch);
}

/// <summary>Icons of rewards, props, gifts and currencies that come with the game.</summary>
public static class OfflineIconLoader
{
    public static Sprite? LoadIcon(OfflineIconType type, int iconType) =>
        OfflineIconConfigLoader.Inst.GetItem(type, iconType) is { } item ? AssetLoader.Load<Sprite>("Textures/ClientIcon/" + item.icon, MonoContext.Inst) : null;
}
