using System.Buffers.Binary;
using System.Text;

namespace ChatRoom;

/// <summary>Finds the songs on this device that can be played. A large folder takes its time, so they come a few at a time.</summary>
public static class MusicFolder
{
    const int FirstPart = 50, LongestTags = 64 * 1024;

    static readonly HashSet<string> endings = new(StringComparer.OrdinalIgnoreCase) { ".mp3", ".ogg", ".wav" };

    public static IReadOnlyList<string> Endings { get; } = [.. endings.Select(ending => ending[1..])];

    /// <summary>The system's folder for music. Tests take one of their own.</summary>
    public static string Path { get; set; } = Environment.GetFolderPath(Environment.SpecialFolder.MyMusic);

    /// <param name="found">Gets all songs so far, each time there are twice as many.</param>
    /// <returns>All of them.</returns>
    public static List<Song> Scan(string folder, Action<List<Song>> found)
    {
        List<Song> songs = [];
        var next = FirstPart;
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true, MaxRecursionDepth = 8 };
        foreach (var file in Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*", options) : [])
        {
            if (Read(file) is not { } song)
                continue;
            songs.Add(song);
            if (songs.Count < next)
                continue;
            next *= 2;
            found([.. songs]);
        }
        return songs;
    }

    /// <summary>Null for what is no song, or can't be read.</summary>
    public static Song? Read(string file)
    {
        if (!endings.Contains(System.IO.Path.GetExtension(file)))
            return null;
        try
        {
            // Windows shows files that lie in a cloud as well, and fetches each of them as soon as it is read.
            if (File.GetAttributes(file).HasFlag(FileAttributes.Offline))
                return SongOf(file, new FileInfo(file).Length, []);
            // Programs that exchange songs keep them open for writing.
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            var head = new byte[(int)Math.Min(stream.Length, LongestTags)];
            stream.ReadExactly(head);
            return IsSound(head) ? SongOf(file, stream.Length, head) : null;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static Song SongOf(string file, long size, ReadOnlySpan<byte> head)
    {
        var parts = System.IO.Path.GetFileNameWithoutExtension(file).Split(" - ", 2, StringSplitOptions.TrimEntries);
        return new Song
        {
            path = file,
            size = size,
            song = TextOf(head, "TIT2") ?? parts[^1],
            singer = TextOf(head, "TPE1") ?? (parts.Length > 1 ? parts[0] : ""),
        };
    }

    static bool IsSound(ReadOnlySpan<byte> head) =>
        head.StartsWith("ID3"u8) || head.StartsWith("OggS"u8) || head.StartsWith("RIFF"u8) || head is [0xFF, >= 0xE0, ..];

    /// <summary>A text from the notes before the sound of an MP3.</summary>
    static string? TextOf(ReadOnlySpan<byte> head, string frame)
    {
        if (!head.StartsWith("ID3"u8) || head.IndexOf(Encoding.ASCII.GetBytes(frame)) is not (> 0 and var at) || at + 11 > head.Length)
            return null;
        var length = BinaryPrimitives.ReadInt32BigEndian(head[(at + 4)..]) - 1;
        if (length <= 0 || at + 11 + length > head.Length)
            return null;
        var text = head.Slice(at + 11, length);
        var encoding = head[at + 10] switch
        {
            1 when text is [0xFE, 0xFF, ..] => Encoding.BigEndianUnicode,
            1 => Encoding.Unicode,
            2 => Encoding.BigEndianUnicode,
            3 => Encoding.UTF8,
            _ => Encoding.Latin1,
        };
        return encoding.GetString(text).Trim('\uFEFF', '\0', ' ') is { Length: > 0 } found ? found : null;
    }
}
