using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A guest is known by his device: the same device gets the same account.</summary>
sealed class GuestLogin(Database database, Accounts accounts, Devices devices, LoginAnswers answers)
{
    const int LongestDeviceId = 200;

    public sealed record Request(string? DeviceId, int LanguageId = 0);

    [Post(VornaSwaggerProtocal.VisitorLogin, BeforeLogin = true)]
    public object LogIn(Request request)
    {
        if (string.IsNullOrWhiteSpace(request.DeviceId) || request.DeviceId.Length > LongestDeviceId)
            return Refusal.Silent;
        var (player, isNew) = database.Transaction(() => Find(request.DeviceId));
        return answers.LetIn(player, LoginMethod.Guest, request.LanguageId, isNew);
    }

    (Player Player, bool IsNew) Find(string deviceId)
    {
        if (devices.PlayerOf(deviceId) is { } id && accounts.Find(id) is { } known)
            return (known, false);
        var player = answers.CreatePlayer(Countries.Default);
        devices.Remember(deviceId, player.Id);
        return (player, true);
    }
}
