using System.Collections.Frozen;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// Who hears what happens in a room. Whoever does something learns it from his answer, and mostly must not hear it again: he would sit twice, or lock a
/// seat for good.
/// </summary>
static class RoomNews
{
    public enum Audience
    {
        /// <summary>Everybody but the one who did it.</summary>
        Others,

        /// <summary>Also the one who did it: his client shows it only then.</summary>
        Everybody,

        /// <summary>One person, to whom it is sent with <see cref="RoomGuest.Hear"/>.</summary>
        One,
    }

    static readonly FrozenDictionary<Pck, Audience> audiences = new Dictionary<Pck, Audience>
    {
        [Pck.RoomNoticeLogin] = Audience.Others,
        [Pck.RoomNoticeRecCenter] = Audience.Everybody,
        [Pck.RoomNoticeMicUp] = Audience.Others,
        [Pck.RoomNoticMicInvite] = Audience.One,
        [Pck.RoomNoticeMicDown] = Audience.Others,
        [Pck.RoomNoticeMicKick] = Audience.One,
        [Pck.RoomNoticeMicChangePos] = Audience.Others,
        [Pck.RoomNoticeMicVideoChange] = Audience.Others,
        [Pck.RoomNoticeMicLock] = Audience.Others,
        [Pck.RoomNoticeMicUnlock] = Audience.Others,
        [Pck.RoomNoticeMicAllow] = Audience.Others,
        [Pck.RoomNoticeSilence] = Audience.Everybody,
        [Pck.RoomNoticeKick] = Audience.Others,
        [Pck.RoomNoticeRoomNotice] = Audience.Others,
        [Pck.RoomNotifyChatSetting] = Audience.Others,
        [Pck.RoomNotifyBarrage] = Audience.Everybody,
        [Pck.RoomNotifyBarrageFollow] = Audience.Everybody,
        [Pck.RoomNoticeManagerDown] = Audience.Others,
        [Pck.RoomNoticeManagerRemove] = Audience.Others,
        [Pck.RoomNoticeMemberUp] = Audience.Others,
        [Pck.RoomNoticeMemberInvite] = Audience.One,
        [Pck.RoomNoticeMemberRemove] = Audience.Others,
        [Pck.RoomNoticeJoin] = Audience.Others,
        [Pck.RoomNoticeUnjoin] = Audience.Others,
        [Pck.RoomNoticeSayText] = Audience.Others,
        [Pck.RoomNoticeChangeAppStatus] = Audience.Others,
        [Pck.RoomNoticeChangeMode] = Audience.Others,
        [Pck.ROOMNOTICEWatchGameCmd] = Audience.Everybody,
        [Pck.RoomNotifyWatchNextGame] = Audience.Everybody,
        [Pck.RoomNotifyMicMute] = Audience.Others,
        [Pck.RoomNoticeRoominfo] = Audience.Others,
        [Pck.ROOMNOTICEROOMContrib] = Audience.Everybody,
        [Pck.ROOMNOTICEDeckLabel] = Audience.Everybody,
        [Pck.RoomNoticeRoomDues] = Audience.One,
        [Pck.RoomNoticeMicUnlockUp] = Audience.Others,
        [Pck.RoomNoticeMicFofbidden] = Audience.Others,
        [Pck.RoomNoticeCoinGift] = Audience.Everybody,
        [Pck.RoomNoticeDiamondGift] = Audience.Everybody,
        [Pck.RoomNoticeBatchCoinGift] = Audience.Everybody,
        [Pck.RoomNoticeBatchDiamondGift] = Audience.Everybody,
        [Pck.RoomNotifyFakeGiftSend] = Audience.Everybody,
        [Pck.RoomNoticeLuckyGift] = Audience.Everybody,
        [Pck.ROOMNOTICEUnpackBoxGift] = Audience.Everybody,
        [Pck.RoomHotPlayLevelUp] = Audience.One,
        [Pck.RoomHotPlayWin] = Audience.Everybody,
        [Pck.ROOMMICGSNOTIFYUpdate] = Audience.Everybody,
        [Pck.RoomNoticeSendMicSticker] = Audience.Others,
        [Pck.RoomNoticeSendSticker] = Audience.Others,
        [Pck.ROOMNotifyRoyalSticker] = Audience.Everybody,
        [Pck.ROOMNOTICESENDSTICKERSpec] = Audience.Everybody,
        [Pck.ROOMNOTICENewbieInvited] = Audience.Everybody,
        [Pck.ROOMNotifyModifyUserSkin] = Audience.Everybody,
        [Pck.RoomNotifyFirstUserAction] = Audience.Others,
        [Pck.RoomNotifyMicWave] = Audience.Everybody,
        [Pck.ROOMNOTICEUserProperty] = Audience.Everybody,
        [Pck.RoomNoticeCarSynth] = Audience.Everybody,
        [Pck.RoomNoticeContribPropUse] = Audience.Everybody,
        [Pck.ROOMNOTICEPROPAdd] = Audience.One,
        [Pck.ROOMNOTICEHeadStyle] = Audience.One,
        [Pck.RoomNoticeAsset] = Audience.One,
        [Pck.ROOMGiftNotifyAddFriend] = Audience.One,
        [Pck.ROOMMICNOTIFYSwap] = Audience.Everybody,
        [Pck.RoomNotifyTimerShow] = Audience.Everybody,
        [Pck.RoomNotifyTimerStart] = Audience.Everybody,
        [Pck.RoomNotifyTimerStop] = Audience.Everybody,
        [Pck.RoomNotifyTimerEnd] = Audience.Everybody,
        [Pck.RoomRpNotifyActive] = Audience.Everybody,
        [Pck.RoomRpNotifySendNotes] = Audience.Everybody,
        [Pck.RoomRpNotifyEnd] = Audience.Everybody,
        [Pck.ROOMNOTICECrowdGiftPopup] = Audience.One,
        [Pck.RoomNoticeLightingGame] = Audience.Everybody,
        [Pck.RoomNoticeLightingGameAction] = Audience.Others,
        [Pck.RoomTdNotifyLotteryShow] = Audience.Everybody,
        [Pck.RoomTdNotifyFlip] = Audience.Everybody,
        [Pck.RoomTdNotifyEnd] = Audience.Everybody,
        [Pck.RoomTdBroadcastAmazing] = Audience.Everybody,
        [Pck.ROOMVoteNotifyView] = Audience.Everybody,
        [Pck.ROOMVoteNotifyUpdate] = Audience.Everybody,
        [Pck.ROOMVoteNotifyEnd] = Audience.Everybody,
        [Pck.ROOMNOTICEMicStat] = Audience.Everybody,
        [Pck.RoomNoticeTurntableCreate] = Audience.Everybody,
        [Pck.ROOMNotifyGiftMemorabilia] = Audience.Everybody,
        [Pck.RoomNoticeTurntableSignUp] = Audience.Everybody,
        [Pck.RoomNoticeTurntableStart] = Audience.Everybody,
        [Pck.RoomNoticeTurntableLottery] = Audience.Everybody,
        [Pck.RoomNoticeTurntableEnd] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYEnroll] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYCountDown] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYStart] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYBingo] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYEnd] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYOpeningHope] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYEntrance] = Audience.Everybody,
        [Pck.ROOMBINGONOTIFYFillCard] = Audience.Everybody,
    }.ToFrozenDictionary();

    /// <summary>Words and pictures that somebody sends. Whoever has blocked him doesn't get them.</summary>
    static readonly FrozenSet<Pck> said =
    [
        Pck.RoomNoticeSayText, Pck.RoomNotifyBarrage, Pck.RoomNotifyBarrageFollow, Pck.RoomNoticeSendMicSticker, Pck.RoomNoticeSendSticker, Pck.ROOMNotifyRoyalSticker,
        Pck.ROOMNOTICESENDSTICKERSpec, Pck.RoomRpNotifySendNotes,
    ];

    public static bool IsSaid(object notice) => said.Contains(RoomCommands.Table.CommandOf(notice.GetType()));

    /// <summary>What stands in no row is an error.</summary>
    public static Audience AudienceOf(object notice) => audiences[RoomCommands.Table.CommandOf(notice.GetType())];
}
