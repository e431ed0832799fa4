/*
 * Unpacks the bundles for head frames, goods tags, chests and profile pages into pictures, figure
 * paths and settings. Unpack fills the properties, and a figure is kept as a path that is null
 * when the bundle has none. PlayerInfoThemeBundle works differently: it holds on to its bundle and
 * looks up values and pictures by key at each call. The cover and the adornment read their config
 * first, because it decides whether the figure or the picture is taken.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A frame round a head. It can move.</summary>
public sealed class FrameBundle : BaseBundle
{
    public Sprite? frame { get; private set; }

    public string? skeData { get; private set; }

    public bool IsAnimation => skeData != null;

    public override void Unpack(AssetBundle bundle)
    {
        skeData = Figure(bundle, FigureName, $"dice_{id}_SkeletonData");
        frame = First<Sprite>(bundle, "icon", id);
        // A frame needs a figure or a picture. With a figure the picture may be null; with
        // neither, Needed throws.
        if (!IsAnimation)
            Needed(frame, "icon");
    }
}

/// <summary>A tag on goods, which moves.</summary>
public sealed class TagBundle : BaseBundle
{
    const string InSpanish = "spanish";

    public string? dataAsset { get; private set; }

    public override void Unpack(AssetBundle bundle) => dataAsset = Figure(bundle, FigureName, $"SkinTag_{id}_SkeletonData");

    /// <summary>The animation for the language of the game.</summary>
    public string? GetTagAnimation()
    {
        var known = Templates.Load(dataAsset ?? "")?.GetComponent<Animator>();
        if (known == null)
            return null;
        // Spanish counts only if the figure has that state. A Spanish game with a tag that knows
        // just "animation" plays "animation"; a tag with neither plays its first state, or gives
        // null if it has no states.
        return LanguageManager.Inst.Language == GameLanguageId.Spanish && known.HasState(InSpanish) ? InSpanish
            : known.HasState(FigureAnimation) ? FigureAnimation
            : known.States.FirstOrDefault();
    }
}

/// <summary>A chest.</summary>
public sealed class BoxBundle : BaseBundle
{
    public Sprite? icon { get; private set; }

    public string? skeData { get; private set; }

    public override void Unpack(AssetBundle bundle)
    {
        icon = bundle.Load<Sprite>("icon");
        skeData = Figure(bundle, FigureName, "box_SkeletonData");
    }
}

/// <summary>
/// The type becomes part of the id, so type 3 loads "box_3". A bundle without an icon leaves the
/// image as it was.
/// </summary>
public static class BoxBundleExtension
{
    /// <summary>The picture that stands there stays until the chest has come.</summary>
    public static void LoadBox(this Image image, int type) =>
        AssetBundleManager.Inst.LoadAssetBundle<BoxBundle>($"box_{type}", image, bundle => image.Sprite = bundle.icon ?? image.Sprite);
}

/// <summary>Values and pictures of a profile page's style, by key; each key has one value for each style.</summary>
public sealed class PlayerInfoThemeBundle : BaseBundle
{
    static readonly SKColor Unreadable = new(255, 0, 255);

    /// <summary>
    /// Set by Unpack alone. GetTexture, GetSpriteFromBundle and ContainsRes read it, so they need
    /// an unpacked bundle; Of fills just the values.
    /// </summary>
    AssetBundle source = null!;
    SpriteAtlas? atlas;
    JsonNode? values;

    /// <summary>A style that comes with the game.</summary>
    public static PlayerInfoThemeBundle Of(string values) => new() { values = JsonNode.Parse(values) };

    public override void Unpack(AssetBundle bundle)
    {
        source = bundle;
        values = Config(bundle);
        atlas = bundle.Load<SpriteAtlas>("atlas");
    }

    /// <summary>
    /// The index counts styles from 0. A missing key, a value that is no list, an index out of
    /// range and a null entry all give an empty text, on which the typed getters below build.
    /// </summary>
    public string GetConfigValue(string key, int index) =>
        Utils.TryGetMember(values, key) is JsonArray list && index >= 0 && index < list.Count ? list[index]?.ToString() ?? "" : "";

    /// <summary>
    /// Text without a comma gives (0, 0) and is not parsed.
    /// </summary>
    public Vector2 GetConfigPos(string key, int index) => GetConfigValue(key, index) is var place && place.Contains(',') ? place.ToVector2() : default;

    /// <summary>
    /// Only a missing value and "0" are false; other text is true, even "false".
    /// </summary>
    public bool GetConfigBool(string key, int index) => GetConfigValue(key, index) is not ("" or "0");

    public SKColor GetConfigColor(string key, int index) => Convert2Color(GetConfigValue(key, index));

    public static SKColor Convert2Color(string hex)
    {
        // The # goes first because the length test counts digits alone: "#11223344" becomes
        // "44112233", with alpha 44 and red 11. Six digits pass unchanged.
        var digits = hex.TrimStart('#');
        // Skia reads the alpha first, these texts have it last.
        if (SKColor.TryParse(digits.Length == 8 ? digits[6..] + digits[..6] : digits, out var colour))
            return colour;
        Log.Error("can not convert this color: " + hex);
        return Unreadable;
    }

    /// <summary>
    /// Looks in the atlas, while GetSpriteFromBundle looks in the bundle itself; ContainsSprite
    /// answers for the atlas only.
    /// </summary>
    public Sprite? GetSprite(string key) => atlas?.GetSprite(key);

    public bool ContainsSprite(string key) => GetSprite(key) != null;

    public Texture? GetTexture(string key) => source.Load<Texture>(key);

    public Sprite? GetSpriteFromBundle(string key) => source.Load<Sprite>(key);

    public bool ContainsRes(string key) => source.Names.Contains(key, StringComparer.OrdinalIgnoreCase);
}

/// <summary>The cover of a profile: a picture or a figure.</summary>
public sealed class PlayerInfoCoverBundle : BaseBundle
{
    public Texture? Tex { get; private set; }

    public string? SkelData { get; private set; }

    public PlayerInfoCoverInfo Info { get; private set; } = new();

    public override void Unpack(AssetBundle bundle)
    {
        // Without a readable config the default Info stays, whose isDynamic is false, so the still
        // picture is loaded.
        Info = Utils.JDeserializeObject<PlayerInfoCoverInfo>(bundle.Load<string>("config")) ?? Info;
        if (Info.isDynamic)
            SkelData = Figure(bundle, FigureName);
        else
            Tex = bundle.Load<Texture>("static");
    }
}

public sealed class PlayerInfoCoverInfo
{
    public float posX, posY, dynamicPosX, dynamicPosY;
    public bool isDynamic;
}

/// <summary>What decorates a profile: a picture or a figure.</summary>
public sealed class PlayerInfoAdornmentBundle : BaseBundle
{
    public Sprite? Sprite { get; private set; }

    public string? SkelData { get; private set; }

    public AdornmentInfo Info { get; private set; } = new();

    public override void Unpack(AssetBundle bundle)
    {
        // Unlike the cover, an adornment without a config loads nothing: both the picture and the
        // figure stay null.
        if (Utils.JDeserializeObject<AdornmentInfo>(bundle.Load<string>("config")) is not { } info)
            return;
        Info = info;
        if (info.isDynamic)
            SkelData = Figure(bundle, FigureName);
        else
            Sprite = bundle.Load<Sprite>("adornment");
    }
}

public sealed class AdornmentInfo
{
    public float posX, posY, dynamicPosX, dynamicPosY;
    public float scale = 1, dynamicScale;
    public bool isFullPic, isDynamic;
}
