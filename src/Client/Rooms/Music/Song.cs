namespace ChatRoom;

public enum SourceType { Local = 0, AppleMusic = 1, GoogleDrive = 2 }

/// <summary>A song on this device. Its path says which one it is.</summary>
public sealed class Song
{
    public string song = "", singer = "", album = "", album_art = "", path = "";

    /// <summary>Milliseconds; 0 until it was played for the first time.</summary>
    public int duration;

    public long size;
    public SourceType sourceType;

    public bool Is(Song? other) => other != null && path == other.path;
}
