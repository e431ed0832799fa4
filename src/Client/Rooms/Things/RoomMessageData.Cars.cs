using Vorna;
using Vorna.Engine;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// Who drives in.
public sealed partial class RoomMessageData
{
    /// <summary>Whoever comes again so soon is not seen driving again. Seconds.</summary>
    const double roomCarShowCD = 30;

    /// <summary>His name comes first, and then his vehicle.</summary>
    const float CarPause = 0.5f;

    readonly Dictionary<string, double> roomCarShown = [];
    readonly List<ClientUserModel> roomCarShowList = [];

    /// <summary>The room's screen is there: now those can be seen who came before it.</summary>
    public void OnChatRoomLoadFinish()
    {
        foreach (var user in roomCarShowList)
            ShowRoomCar(user);
        roomCarShowList.Clear();
    }

    void TakeArrival(ClientUserModel user)
    {
        if (user.GetCarID() == 0 || Room.roomIsMinify)
            return;
        if (View == null)
            roomCarShowList.Add(user);
        else
            ShowRoomCar(user);
    }

    void ShowRoomCar(ClientUserModel user)
    {
        var room = Room.roomId;
        if (!Room.IsWaterfallPreEnter())
            RoutineManager.WaitForSeconds(CarPause, () =>
            {
                if (Room.roomId != room)
                    return;
                if (IsCarDue($"{user.GetUserId()}-{room}"))
                    AddRoomGiftEffect(new GiftView { Id = user.GetCarID(), Num = 1, Name = user.GetName() ?? "" }, GiftsEffectType.RoomCars, null, 0);
                TransportationsEnterRoomAddMessage(user);
            });
    }

    /// <summary>His new one drives in as soon as he looks at the room: neither his backpack nor a lesson lies over it.</summary>
    public void ShowOwnCar(long car)
    {
        var room = Room.roomId;
        Look();

        void Look()
        {
            if (Room.roomId != room || room == 0)
                return;
            if (UIManager.Inst.HasOpenedPopup || TutorialController.Inst.InTheTutorial)
                RoutineManager.WaitForSeconds(CarPause, Look);
            else
                AddRoomGiftEffect(new GiftView { Id = car, Num = 1, Name = PlayerData.Inst.name }, GiftsEffectType.RoomCars, null, 0);
        }
    }

    bool IsCarDue(string key)
    {
        var now = Clock.RealTime;
        foreach (var (old, time) in roomCarShown.ToArray())
            if (now - time >= roomCarShowCD)
                roomCarShown.Remove(old);
        return roomCarShown.TryAdd(key, now);
    }

    /// <summary>The banner comes each time, also when the film does not.</summary>
    public void TransportationsEnterRoomAddMessage(ClientUserModel user) => AddBanner(BroadcastType.TransportationsEnterRoom, user);

    /// <summary>Somebody has put a vehicle together.</summary>
    public void NoticeCarAddMessage(NoticeCar notice) => AddBanner(BroadcastType.TransportationsBroadcast, notice);

    void AddBanner(BroadcastType type, object news)
    {
        if (RoomViewHelper.IsSeen)
            broadcastQueues.ElementAtOrDefault((int)type)?.Enqueue(news, combo: false);
    }

    /// <summary>A line about somebody in the game's own words.</summary>
    public void Tell(ClientUserModel user, string words)
    {
        AddRoomMessage(ChatType.UserTips, new UserTipsInfo(user, words));
        View?.RefreshMessageView();
    }
}
