using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What every way to log in answers.</summary>
[Service]
public sealed class LoginAnswers(Database database, Accounts accounts, Purse purse, Looks looks, Tokens tokens, Faces faces, Countries countries, StoppedAccounts stopped)
{
    /// <summary>Two who begin at one computer would hardly know who of them is meant. Where most names are taken, one comes again.</summary>
    const int MostDraws = 50;

    static readonly Amount[] welcome = [Amount.Coins(20_000), Amount.Diamonds(100)];

    public Player CreatePlayer(int country, int language) => database.Transaction(() =>
    {
        var (name, face) = Names.OfGuest(language, Random.Shared);
        for (var tries = 1; tries < MostDraws && accounts.IsNamed(name); tries++)
            (name, face) = Names.OfGuest(language, Random.Shared);
        var player = accounts.Create(name, face, countries.Known(country), sex: 0);
        _ = purse.Give(player.Id, "welcome", Reason.Welcome, welcome);
        looks.DressNewcomer(player.Id);
        database.Afterwards(database.CopySoon);
        return player;
    });

    /// <summary>An account that waits for its deletion gets a token too, with which it can only be called back.</summary>
    public AccountModel LetIn(Player player, LoginType method, int language = 0, bool isNew = false)
    {
        accounts.SetLanguage(player.Id, language);
        var country = countries.Find(player.Country);
        return new AccountModel
        {
            id = player.Id,
            showNumId = player.Id,
            gender = player.Sex,
            token = tokens.Issue(player.Id),
            name = player.Name,
            avatarUrl = faces.AddressOf(player.Face),
            avatar = "",
            nationalId = player.Country,
            nationalName = country?.Name ?? "",
            nationalIcon = country?.FlagUrl ?? "",
            registerType = (int)method,
            loginType = (int)method,
            languageId = accounts.LanguageOf(player.Id),
            isStop = stopped.Since(player.Id) != null,
            isRegister = isNew,
        };
    }
}
