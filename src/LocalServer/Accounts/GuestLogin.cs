using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A guest is known by his device: the same device gets the same account.</summary>
sealed class GuestLogin(Database database, Accounts accounts, Devices devices, LoginAnswers answers)
{
    const int LongestDeviceId = 200;

    [Post(VornaSwaggerProtocal.VisitorLogin, BeforeLogin = true)]
    public Answer<AccountModel> LogIn(AccountAddV2ParamModel request)
    {
        if (request.deviceId is not { Length: <= LongestDeviceId } device || string.IsNullOrWhiteSpace(device))
            return Refusal.Silent;
        var (player, isNew) = database.Transaction(() => Find(device));
        return answers.LetIn(player, LoginType.GUEST, request.languageId, isNew);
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
