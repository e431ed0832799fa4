using Vorna;

namespace Xclient;

/// <summary>A spin of which the player wants no notices.</summary>
/// <param name="IsAllChecked">False when somebody was drawn since he last looked.</param>
public sealed record TurnTableRemindInfo(long RoomId, bool IsAllChecked, string Uuid);

/// <summary>The last few rooms in which he did not want them.</summary>
public sealed class TurnTableRemindCache() : CacheWithID<List<TurnTableRemindInfo>>(PPDefine.TurnTableRemindCache, "[]")
{
    const int Rooms = 3;

    public TurnTableRemindInfo? Find(long roomId, string uuid) => Value?.Find(info => info.RoomId == roomId && info.Uuid == uuid);

    public void Add(long roomId, string uuid) => Value = [.. (Value ?? []).Where(info => info.RoomId != roomId).TakeLast(Rooms - 1), new TurnTableRemindInfo(roomId, true, uuid)];

    public void Check(long roomId, string uuid, bool isSeen)
    {
        if (Find(roomId, uuid) is { } known)
            Value = [.. Value!.Select(info => info == known ? known with { IsAllChecked = isSeen } : info)];
    }
}
