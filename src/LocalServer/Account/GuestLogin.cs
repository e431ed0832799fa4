using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A guest is known by his device: the same device gets the same account.</summary>
sealed class GuestLogin(Database database, Accounts accounts, Devices devices, Countries countries, LoginAnswers answers, ServerClock clock)
{
    const int LongestDeviceId = 200;

    /// <summary>Whoever makes guests by the hundred fills the disk and takes the places of others.</summary>
    readonly TriesByPlace newcomers = new(clock, most: 60, TimeSpan.FromHours(1));

    [Post(VornaSwaggerProtocal.VisitorLogin, BeforeLogin = true)]
    public Answer<AccountModel> LogIn(ApiCall call, AccountAddV2ParamModel request)
    {
        if (request.deviceId is not { Length: <= LongestDeviceId } device || string.IsNullOrWhiteSpace(device))
            return Refusal.Failed;
        if (devices.PlayerOf(device) == null && !newcomers.Take(call.Address))
            return Refusal.TooOften;
        var (player, isNew) = database.Transaction(() => Find(device, request));
        return answers.LetIn(player, LoginType.GUEST, request.languageId, isNew);
    }

    (Player Player, bool IsNew) Find(string deviceId, AccountAddV2ParamModel request)
    {
        if (devices.PlayerOf(deviceId) is { } id && accounts.Find(id) is { } known)
            return (WithCountry(known, request.nationalityId), false);
        var player = answers.CreatePlayer(request.nationalityId, request.languageId);
        devices.Remember(deviceId, player.Id);
        return (player, true);
    }

    /// <summary>Who has no country yet gets that of his device.</summary>
    Player WithCountry(Player player, int country)
    {
        if (player.Country != Countries.World || countries.Known(country) == Countries.World)
            return player;
        accounts.SetCountry(player.Id, country);
        return player with { Country = country };
    }
}
