using System.Numerics;
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>Which sounds dice of a skin bring.</summary>
public sealed class DiceConfig
{
    public DiceConfig(JsonNode entry)
    {
        skinId = entry["skinId"]!.ToLong();
        var sounds = entry["extraSound"]?.ToString() ?? "";
        m_start = sounds.Contains("start") ? $"start_roll_{skinId}" : "";
        m_stop = sounds.Contains("stop") ? $"stop_roll_{skinId}" : "";
    }

    public long skinId { get; }

    /// <summary>Empty for the usual sound.</summary>
    public string m_start { get; }

    public string m_stop { get; }
}

/// <summary>A head frame: where its picture lies, and what it is called.</summary>
public sealed class FrameConfig
{
    readonly Dictionary<GameLanguageId, string> texts = [];

    public FrameConfig(long id, JsonNode entry)
    {
        this.id = id;
        path = entry["path"]?.ToString() ?? "";
        texts[GameLanguageId.English] = entry["desEnglish"]?.ToString() ?? "";
        texts[GameLanguageId.Arabic] = entry["desArabic"]?.ToString() ?? "";
        texts[GameLanguageId.Spanish] = entry["desSpanish"]?.ToString() ?? "";
        texts[GameLanguageId.Portuguese] = entry["desPortuguese"]?.ToString() ?? "";
    }

    public long id { get; }

    /// <summary>Of a picture that comes with the game. Empty for a frame that is a bundle.</summary>
    public string path { get; }

    public string desc => texts.GetValueOrDefault(LanguageManager.Inst.Language) ?? texts[GameLanguageId.English];
}

/// <summary>The videos of a chat-room gift.</summary>
public sealed class CRGfiftUpdateConfig
{
    public CRGfiftUpdateConfig(JsonNode entry)
    {
        id = (entry["ids"] ?? entry["id"] ?? throw new FormatException("A gift without an id")).ToString();
        if ((entry["micEffect"] ?? entry["effect"])?.ToString().Split('|') is { } effect)
            (m_pos, m_scale, m_version) = (effect[0].ToVector2(), effect[1].ToVector2(), effect[2]);
        haveEffect = entry["effect"] != null && entry["micEffect"] == null;
        previewScale = entry["preview"]?.ToVector3() ?? Vector3.One;
        previewPosition = entry["previewPosition"]?.ToVector3() ?? default;
        fxCnt = entry["fxCnt"]?.ToInt32() ?? 1;
    }

    public string id { get; }

    /// <summary>It has a video over the whole screen, not only one on a seat.</summary>
    public bool haveEffect { get; }

    public Vector2 m_pos { get; }

    public Vector2 m_scale { get; }

    public string m_version { get; } = "";

    public Vector3 previewScale { get; }

    public Vector3 previewPosition { get; }

    /// <summary>Of how many videos it is made.</summary>
    public int fxCnt { get; }
}
