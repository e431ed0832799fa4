namespace Vorna.LocalServer;

/// <summary>What every way to log in answers.</summary>
[Service]
public sealed class LoginAnswers(Database database, Accounts accounts, Purse purse, Tokens tokens, Faces faces, Countries countries, StoppedAccounts stopped)
{
    static readonly Amount[] welcome = [Amount.Coins(20_000), Amount.Diamonds(100)];

    public Player CreatePlayer(int country) => database.Transaction(() =>
    {
        var (name, face) = Names.OfGuest(Random.Shared);
        var player = accounts.Create(name, face, countries.Known(country), sex: 0);
        purse.Change(player.Id, "welcome", Reason.Welcome, welcome);
        return player;
    });

    /// <summary>An account that waits for its deletion gets a token too, with which it can only be called back.</summary>
    public object LetIn(Player player, LoginMethod method, int language, bool isNew = false)
    {
        accounts.SetLanguage(player.Id, language);
        var country = countries.Find(player.Country);
        return new
        {
            player.Id,
            ShowNumId = player.Id,
            Gender = player.Sex,
            Token = tokens.Issue(player.Id),
            player.Name,
            AvatarUrl = faces.AddressOf(player.Face),
            Avatar = "",
            NationalId = player.Country,
            NationalName = country?.Name ?? "",
            NationalIcon = country?.FlagUrl ?? "",
            RegisterType = (int)method,
            LoginType = (int)method,
            LanguageId = accounts.LanguageOf(player.Id),
            IsStop = stopped.Since(player.Id) != null,
            IsRegister = isNew,
        };
    }
}

/// <summary>The client's numbers.</summary>
public enum LoginMethod
{
    Guest = 0,
    Phone = 1,
}
