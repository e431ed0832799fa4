using Vorna.Engine;

namespace Vorna;

public static class SundryInfo
{
    public const string defaultHead = "defaultPhoto_1";

    static readonly AppStatic<string[]> words = new(static () => AssetLoader.LoadNative<string[]>("Txts/bannedWords") ?? []);

    /// <summary>Words that no chat may hold, besides those that the servers name.</summary>
    public static string[] SentiWords => words.Value;
}
