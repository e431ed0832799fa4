using GameHall;

namespace TravelFunGame;

public partial class AccountInfo
{
    /// <summary>The attacker for the player card of a notice.</summary>
    public PlayerShowInfo ToPlayerShowInfo() => new()
    {
        nikeName = Name,
        faceId = skinID,
        faceUrl = headerUrl,
        Viplevel = vipLevel,
    };
}
