namespace Vorna;

/// <summary>Activities that the client treats in a way of their own.</summary>
public enum ActType
{
    EVENT_TYPE_TURN_TABLE = 2014,
    EVENT_TYPE_CONSUME_DRAW = 2018,
    EVENT_TYPE_LUCKY_DRAW = 2023,
    EVENT_TYPE_SLOT_MACHINE = 2028,
    EVENT_TYPE_HUNDRED_PEOPLE_FIELD = 2029,
    EVENT_TYPE_INVIITE_NEWPLAYER = 2033,
    EVENT_TYPE_HALL_LINK_PACK = 2034,
}
