using Common;
using Vorna.Engine;

namespace Vorna;

public static class TravelPeople
{
    /// <summary>Where somebody is from stands beside his name, if it is known.</summary>
    public static void ShowFlag(this TravelSimpleAccountInfo traveller, Image flag)
    {
        flag.Node.SetActive(traveller.countryId > 0);
        if (traveller.countryId > 0)
            AssetLoader.GetCountryPic(traveller.countryId, flag);
    }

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
