namespace Vorna;

public enum RequestType
{
    /// <summary>The request core chooses by the path.</summary>
    Unkonw = 0,
    Get = 1,
    Post = 2,
}
