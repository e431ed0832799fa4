using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// Texts and the size of pictures. A missing widget is ignored.
public static partial class KestroHelper
{
    public static void SetText(this Text? text, object? content) => text.SetText(Convert.ToString(content, CultureInfo.InvariantCulture));

    public static void SetText(this Text? text, string? content)
    {
        if (text.Alive() is { } shown)
            shown.Content = content ?? "";
    }

    public static void SetText(this Text? text, string? format, params object?[] args) => text.SetText(TextFormat.Fill(format ?? "", args));

    public static void SetText(this InputField? field, object content)
    {
        if (field.Alive() is { } shown)
            shown.Content = Convert.ToString(content, CultureInfo.InvariantCulture)!;
    }

    public static void SetTextWithLocalize(this Text? text, string keycode) => text.SetText(LocalizationManager.GetLocalizationData(keycode));

    public static void SetTextWithLocalize(this Text? text, string keycode, params object?[] args) => text.SetText(LocalizationManager.GetLocalizationData(keycode), args);

    /// <summary>Only when the text is wider than its place.</summary>
    public static void ChangeTextOverflowAlignment(this Text? text, string alignment)
    {
        if (text.Alive() is { } shown && shown.PreferredWidth > shown.Node.SizeDelta.X)
            shown.Alignment = alignment;
    }

    /// <summary>Makes a text smaller that is wider than its place.</summary>
    public static void ChangeTextScaleInOverflowing(this Text? text)
    {
        if (text.Alive() is not { } shown)
            return;
        var place = shown.Node.SizeDelta.X;
        shown.Node.Scale = shown.PreferredWidth > place ? new Vector2(place / shown.PreferredWidth) : Vector2.One;
    }

    public static float GetTextWidthBeforeRendering(this Text text, string value) => GetTextWidth(text, value);

    /// <summary>Cuts a text that is wider than its place, and ends it with dots.</summary>
    public static void SetTextWithEllipsis(this Text text, string value)
    {
        var visible = value.Length;
        while (visible > 1 && GetTextWidth(text, value[..visible]) > text.Node.Size.X)
            visible--;
        text.SetTextWithEllipsis(value, visible);
    }

    public static void SetTextWithEllipsis(this Text text, string value, int characterVisibleCount) =>
        text.Content = characterVisibleCount < value.Length ? ParseEmoji(value[..(characterVisibleCount - 1)]) + "…" : value;

    // Pictures keep their shape

    public static void SetNativeWidth(this Image? image, float width)
    {
        if (NullCheck.IsNotNull(image) && NullCheck.IsNotNull(image.Sprite))
            image.Node.Size = new Vector2(width, width * image.Sprite.Height / image.Sprite.Width);
    }

    public static void SetNativeHeight(this Image? image, float height)
    {
        if (NullCheck.IsNotNull(image) && NullCheck.IsNotNull(image.Sprite))
            image.Node.Size = new Vector2(height * image.Sprite.Width / image.Sprite.Height, height);
    }

    public static void SetNativeWidth(this RawImage? image, float width)
    {
        if (NullCheck.IsNotNull(image) && NullCheck.IsNotNull(image.Texture))
            image.Node.Size = new Vector2(width, width * image.Texture.Height / image.Texture.Width);
    }

    public static void SetNativeHeight(this RawImage? image, float height)
    {
        if (NullCheck.IsNotNull(image) && NullCheck.IsNotNull(image.Texture))
            image.Node.Size = new Vector2(height * image.Texture.Width / image.Texture.Height, height);
    }

    /// <summary>The longer side gets the size.</summary>
    public static void SetClampSize(this Image image, float size)
    {
        if (image.Sprite!.Width > image.Sprite.Height)
            image.SetNativeWidth(size);
        else
            image.SetNativeHeight(size);
    }

    /// <inheritdoc cref="SetClampSize(Image, float)"/>
    public static void SetClampSize(this RawImage image, float size)
    {
        if (image.Texture!.Width > image.Texture.Height)
            image.SetNativeWidth(size);
        else
            image.SetNativeHeight(size);
    }
}
