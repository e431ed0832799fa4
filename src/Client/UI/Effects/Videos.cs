using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

public enum VideoEventType
{
    Started = 0,
    FinishedPlaying = 1,
    Error = 2,
}

/// <summary>Plays one clip, which is seen only while it really plays.</summary>
public sealed class SimpleVideoPlayer : Component
{
    [Bind] readonly VideoSurface? _mediaDisplay = null;

    /// <summary>What happens to the clip, and a code that is not 0 when it failed.</summary>
    public Action<VideoEventType, int>? VideoEvent { get; set; }

    public string videoPath { get; private set; } = "";

    /// <summary>Whether the clip goes round. It tells the end of each round.</summary>
    public bool Loop { set => Display.Loop = value; }

    VideoSurface Display => _mediaDisplay ?? GetComponent<VideoSurface>()!;

    protected override void OnCreated()
    {
        Display.onStarted.Add(() => OnVideoEvent(VideoEventType.Started, 0));
        Display.onFinished.Add(() => OnVideoEvent(VideoEventType.FinishedPlaying, 0));
        Display.onError.Add(_ => OnVideoEvent(VideoEventType.Error, 1));
    }

    protected override void OnEnabled() => Show(false);

    /// <summary>A path of a file or an asset, or an address.</summary>
    public void OnOpenVideoFile(string path)
    {
        Show(false);
        if (string.IsNullOrEmpty(path))
            return;
        videoPath = path;
        Display.Node.SetActive(true);
        Display.Source = path;
        Display.Play();
    }

    public void Clear()
    {
        Show(false);
        Display.Stop();
    }

    void OnVideoEvent(VideoEventType type, int errorCode)
    {
        Show(type == VideoEventType.Started || Display.IsPlaying);
        VideoEvent?.Invoke(type, errorCode);
    }

    void Show(bool shown) => Display.Color = shown ? SKColors.White : SKColors.Transparent;
}

/// <summary>Plays the moving background of a theme again and again, until nobody has touched anything for a while. One that is not on disk is fetched first.</summary>
public sealed class MediaPlayerDisplay : BaseBehaviour
{
    [Bind] string videoName = "";

    string videoUrl = "";

    VideoSurface Display => field ??= GetComponent<VideoSurface>()!;

    protected override void OnCreated() => Display.Loop = Display.Rests = true;

    protected override void OnEnabled()
    {
        Hear<string, string>(EventEnum.AssetDownloadSuccess, OnFileDownloadSuccess);
        Play(videoName);
    }

    protected override void OnDisabled() => Display.Stop();

    public void Play(string name)
    {
        if (string.IsNullOrEmpty(name))
            return;

        // The name comes from a server, and the file must stay in its folder.
        if (name.AsSpan().ContainsAny('/', '\\') || name.Contains(".."))
        {
            Log.Warning($"{Describe()}: \"{name}\" is no name of a film");
            return;
        }
        var theme = ThemeManager.Inst;
        (videoName, videoUrl) = (name, Utils.CombineCacheAssetPath(theme.GetMp4LocalURL(name)));
        if (!File.Exists(videoUrl))
        {
            Display.Stop();
            FileDownloader.Inst.StartDownload(theme.GetBackgroundMp4Url(name), videoUrl);
        }
        else if (Node.ActiveInHierarchy)
            Open();
    }

    void OnFileDownloadSuccess(string url, string saveUrl)
    {
        if (videoUrl.Length > 0 && videoUrl == saveUrl)
            Open();
    }

    void Open()
    {
        Display.Source = videoUrl;
        Display.Play();
    }
}
