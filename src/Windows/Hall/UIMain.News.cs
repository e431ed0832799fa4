using System.Collections;
using GameHall;
using Vorna.Engine;

namespace Vorna;

// What the hall asks the server for. Nothing of it belongs into the first frame, and no frame sends it all.
public sealed partial class UIMain
{
    const float AskDelay = 0.1f;

    /// <summary>What can have changed while another window was open.</summary>
    static IEnumerator AskForNews()
    {
        var hall = HallNet.Inst;
        yield return Wait.Seconds(AskDelay);
        hall.SendFlushCurrency();
        hall.SendFriendList(false);
        hall.SendFriendAdds();
        yield return null;
        hall.SendGetRecentList();
        hall.SendWinRateList(PlayerData.Inst.id);
        hall.SendLikesListReddotReq();
        yield return null;
        if (PlayerData.Inst.BattleFlag && !PlayerPrefsUtil.GetBoolWithID("new_player_sign_show", false, "_"))
            SignLogic.Inst.RequestSignInfos(false, true);
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
        BingoLogic.Inst.RequestBingoProp();
        SkinBoxLogic.Inst.RequestSkinChests();
        VIPLogic.Inst.RequestVipSubscriptionConfigs();
        ActivityLogic.Inst.GetGameEntranceNew();
        yield return null;
        foreach (var skins in (RedDotType[])[RedDotType.ThemeAllChange, RedDotType.ThemeBingoAllChange, RedDotType.ThemeEntryEffectAllChange, RedDotType.PlayerInfoAllChange])
            RedDotManager.Instance.NotifyAll(skins, null, 1);
    }

    /// <summary>What the tab shows, asked once when it is seen.</summary>
    void AskForTab()
    {
        switch (CurrentTab)
        {
            case MainType.EVENTS:
                SignLogic.Inst.RequestSignInfos(false, true);
                PlazaHttpRequest.Inst.GetDayRewardReceiveTime();
                HallNet.Inst.SendDailyTaskRequest(1, 0);
                PlazaHttpRequest.Inst.GetGoldPass();
                ActivityLogic.Inst.RequestEventActivitys(false);
                break;
            case MainType.BATTLE:
                AskForSeasons();
                AskForOffers();
                break;
            case MainType.CHAT:
                ChatRoom.CRPlazaLogic.Inst.RequestLabel();
                AskForRoomGuide();
                break;
            case MainType.SOCIAL:
                HallNet.Inst.SendFriendList(false);
                break;
        }
    }

    static void AskForSeasons()
    {
        HallNet.Inst.OnPropSettleRetsRequest();
        HallNet.Inst.OnGlobalSettleRetsRequest();
        HallNet.Inst.OnSegSettleRetsRequest();
        PlazaHttpRequest.Inst.SendExperienceAdd();
        ActivityLogic.Inst.RequestHomeActivity(false);
    }

    static void AskForOffers()
    {
        var store = StoreLogic.Inst;
        DiscountGiftLogic.Inst.RequestDiscountInfo(false);
        if (UndoCardPurchaseLogic.Inst.PreCheckPop())
            store.RequestUndoCardInfo(true);
        store.RequestRoyalInfo(false);
        store.RequestRoyalLevelNotice(false, true);
        IapLogic.Inst.RestoreOrder();
    }

    void OnResume(int secondsPaused)
    {
        PlazaHttpRequest.Inst.GetGoldPass();
        HallNet.Inst.SendSubscribeSkinRequest();
        HallNet.Inst.SendFlushCurrency();
        if (CurrentTab == MainType.EVENTS)
            ActivityLogic.Inst.RequestEventActivitys(false);
        else if (CurrentTab == MainType.BATTLE)
            AskForSeasons();
    }
}
