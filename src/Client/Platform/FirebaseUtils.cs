using System.Text.Json;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

public sealed class FirebaseUtils : Singleton<FirebaseUtils>
{
    static readonly AppStatic<Push> push = new(static () => new Push());

    /// <summary>The kind of invitation that a message brought before the login.</summary>
    public static ref string? GameType => ref push.Value.GameType;

    /// <summary>The invitation itself, in Base64.</summary>
    public static ref string? TeamMessage => ref push.Value.TeamMessage;

    public static ref long PushId => ref push.Value.PushId;

    public static ref long AccountId => ref push.Value.AccountId;

    /// <summary>The player came through a message, and nothing else may open by itself.</summary>
    public static ref bool ForceDisplay => ref push.Value.ForceDisplay;

    public static void Clear() => push.Value = new Push();

    /// <summary>Takes what a message holds: "1" is an invitation, "5" a present for somebody who comes back.</summary>
    public static void SetData(string pushType, string data)
    {
        try
        {
            if (pushType == "1" && JsonSerializer.Deserialize<Dictionary<string, string>>(data) is { } invitation)
            {
                TeamMessage = invitation.GetValueOrDefault("Data", TeamMessage ?? "");
                GameType = invitation.GetValueOrDefault("GameType", GameType ?? "");
            }
            else if (pushType == "5" && JsonSerializer.Deserialize<PushMode>(data, JsonText.Options) is { } offer)
            {
                (PushId, AccountId, ForceDisplay) = (offer.PushId, offer.AccountId, true);
                if (PlayerData.Inst.IsLogined)
                    HallManager.ReportPush();
            }
        }
        catch (JsonException exception)
        {
            Log.Error($"A message from outside is damaged: {exception.Message}");
        }
    }

    sealed record PushMode(long PushId, long AccountId);

    sealed class Push
    {
        public string? GameType, TeamMessage;
        public long PushId, AccountId;
        public bool ForceDisplay;
    }

    public static string Token => "";

    // Analytics. No service listens here, so all of it stands in the log. The device isn't named: whoever knows its id can come in as its guest.

    public static void SendEvent(string eventName, params KeyValueParam[] parameters) => Log.Info(AnalyticsUtils.Write("analytics", eventName,
        [new() { Key = "user_id", Value = AnalyticsUtils.Own.Value }, new() { Key = "country", Value = $"{PlayerData.Inst.Country?.id}" }, .. parameters]));

    public static void SetUserId() => SendEvent("user_id");

    public static void SendAppOpen() => SendEvent("app_open");
}
