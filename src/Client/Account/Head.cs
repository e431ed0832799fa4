namespace Vorna;

/// <summary>An avatar: a picture, or the frames of an animation in one atlas.</summary>
public sealed class Head
{
    public int id;
    public string localUrl = "";
    public string serverUrl = "";
    public string atlasUrl = "";
    public int frameCount;

    /// <summary>Frames each second.</summary>
    public int frameRate;

    public bool IsShowGif;
}
