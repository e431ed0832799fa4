using Vorna;

namespace TravelFunGame;

public static class TravelGiftPictures
{
    extension(GiftInfo pack)
    {
        /// <summary>The pictures in the language of the app. No other language stands in for it.</summary>
        public GiftMultiImageUrl? ImageUrls => pack.MultiImageUrls?.Find(pictures => pictures.languageId == LanguageManager.Inst.LangID);
    }
}
