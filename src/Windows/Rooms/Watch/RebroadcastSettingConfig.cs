using System.Text.Json;
using Vorna;

namespace ChatRoom;

/// <summary>How the choices for watched games are called, in the order of their values.</summary>
public sealed class RebroadcastSettingConfig
{
    public MultilingualConfiguration[] GameTypes = [];
    public MultilingualConfiguration[] GameModes = [];
    public int[] Pays = [];

    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    /// <summary>What can't be read offers nothing.</summary>
    public static RebroadcastSettingConfig Read(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? new() : JsonSerializer.Deserialize<RebroadcastSettingConfig>(text, format) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }
}

/// <summary>A name in Spanish, and one for all other languages.</summary>
public sealed class MultilingualConfiguration
{
    public string Eng = "", Spn = "";

    public string Own => LanguageManager.Inst.LangID == (int)GameLanguageId.Spanish ? Spn : Eng;
}
