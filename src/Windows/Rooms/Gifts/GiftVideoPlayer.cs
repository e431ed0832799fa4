using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Shows the film of the chosen gift in small, over its picture, again and again. All cells of a list share it.</summary>
public sealed class GiftVideoPlayer : BaseBehaviour
{
    [Bind] readonly SimpleVideoPlayer mediaPlayer = null!;

    Prop? prop;
    string videoUrl = "";
    int index = 1;
    Action<bool>? cover;

    static ThemeManager Themes => ThemeManager.Inst;

    protected override void OnCreated() => mediaPlayer.VideoEvent = (kind, _) =>
    {
        if (kind == VideoEventType.Started)
            cover?.Invoke(true);
        else if (kind == VideoEventType.Error)
            Stop();
        else if (prop is { FxCnt: > 1 })
            PlayNext();
    };

    protected override void OnEnabled() => Hear<string, string>(EventEnum.AssetDownloadSuccess, OnDownloaded);

    /// <summary>The panel was closed while it ran.</summary>
    protected override void OnDisabled() => Stop();

    /// <param name="cell">Over it the film is seen.</param>
    /// <param name="cover">Told when the film takes the place of the picture, and when it gives it back.</param>
    public void Play(Prop gift, Node cell, Action<bool> cover)
    {
        Stop();
        if (!Themes.CRGiftHasEffect(gift.Id) && gift.IsCrowdFund < 1)
            return;
        gift.FxCnt = Math.Max(1, gift.FxCnt);
        (prop, index, this.cover) = (gift, 1, cover);
        mediaPlayer.Loop = gift.FxCnt == 1;
        Node.SetParent(cell);
        Node.SetActive(true);
        PlayVideo();
    }

    string EffectId => $"{(Themes.CRGiftHasEffect(prop!.Id) ? prop.Id : prop.Id + RoomMessageData.CrowdFundingIdPrefix)}";

    void PlayVideo()
    {
        if (prop == null || index > prop.FxCnt)
            return;
        videoUrl = Utils.CombineCacheAssetPath(Themes.GetCRMp4LocalURL(EffectId, index));
        if (File.Exists(videoUrl))
            mediaPlayer.OnOpenVideoFile(videoUrl);
        else
            FileDownloader.Inst.StartDownload(Themes.GetCRMp4Url(EffectId, index), videoUrl);
    }

    void OnDownloaded(string url, string file)
    {
        if (prop != null && file == videoUrl)
            mediaPlayer.OnOpenVideoFile(file);
    }

    void PlayNext()
    {
        index = index < prop!.FxCnt ? index + 1 : 1;
        PlayVideo();
    }

    public void Stop()
    {
        (prop, videoUrl) = (null, "");
        mediaPlayer.Clear();
        cover?.Invoke(false);
        cover = null;
    }
}
