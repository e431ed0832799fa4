using System.Text.Json;

namespace Vorna;

/// <summary>When an offer has popped up for this player, kept in the settings.</summary>
static class PopRecord
{
    const string Separator = "_";

    public static bool CanPop(string key, int popType, int popDays, int popCount) => Read(key).CanPop(popType, popDays, popCount);

    public static void Pop(string key)
    {
        var record = Read(key);
        record.Pop();
        PlayerPrefsUtil.SetStringWithID(key, JsonSerializer.Serialize(record, Utils.JsonSerializerOptions), Separator);
    }

    static PopDate Read(string key) =>
        JsonText.Read<PopDate>(PlayerPrefsUtil.GetStringWithID(key, "{}", Separator)) ?? new PopDate();
}
