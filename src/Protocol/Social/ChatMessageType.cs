namespace Vorna;

/// <summary>What a private message is about.</summary>
public enum ChatMessageType
{
    TEXT = 2103,
    GAMEINVITE = 3001,
    IMAGE = 3002,
    SYSTEM = 3003,
    TEAM = 3005,
    BLACKMODE = 3006,
    SHARE = 3007,
    WELFARE = 3008,
    BINGO_VIP = 3009,
    MAGIC_INVITE = 3010,
    TEAM_MAGIC = 3011,
    TRAVEL_INVITE = 3012,
    SYSTEM_TEXT = 3013,
    SEND_GIFT = 3014,
    RELATION_WILL_DOWN_GRADE = 3015,
    RELATION_FREE_GIFT = 3016,
    WATCH_RECEIVE_GIFT = 3017,
    UNKNOW = 9999,
}
