using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Stands where a page of the web would be: it names the page, and a tap opens it in the browser.</summary>
public class WebView : Graphic, IPointerClick
{
    [Bind] string url = "";

    /// <summary>Opens an address in the browser.</summary>
    public static Action<string>? Browser { get; set; }

    public string Url { get => url; set => Set(ref url, value ?? ""); }

    /// <summary>A message from the page.</summary>
    public Listeners<string> onMessage { get; } = new();

    /// <summary>The page wants to be closed; a page in the browser never asks.</summary>
    public Listeners onClosing { get; } = new();

    /// <summary>Scripts reach no page in the browser.</summary>
    public void RunScript(string script) => Log.Info($"{Describe()}: the page is in the browser, its script does not run");

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
            Browser?.Invoke(address.AbsoluteUri);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var middle = new SKPoint(size.Width / 2, size.Height / 2);
        BoxPainter.Draw(canvas, StyleSheet.Box("well"), SKRect.Create(size));
        if (Pictures.Load("Textures/Emoji/globe") is { } globe)
            globe.Texture.Draw(canvas, globe.Area, SKRect.Create(middle.X - 80, middle.Y - 140, 160, 160));
        using var font = new SKFont(Fonts.Face(700), 36) { Subpixel = true };
        using var ink = new SKPaint { IsAntialias = true, Color = StyleSheet.Colour("ink") };
        canvas.DrawText(Uri.TryCreate(url, UriKind.Absolute, out var address) ? address.Host : url, middle.X, middle.Y + 90, SKTextAlign.Center, font, ink);
    }
}
