namespace ChatRoom;

/// <summary>The kinds and states of the chat rooms.</summary>
public static class RoomEnum
{
    public enum UserRoleEnum { Guest = 0, Owner = 1, Admin = 2, Member = 3, GuestSystem = 4 }

    public enum SysRoleEnum { UserNormal = 0, UserOfficial = 1, SuperManager = 2, PatrolManager = 3 }

    public enum PlatRoleEnum { Normal = 0, GuestSystem = 1 }

    public enum ManageRoleEnum { NoneManager = 0, SuperManager = 1, PatrolManager = 2 }

    public enum SeatStatus { Empty = 0, Locked = 1, OnMic = 2 }

    public enum FollowStatus { UnFollowed = 0, Followed = 1, Joined = 2 }

    public enum GiftCurrencyType { Diamond = 0, Coin = 1, AFK = 2 }

    /// <summary>The kinds of banners.</summary>
    public enum BroadcastType
    {
        RoomBroadcast = 0,
        Welcome = 1,
        TransportationsEnterRoom = 2,
        GiftBroadcast = 3,
        LuckyBroadcast = 4,
        TransportationsBroadcast = 5,
        TruthAndDareBroadcast = 6,
        GuessedNumberBroadcast = 7,
        Num = 8,
        RedPack = 9,
        WeekStarGiftBroadcast = 10,
        BlindboxBroadcast = 11,
    }

    /// <summary>What a line of the chat is.</summary>
    public enum ChatType
    {
        Announce = 0,
        Guide = 1,
        Text = 2,
        Pic = 3,
        Face = 4,
        GiftGold = 5,
        GiftDiamond = 6,
        VipEnter = 7,
        NickText = 8,
        Roll = 9,
        LuckyNumber = 10,
        JoinRoom = 11,
        AdvancedMemberEnter = 12,
        UserTips = 13,
        SplineEmoji = 14,
        StarGift = 15,
        RoomMessageMute = 16,
        CountdownTimer = 17,
        MeterTimer = 18,
        MangeRebroadcast = 19,
        BingoOpenHope = 20,
        WeekStarEnter = 21,
        SeatSwap = 22,
        VoteDetails = 23,
        VoteStart = 24,
        RoyalEmoji = 25,
        NewEnterRoomEffect = 26,
        VornaEmoji = 27,
    }

    /// <summary>Who is ranked by diamonds.</summary>
    public enum DiamondRankType
    {
        RoomRank = 1,
        SendGiftRank = 2,
        GetGiftRank = 3,
        CharmRank = 4,
        BigSpender = 5,
    }

    /// <summary>Since when diamonds are counted.</summary>
    public enum DiamondRankTime { Month = 1, Week = 2, Day = 3 }
}
