using System.Text.Json;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Whom each player of this device has muted. Other threads ask it too.</summary>
public sealed class BlackList
{
    /// <summary>Whom he had blocked when the server told it last. Those who are only muted, on this device, are not among them.</summary>
    const string Blocked = "BlockedPlayers";

    readonly Lock _lockObj = new();
    Dictionary<int, Dictionary<int, bool>>? Values;

    public static int Key => PlayerData.Inst.id;

    public bool IsInBlack(int playerId)
    {
        lock (_lockObj)
            return Own().GetValueOrDefault(playerId);
    }

    /// <summary>The server knows of it too, as opposed to those who are only muted.</summary>
    public bool IsBlocked(int playerId)
    {
        lock (_lockObj)
            return Own().GetValueOrDefault(playerId) && Told().Contains(playerId);
    }

    static List<int> Told() => JsonText.Read<List<int>>(PlayerPrefsUtil.GetStringWithID(Blocked, "", "_")) ?? [];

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

    /// <summary>Whoever was blocked on another device is not heard on this one either, and whoever is no longer blocked is heard again.</summary>
    public void Complete()
    {
        var player = Key;
        VornaSwaggerApi.BlockedPlayers().Then(blocked =>
        {
            if (player == Key)
                Take(blocked ?? []);
        });
    }

    void Take(List<int> blocked)
    {
        lock (_lockObj)
        {
            var (own, before) = (Own(), Told());
            if (before.SequenceEqual(blocked) && blocked.TrueForAll(other => own.GetValueOrDefault(other)))
                return;
            foreach (var other in before.Except(blocked))
                own[other] = false;
            foreach (var other in blocked)
                own[other] = true;
            PlayerPrefsUtil.SetStringWithID(Blocked, JsonSerializer.Serialize(blocked), "_");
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
