using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The countries that players can come from, read from the program's assets.</summary>
[Service]
public sealed class Countries
{
    /// <summary>For players whose country nobody knows: the whole world, with a flag of its own.</summary>
    public const int World = 1;

    readonly string folder;
    readonly Dictionary<int, Country> countries;

    public Countries(ServerOptions options)
    {
        folder = Path.Combine(options.AssetsFolder, "Resources", "Txts");
        var list = File.Exists(ListFile) ? JsonNode.Parse(File.ReadAllText(ListFile))?["data"]?["result"] : null;
        countries = list?.Deserialize<List<Country>>(ApiRouter.Json)?.ToDictionary(country => country.Id) ?? [];
    }

    /// <summary>All guests had the flag of one country, whether it was theirs or not.</summary>
    [SchemaStep(5, "countries of guests")]
    static void ForgetCountries(Database database) => database.Execute($"UPDATE players SET country = {World} WHERE country = 81");

    public sealed record Country(int Id, string Name, string ShortName, string FlagUrl);

    string ListFile => Path.Combine(folder, "AllCountryInfo.json");

    public Country? Find(int id) => countries.GetValueOrDefault(id);

    /// <param name="shortName">Two letters, such as BR.</param>
    public int IdOf(string shortName) => countries.Values.FirstOrDefault(country => country.ShortName == shortName)?.Id ?? World;

    public int Known(int id) => countries.ContainsKey(id) ? id : World;

    /// <summary>The file has the form of an answer.</summary>
    [Get(VornaSwaggerProtocal.NationalityList, BeforeLogin = true)]
    public IResult List() => Answer(ListFile);

    /// <summary>The countries that the picker shows first.</summary>
    [Get("/Skin/H5/pelmar/countryInfo/hotcountryinfo.txt", BeforeLogin = true)]
    public IResult First() => Answer(Path.Combine(folder, "hotcountryinfo.json"));

    static IResult Answer(string file) => File.Exists(file) ? Results.File(file, "application/json") : Results.NotFound();
}
