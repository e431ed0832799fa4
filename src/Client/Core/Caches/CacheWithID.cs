namespace Vorna;

/// <summary>
/// A value that each player has of his own and that outlives the run, as JSON in the settings. It is read again when another player logs in.
/// Whoever changes a list in place calls <see cref="Save"/>: writing back the same list saves nothing.
/// </summary>
public abstract class CacheWithID<T>(string key, string? defaultValue = null)
{
    const string Separator = "_";

    int id;
    T? value;

    public string KEY => key;

    /// <summary>The JSON that is read when nothing, or nothing readable, is stored.</summary>
    public string? DEFAULT_VALUE => defaultValue;

    public T? Value
    {
        get
        {
            if (value != null && id == PlayerData.Inst.id)
                return value;
            id = PlayerData.Inst.id;
            Reload();
            return value;
        }
        set
        {
            if (id == PlayerData.Inst.id && EqualityComparer<T>.Default.Equals(this.value, value))
                return;
            this.value = value;
            id = PlayerData.Inst.id;
            Save();
        }
    }

    public virtual void Reload() => value = StoredJson.Read<T>(PlayerPrefsUtil.GetStringWithID(key, defaultValue ?? "", Separator), defaultValue);

    public virtual void Save() => StoredJson.Write(value, text => PlayerPrefsUtil.SetStringWithID(key, text, Separator));
}
