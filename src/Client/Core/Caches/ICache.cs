namespace Vorna;

/// <summary>A value of the whole device that outlives the run, as JSON in the settings.</summary>
public abstract class ICache<T>(string key, string? defaultValue = null)
{
    T? value;

    public string KEY => key;

    /// <summary>The JSON that is read when nothing, or nothing readable, is stored.</summary>
    public string? DEFAULT_VALUE => defaultValue;

    public T? Value
    {
        get
        {
            if (value == null)
                Reload();
            return value;
        }
        set
        {
            if (EqualityComparer<T>.Default.Equals(this.value, value))
                return;
            this.value = value;
            Save();
        }
    }

    public virtual void Reload() => value = StoredJson.Read<T>(PlayerPrefs.GetString(key, defaultValue ?? ""), defaultValue);

    public virtual void Save() => StoredJson.Write(value, text => PlayerPrefs.SetString(key, text));
}
