namespace Vorna;

/// <summary>The icon of a relation level, as JSON in its configuration.</summary>
public sealed class RelationLvIconInfo
{
    public string? ImgIconUrl { get; set; }
    public string? AstcImgIconUrl { get; set; }
    public int AnimationId { get; set; }
}

public sealed class ImageMultiUrl
{
    public string? ImgIconUrl { get; set; }
    public string? AstcImgIconUrl { get; set; }
}

public sealed class ImageMultiBgUrl
{
    public string? ImgUrl { get; set; }
    public string? AstcImgUrl { get; set; }
}
