using GameHall;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A player's head: a picture cut to a circle, which can move.</summary>
public class CircleImage : RoundImage
{
    const int UsualFrameRate = 10;
    const float Patience = 0.3f, FadeTime = 0.15f;

    static readonly Rect Whole = new(0, 0, 1, 1);

    float _deltaTime = 1f / UsualFrameRate;
    HeadFrames? frames;
    float _timer;
    int _playNum;
    float presence = 1;
    long awaitedSince;
    Tween? coming;

    /// <summary>A head that does not move.</summary>
    public Texture? texture
    {
        get => Texture;
        set
        {
            Stop();
            Texture = value;
            if (coming is { IsOver: false })
                Come(0);
        }
    }

    /// <summary>Its own picture has been asked for. What is there in its place is seen only when that takes more than a moment.</summary>
    internal void AwaitOwn()
    {
        presence = 0;
        awaitedSince = Clock.Frame;
        Come(Patience);
    }

    void Come(float after)
    {
        coming?.Kill();
        if (after == 0 && Clock.Frame == awaitedSince)
            Show(1);
        else
            coming = Tweens.Value(presence, 1, FadeTime, Show).After(after);
    }

    void Show(float part) => Set(ref presence, part);

    public override void Paint(SKCanvas canvas, SKSize size, float alpha) => base.Paint(canvas, size, alpha * presence);

    public void Stop()
    {
        frames = null;
        UvRect = Whole;
    }

    // Whose head

    public void LoadHead(string? gifUrl, string? staticUrl, int? frameCountV = null, int? fpsV = null, bool? isShowGifV = null, Action? suc = null, Action? fail = null)
    {
        _deltaTime = 1f / (fpsV > 0 ? fpsV.Value : UsualFrameRate);
        LoadDefault();
        if (isShowGifV != true || string.IsNullOrEmpty(gifUrl))
        {
            SetUrl(staticUrl, suc, fail);
            return;
        }
        AwaitOwn();
        PictureDownloader.Inst.GetRes(gifUrl, ResEnum.Heads, this, entry =>
        {
            PlayAtlas(entry.texture, frameCountV ?? 0);
            suc?.Invoke();
        }, fail);
    }

    public void LoadHead(GifAtlasInfo? gifAtlasInfo, string? staticUrl, Action? suc = null, Action? fail = null) =>
        LoadHead(gifAtlasInfo?.AtlasUrl, staticUrl, gifAtlasInfo?.FrameCount, gifAtlasInfo?.FrameRate, gifAtlasInfo?.IsShow, suc, fail);

    public void LoadMe(Action? suc = null, Action? fail = null)
    {
        if (PlayerData.Inst.head is { } head)
            LoadHead(head.atlasUrl, head.serverUrl, head.frameCount, head.frameRate, head.IsShowGif, suc, fail);
    }

    public void LoadOther(PlayerShowInfo? playerInfo, Action? suc = null, Action? fail = null)
    {
        if (playerInfo != null)
            LoadHead(playerInfo.GifAtlasInfo, playerInfo.faceUrl, suc, fail);
    }

    public void LoadOther(ChessGame.FPlayerShowInfo? playerInfo, Action? suc = null, Action? fail = null)
    {
        if (playerInfo != null)
            LoadHead(playerInfo.GifAtlasInfo, playerInfo.faceUrl, suc, fail);
    }

    public void LoadOther(BingoGame.PlayerInfo? playerInfo, Action? suc = null, Action? fail = null)
    {
        if (playerInfo != null)
            LoadHead(GifAtlasInfo.Read(playerInfo.dynamicHeaderUrl), playerInfo.faceUrl, suc, fail);
    }

    public void SetUrl(string? url, Action? suc = null, Action? fail = null)
    {
        if (IsDestroyed)
            return;
        if (string.IsNullOrEmpty(url))
        {
            LoadDefault();
            suc?.Invoke();
            return;
        }
        PictureDownloader.Inst.GetHead(url, this, suc, fail);
    }

    public void LoadDefault() => texture = AssetLoader.GetDefaultHead();

    // Moving heads

    /// <summary>Plays the frames of a picture from its first one.</summary>
    public void PlayAtlas(Texture? atlas, int count)
    {
        texture = atlas;
        if (atlas == null)
            return;
        var cells = new HeadFrames(atlas, count);
        frames = cells;
        _playNum = 0;
        _timer = _deltaTime;
        UvRect = cells[0];
    }

    protected override void OnFixedUpdate()
    {
        if (frames is not { } cells)
            return;
        _timer += 0.02f;
        if (_timer < _deltaTime)
            return;
        _timer = 0;
        UvRect = cells[_playNum];
        _playNum = cells.After(_playNum);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        coming?.Kill();
        Stop();
    }
}
