using System.Text.Json.Serialization;

namespace ChatRoom;

/// <summary>The songs that the player has chosen, in their order, and which of them is the current one.</summary>
public sealed class MusicSequence
{
    const int None = -1;

    HashSet<string> paths = [];

    /// <summary>−1 when none is.</summary>
    public int Index = None;

    public List<Song> Songs = [];

    [JsonIgnore]
    public int Count => Songs.Count;

    [JsonIgnore]
    public Song? Current => Songs.ElementAtOrDefault(Index);

    /// <summary>After the last one comes the first.</summary>
    [JsonIgnore]
    public Song? Next => Count == 0 || Index < 0 ? null : Songs[(Index + 1) % Count];

    [JsonIgnore]
    public Song? Previous => Count == 0 ? null : Index < 1 ? Songs[^1] : Songs[Index - 1];

    public void Init()
    {
        Songs.RemoveAll(static song => song == null || string.IsNullOrEmpty(song.path));
        paths = [.. Songs.Select(song => song.path)];
        Index = None;
    }

    public bool Contains(Song song) => paths.Contains(song.path);

    public int Indexof(Song? song) => song == null ? None : Songs.FindIndex(song.Is);

    public void Insert(int index, Song item)
    {
        if (index > Count || !paths.Add(item.path))
            return;
        Songs.Insert(index, item);
        if (Index >= index)
            Index++;
    }

    /// <summary>When the current one goes, the nearest that stays becomes it. Says whether that happened.</summary>
    public bool Remove(Predicate<Song> match)
    {
        var current = Current;
        var isGone = current != null && match(current);
        var successor = !isGone ? current : Songs.Skip(Index + 1).FirstOrDefault(song => !match(song)) ?? Songs.Take(Index).LastOrDefault(song => !match(song));
        Songs.RemoveAll(match);
        paths = [.. Songs.Select(song => song.path)];
        Index = Indexof(successor);
        return isGone;
    }

    public void UpdateCurrent(Song? song)
    {
        if (song != null && !song.Is(Current))
            Index = Indexof(song);
    }
}
