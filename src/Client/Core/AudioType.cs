namespace Basic;

/// <summary>The kind of a sound file; its name in lower case is the file's ending.</summary>
public enum AudioType
{
    Mp3 = 13,
    WAV = 20,
}
