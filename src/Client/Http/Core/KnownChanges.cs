using Enums;
using GameHall;
using Vorna.Engine;
using Rest = VornaSwagger.VornaSwaggerProtocal;
using Room = Vorna.RoomApiProtocal;

namespace Vorna;

/// <summary>
/// Requests go over several lines side by side, so what was asked before a change can be answered after it, from before it. The table names the answers that tell
/// something, and the requests, commands and news that change it. An answer that was on its way meanwhile is not taken: it is asked for again.
/// </summary>
public static class KnownChanges
{
    static readonly (string[] Answers, string[] Changes)[] table =
    [
        ([Rest.AccountProfileInfo], [Rest.ProfileEdit, Rest.SetAccountAvatarNew, nameof(Command.PlayerSet)]),
        ([Rest.AccountRelateInfo],
            [Rest.VisitorBindMobileAndJudgment, Rest.AccountRelateMobileAndJudgment, Rest.AccounChangeMobileAndJudgment, Rest.VerificationEmailCode]),
        ([Rest.BlockedPlayers], [Rest.BlockPlayer]),
        ([Rest.MailList], [Rest.ReadMail, Rest.DeleteMail, Rest.ReceiveMail]),
        ([Rest.AccountGameHelpSkinchest], [Rest.AddSkinchestHelp, Rest.SkinchestHelpReceived, Rest.SkinchestBatchHelpAndReceived]),

        // Events and chests
        ([Rest.AccountSignInTimeInfoV2, Rest.IsShowSignInModuleV2], [Rest.SignInRecordAdd, Rest.AccumulateSignInRecordAdd]),
        ([Rest.LevelRewardModelsNew], [Rest.LevelRewardReceive]),
        ([Rest.AccountGoldPassInfo, Rest.AccountGoldPassDetail, Rest.AccountIsBuyPass], [Rest.GoldPassLevelUp, Rest.GoldPassReceiveReward, Rest.GoldPassReceiveGolds]),
        ([Rest.DayRewardReceivedLastTime], [Rest.DayRewardAdd]),
        ([Rest.SkinChestModelsV2], [Rest.SkinchestHelpReceived, Rest.SkinchestBatchHelpAndReceived]),
        ([Rest.SkinChestModelsV2, Rest.SkinChestWeeklyV2],
            [Rest.SkinChestStartTiming, Rest.SkinChestQueueUp, Rest.SkinChestOpened, Rest.AddSkinChestSpeed, Rest.AddAdChestSpeed, Rest.SkinChestWeeklyRewardReceivedV2]),
        ([Rest.AccountPrizeQuiz], [Rest.PrizeQuizWager]),
        ([Rest.ChampionShipEnterInfo, Rest.ChampionShipRank], [Rest.ChampionShipReceiveReward]),
        ([Rest.AccountAcquisitionInfo], [Rest.InviteCodeCommit, Rest.AcquisitionReceiveReward]),
        ([Rest.RewardList], [Rest.ChooseTaskReward, Rest.WriteInvitationCode]),
        ([Rest.AccountRecruitNewInfo], [Rest.AccountRecruitNewShowTaskIsOk]),

        // The store, and films
        ([Rest.AccountShopGiftPackModels], [Rest.AccountShopDailydraw, Rest.AccountShopGiftPackReceived]),
        ([Rest.AccountSigninGiftPackModels, Rest.AccountShopActivityModels], [Rest.AccountSigninGiftPackReceived]),
        ([Rest.AccountLinkGiftPackModels], [Rest.TravelFunGiftLinkReceived]),
        ([Rest.AccountWeekcard], [Rest.WeekcardRewardReceived]),
        ([Rest.AccountVipInfo], [Rest.AccountVipReceiveReward, Rest.VipRenewal]),
        ([Rest.AccountNoble, Rest.GetNobleExchangeItem], [Rest.NobleExchange]),
        ([Rest.AccountLuckydrawActivity], [Rest.LuckydrawActivityDraw]),
        ([Rest.AccountSkinGiftPack], [Rest.SkinGiftPackReceived]),
        ([Rest.GiftPackModels], [Rest.GiftPackReceived]),
        ([Rest.AccountAdShopV2], [Rest.AdMobReceiveRewardV2]),
        ([Rest.AccountAdUndo], [Rest.AddAdUndo]),
        ([Rest.AccountAdFragmentReward], [Rest.AddAdFragmentReward]),
        ([
            Rest.AccountShopGiftPackModels, Rest.AccountSigninGiftPackModels, Rest.AccountShopActivityModels, Rest.AccountLinkGiftPackModels, Rest.AccountWeekcard, Rest.AccountUndocard,
            Rest.AccountVipInfo, Rest.AccountNoble, Rest.GetNobleExchangeItem, Rest.AccountLuckydrawActivity, Rest.AccountSkinGiftPack, Rest.GiftPackModels, Rest.AccountCoinBox,
            Rest.AccountCoinGiftPack, Rest.AccountPreferentialGiftPack, Rest.AccountChatRoomGiftPack, Rest.AccountGoldPassInfo, Rest.AccountGoldPassDetail, Rest.AccountIsBuyPass,
        ], [Rest.GooglePayValidate, Rest.GooglePaySubscriptionValidate]),

        // What is worn and kept in rooms
        ([Room.RequestRoomCars], [Room.RequestRoomCarUse]),
        ([Room.BadgeList], [Room.BadgeUse]),
        ([Room.micwave_list], [Room.micwave_use]),
        ([Room.frame_list], [Room.frame_use]),
        ([Room.GetRoomBackgrounds, Room.GetBackgroundShop], [Room.UseBackground, Room.BuyRoomBackground]),
        ([Room.RequestBackpack],
            [Room.BagUseItem, nameof(Pck.RoomBackpackGoodsUse), nameof(Pck.RoomCoinGift), nameof(Pck.RoomDiamondGift), nameof(Pck.ROOMNOTICEPROPAdd)]),
        ([Room.gift_carousel_list], [Room.gift_carousel_confirm]),
        ([Room.my_community], [Room.community_points]),
        ([Room.mg_room_task, Room.RequestMemberGroupInfo], [Room.mg_room_task_award]),
        ([Room.RequestMemberGroupInfo], [Room.NoticedLevelUp]),
        ([Room.auction_detail], [Room.auction_call]),
        ([Room.lottery_daily, Room.lottery_progressive, Room.lottery_weekly, Room.lottery_dividend], [Room.lottery_take_award]),
        ([Room.game_ticket], [Room.lottery_take_award, nameof(Pck.RecreationGuessBet), nameof(Pck.RECREATIONBINGOBuy)]),

        // Rooms
        ([Room.RoomFind, Room.RoomRoomInfo],
            [Room.RoomCreate, Room.RoomSettingUp, Room.MgNameUpdate, Room.RoomUpgrade, Room.RoomFollow, Room.waterfall_private, Room.RoomMicManage, nameof(Pck.RoomJoin), nameof(Pck.RoomUnjoin), nameof(Pck.RoomRoomDues)]),
        ([Room.list_follow, Room.RoomListJoined], [Room.RoomFollow, nameof(Pck.RoomJoin), nameof(Pck.RoomUnjoin)]),
        ([Room.get_game_live], [nameof(Pck.RoomNotifyWatchNextGame), nameof(Pck.ROOMNOTICEWatchGameCmd)]),
        ([Room.bingo_game_config], [nameof(Pck.ROOMBINGONOTIFYEntrance)]),
        ([Room.crowd_gift, Room.crowd_gift_detail], [nameof(Pck.ROOMNOTICECrowdGiftPopup)]),
        ([Room.GetPrivate], [Room.SetPrivate]),
        ([Room.BlackList], [Room.BlackListEdit, Room.black_list_add, nameof(Pck.RoomKick)]),
        ([Room.DeckLabelUsers], [Room.DeckLabelEdit]),
        ([Room.knight_data], [Room.RoomUpgrade, Room.knight_subscribe, Room.service_auto_pay]),

        // No answer that is asked for again tells of these, but each is done once.
        ([], [
            Rest.SkinFragmentComposed, Rest.SkinChestRewardRaise, Rest.DayRewardRaise, Rest.MiniGameDraw, Rest.BingoNoviceReward, Rest.TravelFunGiftPackReceived,
            Rest.AdGoldPopupReceiveReward, Rest.UserLostCommit, Rest.FeedbackMsgAdd,
            // What has been won is told once.
            Rest.ActivitySeasonRewardReceived, Rest.CheckChampionShipReward, Rest.AccountRecruitNewShowInfo, Rest.RecruitNewMoreReward,
        ]),
        ([], [Room.pchat_send_gift, Room.live_send_gift, Room.guide_enter_room]),

        // These read and write under one path.
        ([], [Room.barrage_setting, Room.game_live_setting]),
    ];

