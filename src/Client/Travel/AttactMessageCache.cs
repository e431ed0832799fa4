using TravelFunGame;

namespace Vorna;

/// <summary>Somebody has bombed or robbed the player.</summary>
public sealed class AttactMessage
{
    public string msgId = "";

    /// <summary>Milliseconds of the server.</summary>
    public long timeStamp;

    public AttackType attackType;
    public long value;
    public string attack_user_name = "";
    public int skin_id;
    public string header_url = "";
    public long num;
    public int vip_level;
    public int idx;
}

/// <summary>The attacks on the player, the newest first. The server forgets them sooner than this device.</summary>
public sealed class AttactMessageCache() : CacheWithID<List<AttactMessage>>(Key, "")
{
    public const string Key = "AttactMessage";

    const int MostMessages = 100;

    /// <param name="list">What the server tells, the oldest first.</param>
    public void Update(IReadOnlyList<BombAndMascotInfo> list)
    {
        Value ??= [];
        var known = Value.Select(static message => message.msgId).ToHashSet(StringComparer.Ordinal);
        AttactMessage[] fresh = [.. list.Where(attack => known.Add(attack.msgId)).Select(ToMessage).Reverse()];
        if (fresh.Length > 0)
            Value = [.. fresh.Concat(Value).Take(MostMessages)];
    }

    static AttactMessage ToMessage(BombAndMascotInfo attack)
    {
        var taken = attack.itemInfoes.FirstOrDefault()?.Add ?? 0;
        return new()
        {
            msgId = attack.msgId,
            timeStamp = attack.timeStamp,
            attackType = attack.attackType,
            value = taken,
            num = taken,
            attack_user_name = attack.attackInfo?.Name ?? "",
            skin_id = attack.attackInfo?.skinID ?? 0,
            header_url = attack.attackInfo?.headerUrl ?? "",
            vip_level = attack.attackInfo?.vipLevel ?? 0,
            idx = attack.attackInfo?.Idx ?? 0,
        };
    }
}
