using GameHall;
using PelmarStore;

namespace Vorna;

/// <summary>When each red mark is there. Most look at what a feature keeps, at the moment they are asked; what is not known yet is nothing new.</summary>
static class RedDotConditions
{
    /// <summary>A task that is done and not yet paid.</summary>
    const int Done = 1;

    static LDGameManager Table => LDGameManager.Inst;

    static VornaTravelData Travel => VornaTravelLogic.Inst.LogicData;

    public static readonly IReadOnlyDictionary<RedDotType, Func<string, NewThings>> All = new Dictionary<RedDotType, Func<string, NewThings>>
    {
        [RedDotType.LoginFeedBack_UnReadMsg] = static _ => HallData.Inst.LoginFeedbackHasNew,
        [RedDotType.FeedBack_UnReadMsg] = static _ => HallData.Inst.feedbackHasNew,
        [RedDotType.SignIn_UnSign] = static _ => SignLogic.Inst.LogicData.PlayerInfos?.IsSignAvaliable == true,
        [RedDotType.SignInCumulation] = static _ => SignLogic.Inst.LogicData.PlayerInfos?.HasCumulation == true,
        [RedDotType.Chest_Open] = static _ => HallData.Inst.isCanOpenChest,
        [RedDotType.Mail] = static _ => MailLogic.Inst.LogicData.Value?.NewCount ?? 0,
        [RedDotType.DailyTask] = static _ => HallData.Inst.dailyTaskList.Exists(static task => task.State == Done),
        [RedDotType.LevelTask] = static _ => HallData.Inst.levelTaskList.Exists(static task => !task.isReceived && task.level <= PlayerData.Inst.level),
        [RedDotType.HasPassEventReward] = static _ => GoldPassMode.Instance.IsEventAvailable,
        [RedDotType.PiggyBank] = static _ => PiggyBankLogic.Inst.LogicData.HasRedot,
        [RedDotType.H5Activity] = static _ => ActivityLogic.Inst.HasEventH5Red(),
        [RedDotType.VersionUpdate] = static _ => HallManager.m_inst?.NeedUpdateVersion == true,
        [RedDotType.LimitTimeGift] = static _ => TimeLimitedActivitiesLogic.Inst.LogicData.CanTakeFree,
        [RedDotType.DiscountTabAvailable] = static tag => Enum.TryParse<DiscountTab>(tag, out var part) ? StoreLogic.Inst.HasGift(part) : StoreLogic.Inst.DisccoutTabAvailable,
        [RedDotType.VipNewPrivilege] = static tag => VipPrivilegesLogic.Inst.IsShowNew(tag),
        [RedDotType.InvitationCanReward] = static _ => HasInvitationReward(),

        // The player
        [RedDotType.HeadUpload] = static _ => TutorialController.Inst is { HaveInit: true } lessons && !lessons.IsTutorialFinish(TutorialEnum.OpenPhoto),
        [RedDotType.HeadFrameDiscount] = static _ => GameData.Inst.DiscountFrameDisplayCache.NeedRedDotShow(),
        [RedDotType.NewLike] = static _ => PlayerData.Inst.LikeData.NewLikes,
        [RedDotType.Medal] = static _ => MedalLogic.Inst.GetAllAvailable(),
        [RedDotType.ActivityMedal] = static _ => MedalLogic.Inst.GetActivityMedalAvailable().Exists(static medal => !MedalRules.IsEventSeen(medal.medalConfigId)),

        // Skins
        [RedDotType.ThemeAllChange] = static _ => HasNew(SkinType.Dice, SkinType.Bubble, SkinType.Token, SkinType.Theme),
        [RedDotType.ThemeBingoAllChange] = static _ => HasNew(SkinType.BingoClick, SkinType.BingoBG),
        [RedDotType.ThemeEntryEffectAllChange] = static _ => HasNew(SkinType.EntryAnimation),
        [RedDotType.PlayerInfoAllChange] = static _ => HasNew(SkinType.PlayerInfoTheme, SkinType.Cover, SkinType.Decoration),
        [RedDotType.DiceFragment] = static _ => HasNew(SkinType.Dice),
        [RedDotType.BubbleFragment] = static _ => HasNew(SkinType.Bubble),
        [RedDotType.TokenFragment] = static _ => HasNew(SkinType.Token),
        [RedDotType.ThemeFragment] = static _ => HasNew(SkinType.Theme),
        [RedDotType.BingoBgFragment] = static _ => HasNew(SkinType.BingoBG),
        [RedDotType.BingoClickFragment] = static _ => HasNew(SkinType.BingoClick),
        [RedDotType.PlayerInfoTheme] = static _ => HasNew(SkinType.PlayerInfoTheme),
        [RedDotType.PlayerInfoCover] = static _ => HasNew(SkinType.Cover),
        [RedDotType.PlayerInfoAdornment] = static _ => HasNew(SkinType.Decoration),

        // The table
        [RedDotType.GameMsgChange] = static _ => Table.msgCount,
        [RedDotType.GamePublicMsgChange] = static _ => Table.msgPanelType == LDMsgType.ALL ? 0 : Table.m_allMsgCount,
        [RedDotType.GameTeamMsgChange] = static _ => Table.msgPanelType == LDMsgType.TEAM ? 0 : Table.m_teamMsgCount,
        [RedDotType.NewTeamRule] = static _ => Table.RoomInfo is { IsNewTeamRule: true } && !PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_"),
        [RedDotType.NewGiftInventory] = static _ => LDGiftManager.Inst.NewInventoryFlag,

        // Friends and rooms
        [RedDotType.Request] = static _ => GameData.Inst.GetNewFriendRequest,
        [RedDotType.PrivateChat] = static tag => ChatMsgManager.Inst.GetUnreadMsgById(tag.Length == 0 ? "All" : tag),
        [RedDotType.ChatRoom] = static _ => HasNoRoomYet,
        [RedDotType.TurnTableRemind] = static _ => ChatRoom.CRTurntableLogic.Inst.LogicData.HasUnseenDraw,
        [RedDotType.GiftsMakeFriend] = static _ => ChatRoom.GiftsMakeFriendLogic.Inst.LogicData.total,

        // Other games
        [RedDotType.MinigameEnterTabChange] = static _ => PlayerPrefsUtil.GetIntWithID(PPDefine.int_mingameEntranceTabRedPoint, 0, "") == 0,
        [RedDotType.GamblingPublicMsgChange] = static _ => GamblingLogic.Inst.msgCount,
        [RedDotType.BingoProp] = static tag => HasBingoNews(tag),
        [RedDotType.TravelActivity] = static _ => Travel.ChampionShipEnterModelData.Value?.isShowRedPoint == true,
        [RedDotType.TravelMapPhotoNew] = static _ => Travel.PhotoUncheckListCache.Value is { Count: > 0 },
        [RedDotType.TravelCarCanUpdate] = static _ => Travel.IsNeedRepair ? Travel.GetCanRepair() : Travel.GetCanUpgrade(out var _),
        [RedDotType.TravelStore] = static _ => TravelPayLogic.Inst.Banner.AvailableList?.Exists(static pack => pack.IsFree) == true,
        [RedDotType.TravelPack] = static tag => TravelPayLogic.Inst.GiftPacks.AvailableList?.Exists(pack => pack.IsFree && $"{pack.giftKpId}" == tag) == true,
        [RedDotType.TravelPhotoUncheckList] = static tag => HasNewPhoto(tag),
    };

