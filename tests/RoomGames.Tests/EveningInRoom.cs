using ChatRoom;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>The player is in a room, as a rule his own, and Ben is there too.</summary>
public abstract class EveningInRoom : IDisposable
{
    private protected readonly TestClient client = new();
    private protected readonly Visitor ben;
    private protected readonly long room;

    /// <param name="areSeated">Both sit, Ben on the second seat.</param>
    /// <param name="choose">Another room than the player's own.</param>
    private protected EveningInRoom(bool areSeated = true, Func<LocalServer.Rooms, LocalServer.Room>? choose = null)
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        ServerTime.Follow(client);
        room = choose == null ? Furnish() : client.Server.Play((LocalServer.Rooms rooms) => choose(rooms).Id);
        if (areSeated)
            KeepSeats();
        UIHelper.EnterChatRoom(room);
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, webRoomInfo.Value: not null } && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        if (!areSeated)
            return;
        client.Server.Play((LocalServer.Rooms rooms) => (rooms.GuestOf(PlayerData.Inst.id)!.CalledTo, rooms.GuestOf(ben.Id)!.CalledTo) = (0, 1));
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetMyUserModel() != null);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 1 }));
    }

    /// <summary>The guests of the house come soon, and sit down where nothing is locked.</summary>
    void KeepSeats() => client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.LockedSeats.UnionWith([0, 1]));

    static long Furnish()
    {
        var own = 0L;
        RoomApi.RoomCreate(new Web.ReqCreateRoom { Name = "Mine" }).Then(reply => own = reply.Room.RoomId);
        TestApp.Until(() => own != 0);
        return own;
    }

    public virtual void Dispose()
    {
        ben.Dispose();
        client.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>One that covers the whole room.</summary>
    protected static void ReadAnotherPage()
    {
        var screen = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam());
        TestApp.Until(() => !screen.ActiveInHierarchy);
        Hand.Tap(UIDataMgr.UIStoreNew, "Close");
        TestApp.Until(() => screen.ActiveInHierarchy);
    }

    protected static T Wait<T>(Func<Task<T>> work)
    {
        var task = Task.Run(work);
        TestApp.Until(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>What Ben hears next of a kind.</summary>
    private protected T Hears<T>(Pck news) where T : class => Wait(() => ben.Next<T>(news));

    private protected T Asks<T>(Pck command, object request) where T : class => Wait(() => ben.Ask<T>(command, request));
}