    /// <summary>These have no number, and do something each time: a second code comes, the same report once more, or the code that was right is used up.</summary>
    static readonly HashSet<string> sentOnce =
    [
        Rest.GeeTestJudAddV2, Rest.GeeTestJudAddNewV2, Rest.SmsCodeJudAddV2, Rest.SmsCodeJudAddNew, Rest.SmsCodeJudAddNewV2, Rest.SendEmailCodeNew,
        Rest.MobileRegisterBySmsCode, Rest.SetPwdBySmsCode, Rest.StopUseAccount, Rest.StopUseAccountByPinCode, Rest.FeedbackMsgAddByContact, Rest.SendReport, Room.SearchReport,
    ];

    /// <summary>For each change the answers that have to know it.</summary>
    static readonly Dictionary<string, List<string>> answersTo = TurnRound();

    static Dictionary<string, List<string>> TurnRound()
    {
        var answersTo = new Dictionary<string, List<string>>();
        foreach (var (answers, changes) in table)
            foreach (var change in changes)
            {
                if (!answersTo.TryGetValue(change, out var known))
                    answersTo[change] = known = [];
                known.AddRange(answers);
            }
        return answersTo;
    }

    static readonly AppStatic<Dictionary<string, int>> changes = new(static () => []);

    /// <summary>Changes that wait for one of their kind, and who wants them.</summary>
    static readonly AppStatic<Dictionary<string, Queue<(int Player, Action Send)>>> waiting = new(static () => []);