    /// <summary>Whoever may go into rooms, and has neither opened nor joined one, is shown the way.</summary>
    static bool HasNoRoomYet => NewModuelLogic.Inst.IsModuleActive(AccountAnimationType.ChatRoomOpenAnimation)
        && ChatRoom.CRPlazaLogic.Inst.LogicData is { HaveInitMyRoom: true, MyRoom.Value: null } rooms && rooms.GetRooms(ChatRoom.RoomTab.Joined) is { Count: 0 };

    /// <param name="tag">1 for helpers that have come, 2 for free packs; without one for both.</param>
    static bool HasBingoNews(string tag) => BingoMatchLogic.Inst.LogicData is var bingo
        && (tag != "2" && bingo.GetBingoMyPropRedDotStatus || tag != "1" && bingo.GetBingoBuyGiftRedDotStatus);

    /// <param name="tag">A stop, or with an @ before it a country.</param>
    static bool HasNewPhoto(string tag) => tag.StartsWith('@')
        ? Travel.PhotoUncheckListCache.Value?.Exists(spot => Travel.SpotAt(spot)?.Country == tag[1..].ToInt()) == true
        : tag.Length > 0 && Travel.PhotoUncheckListCache.Has(tag.ToInt());

    static bool HasNew(params ReadOnlySpan<SkinType> kinds)
    {
        foreach (var kind in kinds)
        {
            if (ThemeManager.Inst.GetFragmentData(kind))
                return true;
        }
        return false;
    }

    /// <summary>A pack of the campaign that friends have earned. Some packs can only be taken while it is shown.</summary>
    static bool HasInvitationReward()
    {
        const int Earned = 1, WhileShown = 1;
        if (RightCollectEntranceLogic.Inst.LogicData.InviteData is not { } campaign)
            return false;
        var now = TimeHelper.ServerSeconds;
        var isShown = now < campaign.showEndTimeSpan;
        return campaign.beginTimeSpan < now && now < campaign.endTimeSpan && (campaign.isShowInvite || campaign.isShowNew && isShown)
            && campaign.giftPackModels?.Exists(pack => pack.status == Earned && (pack.type != WhileShown || isShown)) == true;
    }
}
