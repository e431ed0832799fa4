using System.Collections.Concurrent;
using SkiaSharp;
using Topten.RichTextKit;

namespace Vorna.Engine;

/// <summary>The bundled fonts, and no others: text looks the same on every computer.</summary>
public sealed class Fonts : FontMapper, ICharacterMatcher
{
    internal const string EmojiFamily = "emoji";

    const string EmojiFile = "NotoColorEmoji.ttf";

    static readonly int[] weights = [500, 600, 700, 800];

    readonly string folder = Path.Combine(AssetFolder.Path, "Fonts");
    readonly ConcurrentDictionary<string, SKTypeface> faces = [];
    readonly ConcurrentDictionary<(int Rune, int Weight), SKTypeface?> matches = [];

    Fonts() => Emoji = new EmojiPictures(Path.Combine(folder, EmojiFile));

    static readonly Lazy<Fonts> installed = new(() =>
    {
        var fonts = new Fonts();
        Default = fonts;
        FontFallback.CharacterMatcher = fonts;
        return fonts;
    });

    internal static Fonts Installed => installed.Value;

    internal EmojiPictures Emoji { get; }

    /// <summary>The face of the look in a weight from 500 to 800.</summary>
    public static SKTypeface Face(int weight) => Installed.Load($"baloo-2-latin-{Near(weight)}.ttf");

    /// <summary>The face that a character is drawn with.</summary>
    internal static SKTypeface FaceFor(int character, int weight) => Installed.matches.GetOrAdd((character, Near(weight)), Installed.Find) ?? Face(weight);

    static int Near(int weight) => weights.MinBy(known => Math.Abs(known - weight));

    SKTypeface Load(string file) => faces.GetOrAdd(file, static (file, folder) =>
    {
        var face = SKTypeface.FromFile(Path.Combine(folder, file));
        if (face == null)
            Log.Error($"the font {file} is missing");
        return face ?? SKTypeface.Default;
    }, folder);

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        style.FontFamily == EmojiFamily ? Load(EmojiFile) : Face(style.FontWeight);

    public SKTypeface MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
    {
        // No run begins at a joiner or a mark that changes the sign before it.
        if (character is 0xFE0F or 0xFE0E or 0x200D or 0x20E3 or (>= 0xE0020 and <= 0xE007F))
            return null!;
        return matches.GetOrAdd((character, Near(weight)), Find)!;
    }

    SKTypeface? Find((int Rune, int Weight) wanted)
    {
        var isBold = wanted.Weight >= 600;
        string[] order =
        [
            $"baloo-2-latin-{wanted.Weight}.ttf",
            $"baloo-2-latin-ext-{wanted.Weight}.ttf",
            $"baloo-bhaijaan-2-arabic-{wanted.Weight}.ttf",
            isBold ? "NotoSans_700Bold.ttf" : "NotoSans_400Regular.ttf",
            isBold ? "NotoSansArabicUI-Bold.ttf" : "NotoSansArabicUI-Regular.ttf",
            "NotoSansSC_400Regular.ttf",
            "NotoSansKR_400Regular.ttf",
            EmojiFile,
        ];
        if (wanted.Rune >= 0x1F000)
            order = [EmojiFile, .. order];
        return order.Select(Load).FirstOrDefault(face => Has(face, wanted.Rune));
    }

    static bool Has(SKTypeface face, int rune)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(rune);
    }
}
