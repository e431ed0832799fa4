using System.Text.Json;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What this player wants to see in rooms; it stays on this device.</summary>
public sealed class ClientRoomLocalSetting
{
    const string Key = nameof(ClientRoomLocalSetting);

    static readonly JsonSerializerOptions format = new() { IncludeFields = true };
    static readonly AppStatic<ClientRoomLocalSetting> stored = new(Read);

    public bool hideGiftEffects, reduceGiftNotice;

    public bool guessedNumber = true, giftFly = true, transitionBackground = true, animationBackground = true, redPackThanksMessage = true;

    public static ClientRoomLocalSetting instance => stored.Value;

    static ClientRoomLocalSetting Read()
    {
        try
        {
            return JsonSerializer.Deserialize<ClientRoomLocalSetting>(PlayerPrefs.GetString(Key, "{}"), format) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    public void Save() => PlayerPrefs.SetString(Key, JsonSerializer.Serialize(this, format));
}
