using System.Numerics;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>A gift at the board: how its picture flies, and what hangs on the head afterwards.</summary>
public sealed class LDGiftBundle : BaseBundle
{
    public string? skeData { get; private set; }

    public LDGiftConfig? config { get; private set; }

    public SpriteAtlas? atlas { get; private set; }

    public Sprite? icon { get; private set; }

    public Sprite? vfxIcon { get; private set; }

    public Sprite? pendanIcon { get; private set; }

    /// <summary>Its sound is kept as a file the first time, which takes a moment.</summary>
    public Task SoundSaved { get; private set; } = Task.CompletedTask;

    public override void Unpack(AssetBundle bundle)
    {
        skeData = Figure(bundle, FigureName, "gift_SkeletonData");
        if (Config(bundle, id) is not { } values)
            return;
        config = new LDGiftConfig(id, values);
        atlas = First<SpriteAtlas>(bundle, "atlas", id);
        if (config.hasSound && !KestroHelper.HasSavedAudio(id, out var path))
            SoundSaved = KestroHelper.ExtractAndSaveAudio(bundle, "sound", Path.GetFileNameWithoutExtension(path));
        icon = Picture("icon") ?? Picture(id);
        vfxIcon = Picture(config.vfxPictureName);
        pendanIcon = Picture(config.pendanName);

        Sprite? Picture(string name) => atlas == null ? bundle.Load<Sprite>(name) : atlas.GetSprite(name);
    }
}

public sealed class LDGiftConfig(string ids, JsonNode config)
{
    public string ids { get; } = ids;

    /// <summary>Of the moving picture, and how many frames it has.</summary>
    public int fps { get; } = config["fps"].ToInt32();

    public int frameCount { get; } = config["frame"].ToInt32();

    /// <summary>What hangs on the receiver's head.</summary>
    public string pendanName { get; } = config["PName"]?.ToString() ?? ids;

    /// <summary>What flies.</summary>
    public string vfxPictureName { get; } = config["EName"]?.ToString() ?? ids;

    public bool useShadow { get; } = config["useShadow"]?.ToBoolean() ?? true;

    public Vector2 shadowPos { get; } = config["sdPos"]?.ToVector2() ?? new Vector2(0, -89);

    public bool vfxNeedRotation { get; } = config["rotate"].ToBoolean();

    public float vfxScale { get; } = config["big"]?.ToFloat() ?? 2;

    public bool yFlip { get; } = config["yflip"].ToBoolean();

    public float flyDuration { get; } = config["flyDuration"]?.ToFloat() ?? 1;

    public bool hasSound { get; } = config["hasSound"].ToBoolean();
}

/// <summary>The pictures of a chat-room gift, one for all languages or one for each.</summary>
public sealed class CRGiftBundle : BaseBundle
{
    /// <summary>By language: English, Arabic, Spanish, Portuguese. Spanish has the Arabic picture.</summary>
    static readonly int[] pictureOfLanguage = [1, 2, 2, 3];

    public Texture?[] m_icons { get; private set; } = [];

    public CRGiftItemConfig? m_config { get; private set; }

    /// <param name="language">As players choose it, from 1 on.</param>
    public Texture? PictureFor(int language) => m_icons.ElementAtOrDefault(m_config is { intel: true } ? language - 1 : 0) ?? m_icons.FirstOrDefault();

    public override void Unpack(AssetBundle bundle)
    {
        m_config = Utils.JDeserializeObject<CRGiftItemConfig>(First<string>(bundle, "config", $"{id}_config"));
        if (m_config == null)
            Log.Error($"config:{id} is null");
        m_icons = m_config is { intel: true } ? [.. pictureOfLanguage.Select(number => bundle.Load<Texture>($"{id}-{number}"))] : [bundle.Load<Texture>(id)];
    }
}

public sealed class CRGiftItemConfig
{
    public long id, effect;

    /// <summary>Where its film shows whoever gets it: middle x and y, size, from, to (seconds).</summary>
    public float[] head = [];

    /// <summary>It has a picture for each language.</summary>
    public bool intel;
}
