using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A player's head: a picture cut to a circle. A moving head is one picture with all frames, row by row from below, in cells of 128 pixels.
/// </summary>
public class CircleImage : RoundImage
{
    const int PerWidth = 128;
    const int UsualFrameRate = 10;

    static readonly Rect Whole = new(0, 0, 1, 1);

    float _deltaTime = 1f / UsualFrameRate;
    int _count;
    int _colCount;
    int _rowCount;
    bool _isLoadAtlas;
    float _timer;
    int _playNum;

    /// <summary>A head that does not move.</summary>
    public Texture? texture
    {
        get => Texture;
        set
        {
            Stop();
            Texture = value;
        }
    }

    public void Stop()
    {
        _isLoadAtlas = false;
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
        PictureDownloader.Inst.GetRes(gifUrl, ResEnum.Heads, Node, entry =>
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
            AssetWatchExtends.ClearNetUrl(Node);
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
        _count = count;
        _colCount = Math.Max(1, atlas.Width / PerWidth);
        _rowCount = Math.Max(1, atlas.Height / PerWidth);
        _isLoadAtlas = true;
        _playNum = 0;
        _timer = _deltaTime;
        ShowFrame(0);
    }

    protected override void OnFixedUpdate()
    {
        if (!_isLoadAtlas)
            return;
        _timer += 0.02f;
        if (_timer < _deltaTime)
            return;
        _timer = 0;
        ShowFrame(_playNum);
        _playNum = _playNum + 1 >= _count ? 0 : _playNum + 1;
    }

    void ShowFrame(int frame)
    {
        var cell = new Vector2(1f / _colCount, 1f / _rowCount);
        UvRect = new Rect(frame % _colCount * cell.X, frame / _colCount * cell.Y, cell.X, cell.Y);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Stop();
    }
}
