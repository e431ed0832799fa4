namespace ChatRoom;

/// <summary>What the player wants to do in a room into which he only looks. It waits until he is in, and is forgotten when he is in another room by then.</summary>
public sealed class WaterfallDelayAction(Action act)
{
    readonly long room = RoomLogic.Inst.LogicData.roomId;

    public void Invoke()
    {
        if (RoomLogic.Inst.LogicData.roomId == room)
            act();
    }
}
