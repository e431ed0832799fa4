using System.Globalization;
using Vorna;

namespace VornaSwagger;

public partial class AccountSigninGiftPackModel
{
    const string Separator = "_";

    public bool CanBuy => !isBuy && TimeHelper.ServerSeconds < endTimeSpan;

    /// <summary>A day's reward can be taken.</summary>
    public bool Available => dayRewardConfig?.Exists(day => day.canReceive) == true;

    /// <summary>A day is still to come.</summary>
    public bool ExistCanRecieve => isBuy && dayRewardConfig?.Exists(day => !day.canReceive && !day.isReceived) == true;

    public bool IsAllUnlock => isBuy && dayRewardConfig?.TrueForAll(day => day.canReceive || day.isReceived) == true;

    public bool IsAllRecieve => isBuy && dayRewardConfig?.TrueForAll(day => day.isReceived) == true;

    /// <summary>What the countdown on the pack runs to.</summary>
    public long NewEndTimeSpan => IsAllRecieve ? 0 : ExistCanRecieve ? nextReceiveTimeSpan : endTimeSpan;

    public string CacheKey => string.Create(CultureInfo.InvariantCulture, $"newplayer_pack_pop_cache_{packId}");

    string DontPromptKey => string.Create(CultureInfo.InvariantCulture, $"newplayer_pack_dont_pop_today_{packId}");

    static string Today => TimeHelper.DateNowW5String("yyyy-MM-dd");

    public bool CanPop()
    {
        var isDue = isBuy ? Available : PlayerPrefsUtil.GetStringWithID(DontPromptKey, "-", Separator) != Today;
        return isDue && PopRecord.CanPop(CacheKey, popType: 2, popDays: 1, popupNum);
    }

    public void Pop() => PopRecord.Pop(CacheKey);

    /// <summary>The player does not want to see the pack again today.</summary>
    public void DontPrompt(bool value)
    {
        if (value)
            PlayerPrefsUtil.SetStringWithID(DontPromptKey, Today, Separator);
        else
            PlayerPrefsUtil.DeleteKeyWithID(DontPromptKey, Separator);
    }
}

public partial class AccountShopActivityModel : IStoreActivityPack
{
    const int SigninPack = 1;

    AccountSigninGiftPackModel? packInfo;

    public int ActivityType => type;

    /// <summary>Only activities of the first type bring a pack.</summary>
    public AccountSigninGiftPackModel? PackInfo =>
        type == SigninPack ? packInfo ??= JsonText.Read<AccountSigninGiftPackModel>(giftPackInfo) : null;

    public bool Available => PackInfo?.Available == true;

    public bool CanBuy => PackInfo?.CanBuy == true;

    public int GetPriority() => 0;

    public bool CheckIsActive() => PackInfo?.NewEndTimeSpan >= TimeHelper.ServerSeconds;

    public int GetSecondPriority() => 0;

    public long GetPackId() => PackInfo?.packId ?? -1;
}
