using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>When the pack for new players may pop up by itself.</summary>
public static class SigninPackRules
{
    const string Separator = "_";

    static string Today => $"{TimeHelper.Today}";

    extension(AccountSigninGiftPackModel pack)
    {
        public string CacheKey => string.Format(CultureInfo.InvariantCulture, PPDefine.NEWPLAYER_PACK_POP_CACHE_F, pack.packId);

        string DontPromptKey => string.Format(CultureInfo.InvariantCulture, PPDefine.NEWPLAYER_PACK_DONT_POP_F, pack.packId);

        public bool IsOffToday => PlayerPrefsUtil.GetStringWithID(pack.DontPromptKey, "-", Separator) == Today;

        public bool CanPop()
        {
            var isDue = pack.isBuy ? pack.Available : !pack.IsOffToday;
            return isDue && PopRecord.CanPop(pack.CacheKey, popType: 2, popDays: 1, pack.popupNum);
        }

        public void Pop() => PopRecord.Pop(pack.CacheKey);

        /// <summary>The player does not want to see the pack again today.</summary>
        public void DontPrompt(bool value)
        {
            if (value)
                PlayerPrefsUtil.SetStringWithID(pack.DontPromptKey, Today, Separator);
            else
                PlayerPrefsUtil.DeleteKeyWithID(pack.DontPromptKey, Separator);
        }
    }
}
