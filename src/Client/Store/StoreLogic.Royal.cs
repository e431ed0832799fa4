using VornaSwagger;

namespace Vorna;

// The royal level, which gives back a part of each purchase.
public sealed partial class StoreLogic
{
    readonly RoyalInfoData RoyalInfoCache = new();
    readonly PayInfoCache PayInfoCache = new();
    readonly RoyalLevelNoticeCache RoyalLevelNotice = new();
    readonly RoyalHistoryCache RoyalHistoryCache = new();

    /// <summary>The player's royal level; nothing before it arrived.</summary>
    public AccountNobleModel? RoyalInfo { get => RoyalInfoCache.Value; set => RoyalInfoCache.Value = value; }

    public AccountShopProductModel? PayInfo => PayInfoCache.Value;

    public AccountNobleRecordResultModel? RoyalHistory => RoyalHistoryCache.Value;

    public void RequestPayInfo()
    {
        if (PayInfoCache.NeedUpdate)
            VornaSwaggerApi.AccountShopProductModel().Then(reply => PayInfoCache.Value = reply);
    }

    /// <param name="forceUpdate">Also when the server was asked a moment ago.</param>
    public void RequestRoyalInfo(bool forceUpdate)
    {
        if (RoyalInfoCache.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AccountNoble(null).Then(TakeRoyalInfo);
    }

    /// <summary>The player's own profile shows his level too.</summary>
    void TakeRoyalInfo(AccountNobleModel? reply)
    {
        var (isFirst, before) = (RoyalInfo == null, RoyalInfo?.level ?? 0);
        RoyalInfo = reply;
        if (reply != null)
        {
            PlayerData.Inst.m_playershowInfo?.nobleLevel = reply.level;
            var info = PayInfoCache.New();
            (info.nobleLevel, info.nobleRebate) = (reply.level, (int)reply.payRatio);
            EventManager.Invoke(VornaSwaggerProtocal.AccountShopProductModel, info);
        }
        if ((reply?.level ?? 0) == before)
            return;
        LoginHttpRequest.Inst.RequestProfileInfo();
        RoyalLevelNotice.ClearTimePick();
        VornaEmojiLogic.Inst.LogicData.VornaEmojisOwned.ClearTimePick();
        EventManager.Invoke(EventEnum.RefreshRoomGifts);
        if (isFirst)
            return;
        PlazaHttpRequest.Inst.TakeRightsOfLevel();
        RequestRoyalLevelNotice(true, false);
    }

    /// <summary>Asks whether the player has to be told of a new royal level.</summary>
    public void RequestRoyalLevelNotice(bool forceUpdate, bool popSequence)
    {
        if (RoyalLevelNotice.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AccountNobleLevelNotice(null).Then(reply => TellRoyalLevel(reply, popSequence));
    }

    /// <param name="wasBusy">A second ago he still looked at something else.</param>
    void TellRoyalLevel(AccountNobleLevelNoticeModel? reply, bool popSequence, bool wasBusy = false)
    {
        RoyalLevelNotice.Value = new();
        if (reply == null || reply.level > RoyalConfigLoader.Inst.MaxLevel)
            return;
        // He reads of the next one there.
        if (UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice))
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalLevelNotice, reply);
            return;
        }
        // What was bought is looked at first and flies to the balance, and a form is filled in.
        var isBusy = UIManager.Inst.ExistUI(UIDataMgr.UIGetObject) || UIManager.Inst.IsFillingIn;
        if (isBusy || wasBusy)
        {
            RoutineManager.WaitForSeconds(1, () =>
            {
                if (PlayerData.Inst.IsLogined)
                    TellRoyalLevel(reply, popSequence, isBusy);
            });
            return;
        }
        if (popSequence || UIManager.Inst.IsPlaying)
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIRoyalLevelNotice.With(reply), PopIndex.RoyalLevelNotice, null, true);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalLevelNotice, reply);
    }

    public void RequestRoyalLevelNoticeSuccess() => VornaSwaggerApi.SetAccountNobleLevelNoticeSuccess(null);

    public void RequestRoyalHistory(bool forceUpdate)
    {
        if (RoyalHistoryCache.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AccountNobleRecord(null).Then(reply =>
            {
                reply?.recordModels?.Sort();
                RoyalHistoryCache.Value = reply;
            });
    }
}

sealed class RoyalInfoData : IUserData<AccountNobleModel>
{
    public override int RequestRate => 30;
}
