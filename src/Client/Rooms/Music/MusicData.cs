using System.Text.Json.Serialization;
using Vorna;

namespace ChatRoom;

/// <summary>One song after the other, or the same again and again.</summary>
public enum MusicPlayType { Sequene = 0, Loop = 1, Count = 2 }

/// <summary>What somebody plays in rooms: his songs and how loud they are. The list and the volume stay on this device.</summary>
public sealed class MusicData
{
    public MusicSequence Sheet = new();

    public MusicPlayType PlayType { get; set; }

    public int Volume = 80;

    public PlayState PlayState { get; set; }

    [JsonIgnore]
    public Song? Current => Sheet.Current;

    [JsonIgnore]
    public Song? Previous => Sheet.Previous;

    [JsonIgnore]
    public Song? Next => Sheet.Next;

    /// <summary>Milliseconds; never less than 1, so that it can divide.</summary>
    [JsonIgnore]
    public int Duration => Math.Max(1, Current?.duration ?? 0);

    public void Init()
    {
        Sheet.Init();
        (PlayType, PlayState) = (MusicPlayType.Sequene, PlayState.None);
    }
}

/// <summary>Each player on this device has songs of his own.</summary>
public sealed class MusicCache() : CacheWithID<MusicData>(PPDefine.STR_ROOM_MUSIC_LIST, "{}")
{
    public override void Reload()
    {
        base.Reload();
        Value?.Init();
    }
}
