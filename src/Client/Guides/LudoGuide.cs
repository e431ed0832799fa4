using System.Numerics;
using System.Text.Json;

namespace Vorna;

/// <summary>What a guided first game is about.</summary>
public enum GuideGameMode
{
    PELMAR = 0,
    BINGO = 1,
}

/// <summary>What the window of the guided games is told.</summary>
public static class LudoGuideOP
{
    /// <summary>With the next step.</summary>
    public static readonly UIMessage<LudoGuideConfig> NEXT_GUIDE = new();
    public static readonly UIMessage HIDE_FINGER = new();
    public static readonly UIMessage SHOW_END = new();

    /// <summary>Taps do nothing until the next step.</summary>
    public static readonly UIMessage HIDE_BTN = new();
    public static readonly UIMessage HIDE_MSG = new();
    public static readonly UIMessage HIDE_MASK = new();
}

/// <summary>With which step of which game the window opens.</summary>
public sealed record LudoGuideData(LudoGuideConfig config, GuideGameMode mode);

/// <summary>
/// One step of a guided game: a thing stays bright, a finger points at it, a bubble says what it is for, and a tap on it goes on. Flags are numbers in its
/// file, places are three numbers.
/// </summary>
public sealed class LudoGuideConfig(JsonElement jd)
{
    /// <summary>Told when its thing is tapped.</summary>
    public int id = (int)Number(jd, "id");

    /// <summary>The text, in the table of toasts.</summary>
    public string msg = Text(jd, "msg");

    /// <summary>What stays bright: "Dice" and "Piece" are those of the board game, anything else is the path of a node. Without one a tap anywhere goes on.</summary>
    public string needHighLightObjectName = Text(jd, "needHighLightObjectName");

    public bool maskColor = IsOn(jd, "maskColor", true);
    public bool showFinger = IsOn(jd, "showFinger", true);

    /// <summary>Whether the bubble is there.</summary>
    public bool oldMsgShow = IsOn(jd, "oldMsgShow", true);

    /// <summary>Where the bubble stands; beside the thing when nothing is said.</summary>
    public Vector2 msgPanelPos = Place(jd, "msgPanelPos");

    /// <summary>So far from its usual place the finger points.</summary>
    public Vector2 fingerPos = Place(jd, "fingerPos");

    /// <summary>Degrees by which it is turned, so that it comes from elsewhere.</summary>
    public float fingerTurn = (float)Number(jd, "fingerTurn");

    /// <summary>Seconds between what the tap does and the next step.</summary>
    public float delayCall = (float)Number(jd, "delayCall");

    /// <summary>The steps of a file, in their order.</summary>
    public static Queue<LudoGuideConfig> ReadAll(string json)
    {
        using var file = JsonDocument.Parse(json);
        return ReadAll(file.RootElement);
    }

    public static Queue<LudoGuideConfig> ReadAll(JsonElement game) =>
        game.TryGetProperty("guides", out var steps) ? new(steps.EnumerateArray().Select(static step => new LudoGuideConfig(step))) : [];

    static string Text(JsonElement step, string key) => step.TryGetProperty(key, out var value) ? value.GetString() ?? "" : "";

    static double Number(JsonElement step, string key) => step.TryGetProperty(key, out var value) ? value.GetDouble() : 0;

    static bool IsOn(JsonElement step, string key, bool usual) => step.TryGetProperty(key, out var value) ? value.GetInt32() != 0 : usual;

    static Vector2 Place(JsonElement step, string key) => step.TryGetProperty(key, out var value) ? new Vector2(value[0].GetSingle(), value[1].GetSingle()) : default;
}
