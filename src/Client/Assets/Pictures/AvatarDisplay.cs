using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows whose head it is told to show.</summary>
public sealed class AvatarDisplay : Component
{
    [Bind] readonly CircleImage imgCircle = null!;

    public void LoadHead(string? gifUrl, string? staticUrl, int frameCount, int fps, bool isShowGif, Action? suc = null, Action? fail = null) =>
        imgCircle.LoadHead(gifUrl, staticUrl, frameCount, fps, isShowGif, suc, fail);

    public void LoadHead(GifAtlasInfo? gifAtlasInfo, string? staticUrl, Action? suc = null, Action? fail = null) =>
        imgCircle.LoadHead(gifAtlasInfo, staticUrl, suc, fail);

    public void LoadMe(Action? suc = null, Action? fail = null) => imgCircle.LoadMe(suc, fail);

    public void LoadOther(GameHall.PlayerShowInfo? playerInfo, Action? suc = null, Action? fail = null) => imgCircle.LoadOther(playerInfo, suc, fail);

    public void LoadOther(ChessGame.FPlayerShowInfo? playerInfo, Action? suc = null, Action? fail = null) => imgCircle.LoadOther(playerInfo, suc, fail);

    public void LoadOther(BingoGame.PlayerInfo? playerInfo, Action? suc = null, Action? fail = null) => imgCircle.LoadOther(playerInfo, suc, fail);

    public void LoadOther(MiniGame.RankInfo? playerInfo, Action? suc = null, Action? fail = null)
    {
        if (playerInfo != null)
            LoadHead(playerInfo.GifAtlasInfo, playerInfo.faceUrl, suc, fail);
    }

    /// <summary>The player of a seat; the own one as the player knows it.</summary>
    public void Load(ChessGame.PlayerShowInfo? playerShowInfo)
    {
        if (playerShowInfo?.fPlayerInfo is not { } player)
            return;
        if (player.Idx == PlayerData.Inst.id)
            LoadMe();
        else
            LoadOther(player);
    }

    /// <summary>Somebody in a chat room; the own head again as the player knows it.</summary>
    public void Load(ChatRoom.ClientUserModel? clientUserModel)
    {
        if (clientUserModel == null)
            return;
        if (clientUserModel.GetUserId() == PlayerData.Inst.id)
            LoadMe();
        else
            LoadHead(clientUserModel.GetSkin().GifAtlasInfo, clientUserModel.GetHeadPhoto());
    }

    public void SetDefaultHead() => SetDefaultHead(AssetLoader.GetDefaultHead());

    public void SetDefaultHead(Texture? texture) => imgCircle.texture = texture;

    public void SetColor(SKColor color) => imgCircle.Color = color;
}
