using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of the small widgets: what needs a text with numbers, a time or a moving head.</summary>
public sealed class WidgetsPage : Component
{
    const int Cell = 128, Columns = 4, Rows = 2;

    [Bind] Text toast = null!;
    [Bind] Button show = null!;
    [Bind("moving/circle/face")] CircleImage moving = null!;
    [Bind] Text durations = null!;
    [Bind] Text dates = null!;
    [Bind] Text counted = null!;
    [Bind] Text amounts = null!;
    [Bind] CountDownTimer clock = null!;
    [Bind] CountDownTimer waiting = null!;

    protected override void OnCreated()
    {
        var news = Texts.Say("gallery_toast", "100 {coin}");
        toast.Content = news;
        show.onClick.Add(() => UIManager.Inst.MakeToast(news, ToastDelayType.LongDelay));

        durations.Content = Lines(new long[] { 45, 125, 3_725, 90_061, 1_000_000 }, seconds => THelper.MaxTimeType(seconds, true, true, true, true));
        var now = TimeHelper.NowTimeStamp;
        dates.Content = Lines(new[] { now, now - 86_400, now - 40 * 86_400 }, THelper.GetSmartDateStatus);
        counted.Content = Lines(new[] { 1, 2, 4, 15 }, count => Texts.Say("gallery_counted", count));
        amounts.Content = Lines(new long[] { 9_500, 128_400, 3_250_000 }, Util.ToKMString);

        clock.Play(95);
        waiting.Play(30);
        waiting.OnTimerOverEvent = () => waiting.Play(30);
        ShowMovingHead();
    }

    static string Lines<T>(IEnumerable<T> values, Func<T, string> write) => string.Join('\n', values.Select(write));

    /// <summary>A head as players upload it: all frames in one picture, the first row below.</summary>
    void ShowMovingHead()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Cell * Columns, Cell * Rows));
        surface.Canvas.Clear(StyleSheet.Colour("saffron"));
        var face = Pictures.Load("Textures/Emoji/face-fox")!.Texture.Image;
        for (var frame = 0; frame < Columns * Rows; frame++)
        {
            var way = MathF.Sin(frame * MathF.Tau / (Columns * Rows));
            surface.Canvas.Save();
            surface.Canvas.Translate((frame % Columns + 0.5f) * Cell, (Rows - frame / Columns - 0.5f) * Cell);
            surface.Canvas.ClipRect(SKRect.Create(-Cell / 2, -Cell / 2, Cell, Cell));
            surface.Canvas.RotateDegrees(way * 14);
            surface.Canvas.DrawImage(face, SKRect.Create(-56, -50, 112, 112), Texture.Smooth);
            surface.Canvas.Restore();
        }
        moving.PlayAtlas(new Texture(surface.Snapshot()), Columns * Rows);
    }
}
