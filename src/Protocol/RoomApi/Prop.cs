using System.Globalization;
using ChatRoom;
using Xclient;

namespace Web;

public partial class Prop
{
    public PropLabelType GetPropLabelType() =>
        int.TryParse(ActivityRegions, NumberStyles.Integer, CultureInfo.InvariantCulture, out var label) ? (PropLabelType)label : PropLabelType.None;

    /// <summary>The picture on the label, or an empty text.</summary>
    public string GetLabelIconName() => GetPropLabelType() switch
    {
        PropLabelType.Week => "star",
        PropLabelType.Lucky => "lucky",
        _ => "",
    };

    public GiftTag GetPropTag() => GetGiftTabType() switch
    {
        GiftTabType.Club => GiftTag.TagMember,
        GiftTabType.Royal => GiftTag.TagRoyal,
        GiftTabType.Blingbox => GiftTag.TagBox,
        _ => GiftTag.TagNormal,
    };

    public GiftTabType GetGiftTabType() =>
        IsMg == 1 ? GiftTabType.Club
        : IsNoble == 1 ? GiftTabType.Royal
        : boxId < 1 ? GiftTabType.All
        : GiftTabType.Blingbox;
}
