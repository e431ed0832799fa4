using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

public enum GifProcessState
{
    None = 0,
    DecodeAndPack = 1,
    UploadS3 = 2,
    UpdateHeadUrl = 3,
}

/// <summary>All frames of a moving picture in one, row by row from below, and the first of them alone.</summary>
public sealed record GifSheet(string Path, string FirstFrame, int Frames, int Width, int FramesPerSecond);

/// <summary>Makes a moving picture ready for the servers: each frame is cut like the first one. The player can stop it at any step.</summary>
public sealed class GIFProcessController : SingletonTemplate<GIFProcessController>
{
    const int MaxFrameNum = 256;
    const int LeastRoyalLevel = 4;
    const int SecondsUntilClosable = 5;

    CancellationTokenSource? work;

    public GifProcessState State { get; private set; }

    /// <summary>Says of the picture on which it works now that the player doesn't want it any more.</summary>
    public CancellationToken Stopped => work?.Token ?? new CancellationToken(true);

    public static bool CanActiveGif => StoreLogic.Inst.RoyalInfo is { level: >= LeastRoyalLevel };

    /// <summary>Null when it was stopped or the file can't be read; then the player has been told.</summary>
    public async Task<GifSheet?> StartDecodeGif(string path, CropInfo info)
    {
        FinishProcess();
        State = GifProcessState.DecodeAndPack;
        var stopped = work = new CancellationTokenSource();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILoadingClose, new UILoadingCloseData(SecondsUntilClosable, FinishProcess, "loading"));
        var folder = Path.Combine(Device.PersistentDataPath, nameof(ResEnum.Heads));
        var name = $"{Device.Clock.GetLocalNow().ToString("yyyyMMddhhmmssffff", CultureInfo.InvariantCulture)}_{PlayerData.Inst.m_prettyID}.png";
        GifSheet? sheet = null;
        try
        {
            sheet = await Workers.Run(() => Pack(path, info, Path.Combine(folder, "gif_atlas_" + name), Path.Combine(folder, "gif_first_frame_" + name), stopped.Token), stopped.Token);
        }
        catch (OperationCanceledException)
        {
            return null;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"The moving picture can't be read: {x.Message}");
            UIManager.Inst.ToastByID("ids_toast_uploadFail", ToastDelayType.LongDelay);
            FinishProcess();
        }
        return stopped.IsCancellationRequested ? null : sheet;
    }

    public void StartUploadToS3()
    {
        if (State == GifProcessState.DecodeAndPack)
            State = GifProcessState.UploadS3;
    }

    public void StartUpdateHeadUrl()
    {
        if (State == GifProcessState.UploadS3)
            State = GifProcessState.UpdateHeadUrl;
    }

    /// <summary>Ends whatever step runs.</summary>
    public void FinishProcess()
    {
        if (State == GifProcessState.None)
            return;
        State = GifProcessState.None;
        work?.Cancel();
        work = null;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILoadingClose);
    }

    /// <summary>Short pictures keep all their frames; of long ones the first half is taken, and never too many.</summary>
    public static int FramesOf(int count) => count <= MaxFrameNum ? count : Math.Min(MaxFrameNum, count / 2);

    static GifSheet Pack(string path, CropInfo info, string sheetPath, string firstPath, CancellationToken stop)
    {
        using var codec = SKCodec.Create(path) ?? throw new InvalidDataException("it is no picture");
        var frames = codec.FrameInfo;
        var count = Math.Max(1, FramesOf(frames.Length));
        var columns = (int)Math.Ceiling(Math.Sqrt(count));
        var rows = (int)Math.Ceiling((double)count / columns);
        var cell = new Vector2(MathF.Round(info.TargetSize.X), MathF.Round(info.TargetSize.Y));
        using var surface = SKSurface.Create(new SKImageInfo(columns * (int)cell.X, rows * (int)cell.Y, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        var last = -1;
        for (var i = 0; i < count; i++)
        {
            stop.ThrowIfCancellationRequested();
            last = Decode(codec, pixels, frames, i, last);
            using var whole = new Texture(SKImage.FromPixelCopy(pixels.PeekPixels()));
            using var cut = info.Cut(whole);
            if (i == 0)
                Write(firstPath, cut.Image);
            // Sheets count their rows from below.
            surface.Canvas.DrawImage(cut.Image, i % columns * cell.X, (rows - 1 - i / columns) * cell.Y, SKSamplingOptions.Default);
        }
        using (var sheet = surface.Snapshot())
            Write(sheetPath, sheet);
        return new GifSheet(sheetPath, firstPath, count, columns * (int)cell.X, SpeedOf(frames));
    }

    /// <summary>A frame that builds on the one before is drawn over it; the decoder finds back to any other by itself.</summary>
    static int Decode(SKCodec codec, SKBitmap pixels, SKCodecFrameInfo[] frames, int index, int last)
    {
        var isNext = frames.Length > 0 && frames[index].RequiredFrame >= 0 && frames[index].RequiredFrame == last;
        if (!isNext)
            pixels.Erase(SKColors.Transparent);
        var options = frames.Length == 0 ? SKCodecOptions.Default : new SKCodecOptions(index, isNext ? last : -1);
        return codec.GetPixels(pixels.Info, pixels.GetPixels(), options) is SKCodecResult.Success or SKCodecResult.IncompleteInput
            ? index : throw new InvalidDataException($"frame {index} is damaged");
    }

    /// <summary>Frames that ask for no pause at all are shown as everywhere else: ten in a second.</summary>
    static int SpeedOf(SKCodecFrameInfo[] frames) =>
        frames.Length == 0 ? 10 : (int)Math.Clamp(1000 / frames.Average(static frame => frame.Duration <= 10 ? 100 : frame.Duration), 1, 60);

    static void Write(string path, SKImage picture)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        SafeFile.WriteAllBytes(path, png.ToArray());
    }
}