    /// <summary>Changes of one kind are sent one after another, so that the last one holds.</summary>
    public static void InTurn(string path, Action send)
    {
        if (!IsChange(path))
            send();
        else if (waiting.Value.TryGetValue(path, out var next))
            next.Enqueue((PlayerData.Inst.id, send));
        else
        {
            waiting.Value[path] = [];
            send();
        }
    }

    /// <summary>What somebody else wanted, who has left meanwhile, would be done to the one who plays now.</summary>
    static void End(string path)
    {
        while (waiting.Value.TryGetValue(path, out var next) && next.TryDequeue(out var change))
            if (change.Player == PlayerData.Inst.id)
            {
                change.Send();
                return;
            }
        waiting.Value.Remove(path);
    }

    /// <summary>A request begins.</summary>
    /// <returns>To be called at its end; says whether an answer can be from before a change.</returns>
    public static Func<bool> Begin(string path)
    {
        // Some show a change before it is confirmed.
        Count(path);
        var known = Of(path);
        return () =>
        {
            Note(path);
            End(path);
            return Of(path) != known;
        };
    }

    public static bool IsChange(string path) => answersTo.ContainsKey(path);

    /// <summary>Whether it stays lost when the line breaks: it may have arrived.</summary>
    public static bool IsSentOnce(string path) => sentOnce.Contains(path);

    /// <summary>Something may have changed, over whichever line.</summary>
    public static void Note(string change)
    {
        if (!IsChange(change))
            return;
        Count(change);
        HttpRequestManager.Inst?.NoteSaid();
    }

    static void Count(string change)
    {
        foreach (var answer in answersTo.GetValueOrDefault(change) ?? [])
            changes.Value[answer] = Of(answer) + 1;
    }

    static int Of(string answer) => changes.Value.GetValueOrDefault(answer);
}
