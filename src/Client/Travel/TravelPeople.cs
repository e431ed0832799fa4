using Common;
using GameHall;

namespace Vorna;

public static class TravelPeople
{
    extension(SimpleAccountInfo traveller)
    {
        /// <summary>As players are shown everywhere.</summary>
        public GameHall.PlayerShowInfo AsPlayer => new()
        {
            Idx = traveller.Id,
            nikeName = traveller.Name,
            faceUrl = traveller.headerUrl,
            faceId = traveller.skinID,
            prettyId = traveller.prettyId,
            vipLevel2 = traveller.vipLevel2,
            Level = traveller.levelID,
        };
    }
}
