using Vorna;
using Web;

namespace ChatRoom;

public sealed class BagItemExpireData
{
    public List<ExpireData> list = [];

    public sealed class ExpireData
    {
        public long id;

        /// <summary>1 within a week, 2 within a day, 3 within an hour.</summary>
        public int type;
    }
}

/// <summary>Of which things in the backpack he was told that they end soon.</summary>
public sealed class BagItemExpireCache() : CacheWithID<BagItemExpireData>("BagItemExpireCache", "{}")
{
    const int Hour = 3600, Day = 24 * Hour, Week = 7 * Day;

    public static int GetTypeValue(long exipreTime) => (exipreTime - TimeHelper.ServerSeconds) switch
    {
        < 1 => 0,
        < Hour => 3,
        < Day => 2,
        < Week => 1,
        _ => 0,
    };

    /// <summary>Whether there is something new to tell.</summary>
    public bool Check(IReadOnlyCollection<GoodsItem>? list)
    {
        if (list is not { Count: > 0 })
            return false;
        Value!.list.RemoveAll(told => !list.Any(item => item.BackpackId == told.id));
        var isNew = false;
        foreach (var item in list.Where(static item => item.ExpireAt != 0))
            if (GetTypeValue(item.ExpireAt) is > 0 and var level)
                isNew |= Update(item.BackpackId, level);
        Save();
        return isNew;
    }

    /// <summary>False when it was told already.</summary>
    public bool Update(long id, int typeValue)
    {
        var told = Value!.list.Find(told => told.id == id);
        if (told?.type == typeValue)
            return false;
        if (told == null)
            Value.list.Add(told = new BagItemExpireData.ExpireData { id = id });
        told.type = typeValue;
        return true;
    }
}

/// <summary>Finds out which of somebody's things have ended since he last saw them.</summary>
public sealed class Expires<T>
{
    string key = "";
    Func<T, bool> expiresCheck = static _ => false;
    Func<T, T, bool> comparison = static (_, _) => false;
    List<T> list = [];

    public static Expires<T> Load(string key, Func<T, bool> expiresCheck, Func<T, T, bool> comparison) => new()
    {
        key = key,
        expiresCheck = expiresCheck,
        comparison = comparison,
        list = PlayerPrefs.HasKey(key) ? StoredJson.Read<List<T>>(PlayerPrefs.GetString(key), "[]") ?? [] : [],
    };

    /// <summary>Those that have ended, also when the server doesn't list them any more.</summary>
    public List<T> Check(IEnumerable<T>? newList, Comparison<T>? sortComparison = null)
    {
        var now = newList?.ToList() ?? [];
        var ended = now.Where(expiresCheck).Reverse().ToList();
        now.RemoveAll(new Predicate<T>(expiresCheck));
        ended.AddRange(list.Where(known => !now.Exists(item => comparison(known, item)) && !ended.Exists(item => comparison(known, item)) && expiresCheck(known)).ToArray());
        if (sortComparison != null)
            ended = [.. ended.Order(Comparer<T>.Create(sortComparison))];
        list = now;
        return ended;
    }

    public void Save() => StoredJson.Write(list, text => PlayerPrefs.SetString(key, text));
}
