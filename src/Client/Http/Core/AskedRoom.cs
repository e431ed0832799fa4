using ChatRoom;

namespace Vorna;

/// <summary>The room that a request of this type names, as RoomId or RoomIdx.</summary>
static class AskedRoom<T>
{
    static readonly Func<T, long>? read = Array.Find(typeof(T).GetProperties(), static member => member.PropertyType == typeof(long) && member.Name is "RoomId" or "roomId" or "RoomIdx")
        ?.GetMethod!.CreateDelegate<Func<T, long>>();

    /// <summary>What is asked of the room in which the player is belongs to his visit. Says whether that is over; null when it is asked of another room, or of none.</summary>
    public static Func<bool>? VisitOf(T request) => read?.Invoke(request) is { } room and not 0 && room == Here.roomId ? () => Here.roomId != room : null;

    static RoomData Here => RoomLogic.Inst.LogicData;
}
