using Vorna;
using Web;

namespace ChatRoom;

public static class GiftLabels
{
    extension(Prop gift)
    {
        /// <summary>The page that the label leads to, or an empty text.</summary>
        public string GetLabelUrl() => gift.GetPropLabelType() switch
        {
            PropLabelType.Week => CRPlazaLogic.Inst.LogicData.weekGiftAdd.Value ?? "",
            PropLabelType.Lucky => CRPlazaLogic.Inst.LogicData.luckyGiftAdd.Value ?? "",
            _ => "",
        };

        public string GetLableContent() => gift.GetPropLabelType() switch
        {
            PropLabelType.Week => LocalizationManager.GetLocalizationData("cr_weekgift1"),
            PropLabelType.Lucky => LocalizationManager.GetLocalizationData("cr_lucky_gifts"),
            _ => "",
        };
    }
}
