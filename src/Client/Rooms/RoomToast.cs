using System.Collections.Frozen;
using Enums;
using Vorna;

namespace ChatRoom;

/// <summary>What a refusal of the rooms means to the player.</summary>
public static class RoomToast
{
    /// <summary>Not built here, not for guests, and nothing new.</summary>
    public static readonly FrozenSet<int> silentPages = [10012, 10014, 10018];

    /// <summary>False for a refusal, of which the player is told.</summary>
    public static bool IsDone(int code)
    {
        if (code == (int)Code.Succ)
            return true;
        if ((Code)code is Code.TouristNoRights or Code.TouristLimit)
            UIHelper.CROperateRejected(code);
        else
            ShowRoomToast(code);
        return false;
    }

    public static void ShowRoomToast(int roomCode)
    {
        switch (roomCode)
        {
            case RoomTicket.Old or RoomTicket.Unknown:
                break;
            case (int)Code.ChannelInvalid:
                RoomNet.Inst.Reconnect();
                break;
            case (int)Code.Kicked:
                UIManager.Inst.ToastRoomError(roomCode, param: SentOut.Minutes);
                break;
            default:
                UIManager.Inst.ToastRoomError(roomCode);
                break;
        }
    }

    public static void ShowRoomHttpError(int code)
    {
        if (!silentPages.Contains(code) && ServerFault.IsToBeTold(code))
            UIManager.Inst.ToastRoomError(code);
    }
}
