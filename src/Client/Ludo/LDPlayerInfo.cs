using ChessGame;

namespace Vorna;

/// <summary>Somebody in the room, seated or watching.</summary>
public sealed class LDPlayerInfo(PlayerShowInfo? showInfo)
{
    public PlayerShowInfo? ShowInfo { get; private set; } = showInfo;

    /// <summary>Orange means that no colour is set yet.</summary>
    public ChessMapArea MapArea { get; private set; } = ChessMapArea.Orange;

    public int SitId { get; private set; } = LDConfig.InvaildSitId;

    public bool IsLeft { get; set; }

    public int Idx => ShowInfo?.fPlayerInfo?.Idx ?? 0;

    public void UpdatePlayerInfo(PlayerShowInfo info) => ShowInfo = info;

    public void SetMapArea(ChessMapArea area, int sitId) => (MapArea, SitId) = (area, sitId);
}
