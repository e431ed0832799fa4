namespace Vorna;

/// <summary>What is to be told to friends elsewhere.</summary>
public sealed class ShareInfo
{
    public string shareText = "";

    /// <summary>Title, words and address of a post.</summary>
    public string fbTitle = "", fbText = "", fbLink = "";

    /// <summary>With the picture that the server has for <see cref="imageShareType"/>.</summary>
    public bool showImage;
    public int imageShareType;

    /// <summary>Runs when it has been shared.</summary>
    public Action? shareCallback;
}
