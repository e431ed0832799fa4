using ChatRoom;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Takes seats in rooms of the house, whose guests come and sit down too: whoever finds his seat taken takes the next one.</summary>
static class Seating
{
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public static int Free
    {
        get
        {
            TestApp.Until(static () => Seats.GetAvailableMic().Count > 0);
            return Seats.GetAvailableMic()[^1];
        }
    }

    /// <summary>The player's own seat.</summary>
    public static int SitDown()
    {
        while (!Seats.isMeInMic.Value)
        {
            RoomMicLogic.RequestMicUp(PlayerData.Inst.id, Free);
            TestClient.Settle();
        }
        return Seats.GetMyUserModel()!.GetMicOrder();
    }

    /// <summary>The player's next seat.</summary>
    public static int ChangeSeat()
    {
        var before = Seats.GetMyUserModel()!.GetMicOrder();
        while (Seats.GetMyUserModel()!.GetMicOrder() == before)
        {
            RoomMicLogic.RequestChangeMicOrder(Free);
            TestClient.Settle();
        }
        return Seats.GetMyUserModel()!.GetMicOrder();
    }

    /// <summary>Somebody else's seat, once the player sees him there.</summary>
    public static int SitDown(this Visitor person)
    {
        while (Seats.GetUserModelByUid(person.Id) == null)
        {
            var seat = Free;
            Task.Run(() => person.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat })).GetAwaiter().GetResult();
            TestClient.Settle();
        }
        return Seats.GetUserModelByUid(person.Id)!.GetMicOrder();
    }
}
