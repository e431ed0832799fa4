using GameHall;

namespace Vorna;

/// <summary>What the player wants of a VIP room. Each operation reads only its own fields.</summary>
public sealed class VipRoomRequestData
{
    public int op;

    /// <summary>A second player, or 1 when the player joins after an invitation.</summary>
    public int idx2;

    public long roomid;
    public int gameid;
    public GameGroup gameGroup;
    public GameType gametype;

    /// <summary>The stake, or the price of a card in bingo.</summary>
    public int gamepay;

    public int playernum;
    public string? roomids;
    public string? chatmsg;
    public long prettyid;
    public int isprivate;
    public int visibility;

    /// <summary>The seat from 1, −1 for none.</summary>
    public int stool = -1;

    public int degree;
    public int cards;
    public int block;
    public int undo;
}
