namespace Vorna;

public static partial class KestroHelper
{
    /// <summary>Servers offer most pictures twice. The ASTC copy is made for the graphics chips of phones; a desktop takes the PNG.</summary>
    public static string? GetImageUrl(string? pngUrl, string? astcUrl) => pngUrl;
}
