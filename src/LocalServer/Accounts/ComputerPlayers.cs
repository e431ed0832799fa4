using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>The people whom the server plays itself. Each keeps name, face and id.</summary>
[Service]
public sealed class ComputerPlayers(Faces faces, Countries countries)
{
    const int FirstId = 900_000_001;
    const int LevelSpread = 3;

    readonly Dictionary<int, TablePlayer> seen = [];

    /// <summary>As the others last saw him at a table.</summary>
    public TablePlayer? Find(int id) => seen.GetValueOrDefault(id);

    /// <summary>Somebody who is not at the table yet and plays about as well as the others.</summary>
    public TablePlayer Invite(IReadOnlyCollection<TablePlayer> table)
    {
        var free = Enumerable.Range(0, Names.People.Count).Where(index => table.All(player => player.Id != FirstId + index)).ToArray();
        var index = free[Random.Shared.Next(free.Length)];
        var (name, country) = Names.People[index];
        var level = (int)table.Average(player => player.Level) + Random.Shared.Next(-LevelSpread, LevelSpread + 1);
        var games = Random.Shared.Next(20, 400);
        return seen[FirstId + index] = new(FirstId + index, name, faces.AddressOf(Names.FaceOf(name)), Math.Max(1, level), IsComputer: true)
        {
            Country = countries.IdOf(country),
            Games = games,
            Wins = games * Random.Shared.Next(25, 55) / 100,
        };
    }
}
