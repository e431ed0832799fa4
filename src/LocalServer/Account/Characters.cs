using GameHall;

namespace Vorna.LocalServer;

/// <summary>Somebody whom the server plays, as assets/Hall describes him.</summary>
/// <param name="Words">What he tells about himself; most do.</param>
public sealed record Character(string Name, int Sex, string Sign, string Words = "")
{
    public ConstellationType Constellation => Enum.Parse<ConstellationType>(Sign);
}

/// <summary>Who the people are whom the server plays, beside name, face and country.</summary>
[Service]
public sealed class Characters(ServerOptions options)
{
    readonly Lazy<Dictionary<string, Character>> all = new(() =>
        (DataFile.Read<List<Character>>(options, "Hall/people.json") ?? []).ToDictionary(static character => character.Name));

    public Character? Find(string name) => all.Value.GetValueOrDefault(name);
}
