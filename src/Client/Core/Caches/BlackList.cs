using System.Text.Json;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Whom each player of this device has muted. Other threads ask it too.</summary>
public sealed class BlackList
{
    readonly Lock _lockObj = new();
    Dictionary<int, Dictionary<int, bool>>? Values;

    public static int Key => PlayerData.Inst.id;

    public bool IsInBlack(int playerId)
    {
        lock (_lockObj)
            return Own().GetValueOrDefault(playerId);
    }

    public void AddToBlack(int playerId)
    {
        lock (_lockObj)
        {
            Own()[playerId] = true;
            Save();
        }
    }

    public void RemoveBlack(int playerId)
    {
        lock (_lockObj)
        {
            if (!Own().ContainsKey(playerId))
                return;
            Own()[playerId] = false;
            Save();
        }
    }

    Dictionary<int, bool> Own()
    {
        Values ??= Load();
        if (!Values.TryGetValue(Key, out var own))
            Values[Key] = own = [];
        return own;
    }

    /// <summary>Tells the server, which knows what was blocked on other devices, and takes over what it says.</summary>
    public void Complete()
    {
        List<int> known;
        lock (_lockObj)
            known = [.. Own().Where(static muted => muted.Value).Select(static muted => muted.Key)];
        var player = Key;
        VornaSwaggerApi.BlockedPlayers(new() { blocked = known }).Then(all =>
        {
            if (all != null && player == Key)
                Take([.. all]);
        });
    }

    void Take(HashSet<int> all)
    {
        lock (_lockObj)
        {
            var own = Own();
            if (all.SetEquals(own.Where(static muted => muted.Value).Select(static muted => muted.Key)))
                return;
            foreach (var other in own.Keys.Union(all).ToArray())
                own[other] = all.Contains(other);
            Save();
        }
    }

    void Save() => Utils.WriteToCache(PersistPathFile.BlackList, JsonSerializer.Serialize(Values));

    /// <summary>A list that does not parse is set aside, or the next mute would overwrite everybody's.</summary>
    static Dictionary<int, Dictionary<int, bool>> Load()
    {
        var text = Utils.ReadFileTextFromCache(PersistPathFile.BlackList);
        if (string.IsNullOrWhiteSpace(text))
            return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<int, Dictionary<int, bool>>>(text) ?? [];
        }
        catch (JsonException x)
        {
            Log.Exception(x, "the list of muted players is set aside");
            Utils.WriteToCache(PersistPathFile.BlackList + ".damaged", text);
            return [];
        }
    }
}
