using System.Text.Json;
using GameHallV2;

namespace Vorna;

/// <summary>For which rules of the game the newer way of playing in teams is on.</summary>
public sealed class NewTeamConfigCache : IUserData<List<NewTeamValveConfig>>
{
    public string ToJson() => Value == null ? "[]" : JsonSerializer.Serialize(Value, Utils.JsonSerializerOptions);
}

/// <summary>The pictures that tell of the newer way of playing in teams.</summary>
public sealed class NewTeamConfigData
{
    public NewTeamModeConfigResponse? resp;

    static bool IsSpanish => LanguageManager.Inst.Language == GameLanguageId.Spanish;

    public string GetBigUrl() => (IsSpanish ? resp?.newTeamBigUrlES : resp?.newTeamBigUrlEN) ?? "";

    public string GetInViteUrl() => (IsSpanish ? resp?.newTeamInViteUrlES : resp?.newTeamInViteUrlEN) ?? "";

    public string GetPrivateInviteNameUrl() => (IsSpanish ? resp?.newTeamPrivateInviteNameUrlES : resp?.newTeamPrivateInviteNameUrlEN) ?? "";

    public string GetPrivateInViteUrl() => (IsSpanish ? resp?.newTeamPrivateInViteUrlES : resp?.newTeamPrivateInViteUrlEN) ?? "";
}
