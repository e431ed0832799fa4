namespace Vorna.LocalServer;

/// <summary>A guest is known by his device: the same device gets the same account.</summary>
internal sealed class GuestLogin(Database database, Accounts accounts, Devices devices, Tokens tokens, Faces faces)
{
    private const int LongestDeviceId = 200;
    private static readonly Balance Welcome = new(Coins: 20_000, Diamonds: 100);

    public sealed record Request(string? DeviceId, int LanguageId = 0);

    [Post("/VornaGame/AccountRelation/VisitorLogin", BeforeLogin = true)]
    public object LogIn(Request request)
    {
        if (string.IsNullOrWhiteSpace(request.DeviceId) || request.DeviceId.Length > LongestDeviceId)
            return Refusal.Silent;
        var (player, isNew) = database.Transaction(() => Find(request.DeviceId));
        accounts.SetLanguage(player.Id, request.LanguageId);
        return new
        {
            player.Id,
            Token = tokens.Issue(player.Id),
            player.Name,
            AvatarUrl = faces.AddressOf(player.Face),
            Avatar = "",
            NationalId = player.Country,
            NationalName = "",
            NationalIcon = "",
            RegisterType = 0,
            LoginType = 0,
            IsStop = false,
            IsRegister = isNew
        };
    }

    public sealed record Profile(int LanguageId = 0);

    /// <summary>Of a profile only the language is kept; names and faces are the server's.</summary>
    [Post("/VornaGame/AccountRelation/ProfileEdit")]
    public bool EditProfile(ApiCall call, Profile profile)
    {
        accounts.SetLanguage(call.PlayerId, profile.LanguageId);
        return true;
    }

    private (Player Player, bool IsNew) Find(string deviceId)
    {
        if (devices.PlayerOf(deviceId) is { } id && accounts.Find(id) is { } known)
            return (known, false);
        var (name, face) = Names.OfGuest(Random.Shared);
        var player = accounts.Create(name, face, Countries.Default, sex: 0, Welcome);
        devices.Remember(deviceId, player.Id);
        return (player, true);
    }
}
