using System.Collections;
using Vorna.Engine;

namespace Vorna;

// What the hall asks the server for. Nothing of it belongs into the first frame, and each later frame asks one thing.
public sealed partial class UIMain
{
    const float AskDelay = 0.1f;

    Routine? asking;

    static IEnumerator AskOneByOne(params Action[] questions)
    {
        yield return Wait.Seconds(AskDelay);
        foreach (var ask in questions)
        {
            ask();
            yield return null;
        }
    }

    /// <summary>What can have changed while another window was open.</summary>
    void AskForNews()
    {
        var hall = HallNet.Inst;
        StartRoutine(AskOneByOne(
            hall.SendFlushCurrency,
            () => hall.SendFriendList(false),
            hall.SendFriendAdds,
            hall.SendGetRecentList,
            () => hall.SendWinRateList(PlayerData.Inst.id),
            hall.SendLikesListReddotReq,
            AskForFirstGifts,
            () => StoreLogic.Inst.RequestStoreGifts(true),
            StoreLogic.Inst.RequestWeeklyCardInfo,
            () => MailLogic.Inst.RequestMailList(false),
            () => StoreLogic.Inst.RequestNewplayerPack(true, false),
            () => StoreLogic.Inst.RequestHallLinkGiftPacks(0, false),
            () => PlazaHttpRequest.Inst.RequestPopupInfoModels(false),
            TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing,
            BingoLogic.Inst.RequestBingoProp,
            () => SkinBoxLogic.Inst.RequestSkinChests(),
            VIPLogic.Inst.RequestVipSubscriptionConfigs,
            ActivityLogic.Inst.GetGameEntranceNew,
            ActivityLogic.Inst.RequestBackgroundImage));
    }

    static void AskForFirstGifts()
    {
        if (PlayerData.Inst.BattleFlag && !PlayerPrefsUtil.GetBoolWithID(PPDefine.NewPlayerSignShow, false, "_"))
            SignLogic.Inst.RequestSignInfos(false, true);
    }

    /// <summary>What the tab shows. Whoever turns on at once leaves its questions unasked.</summary>
    void AskForTab()
    {
        asking?.Stop();
        asking = StartRoutine(AskOneByOne(CurrentTab switch
        {
            MainType.EVENTS =>
            [
                () => SignLogic.Inst.RequestSignInfos(false, true),
                PlazaHttpRequest.Inst.GetDayRewardReceiveTime,
                HallNet.Inst.AskForDailyTasks,
                PlazaHttpRequest.Inst.GetGoldPass,
                () => ActivityLogic.Inst.RequestEventActivitys(false),
            ],
            MainType.BATTLE =>
            [
                static () => Game.GameHallMgr.Inst?.GameRankMgr.ShowTip(),
                .. Seasons,
                PlazaHttpRequest.Inst.GetGoldPass,
                () => DiscountGiftLogic.Inst.RequestDiscountInfo(true),
                OfferUndoCard,
                () => StoreLogic.Inst.RequestRoyalInfo(false),
                () => StoreLogic.Inst.RequestRoyalLevelNotice(false, true),
                IapLogic.Inst.RestoreOrder,
            ],
            MainType.CHAT => [() => ChatRoom.CRPlazaLogic.Inst.RequestLabel(), AskForRoomGuide],
            MainType.SOCIAL => [() => HallNet.Inst.SendFriendList(false)],
            _ => [],
        }));
    }

    static Action[] Seasons =>
    [
        HallNet.Inst.OnPropSettleRetsRequest,
        HallNet.Inst.OnGlobalSettleRetsRequest,
        HallNet.Inst.OnSegSettleRetsRequest,
        PlazaHttpRequest.Inst.SendExperienceAdd,
        () => ActivityLogic.Inst.RequestHomeActivity(false),
    ];

    static void OfferUndoCard()
    {
        if (UndoCardPurchaseLogic.Inst.PreCheckPop())
            StoreLogic.Inst.RequestUndoCardInfo(true);
    }

    void OnDayBegan()
    {
        AskForNews();
        AskForTab();
    }

    void OnResume(int secondsPaused)
    {
        RestartUpdateProps();
        PlazaHttpRequest.Inst.GetGoldPass();
        HallNet.Inst.SendSubscribeSkinRequest();
        HallNet.Inst.SendFlushCurrency();
        if (CurrentTab == MainType.EVENTS)
            ActivityLogic.Inst.RequestEventActivitys(false);
        else if (CurrentTab == MainType.BATTLE)
            StartRoutine(AskOneByOne(Seasons));
    }
}
