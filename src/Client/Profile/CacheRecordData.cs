using Game.Proto;
using GameHall;
using Vorna;

namespace Game.Hall;

/// <summary>What the player's coins and diamonds came from and went for, as long as it is fresh. It is asked for again when another account plays.</summary>
public sealed class CacheRecordData
{
    const int Success = 1;

    /// <summary>Seconds.</summary>
    const long updateTime = 600;

    readonly Dictionary<ConsumeRecordType, ConsumeRecordResponseV2> dict = [];

    /// <summary>Told since the player's coins or diamonds have changed; all others lack what they changed for.</summary>
    readonly HashSet<ConsumeRecordType> complete = [];

    int playerId;

    /// <summary>Times that coins or diamonds have changed: an answer that was on its way then lacks why.</summary>
    int changes;

    public CacheRecordData() => EventManager.Inst.moneyChanged += (_, _) =>
    {
        changes++;
        complete.Clear();
    };

    public void UnInit() => dict.Clear();

    /// <summary>What was told last, however old.</summary>
    public ConsumeRecordResponseV2? Find(ConsumeRecordType type) => playerId == PlayerData.Inst.id ? dict.GetValueOrDefault(type) : null;

    /// <summary>Every answer is kept, also one for which nobody waits any more.</summary>
    public void Keep(ConsumeRecordResponseV2 records)
    {
        dict[records.consumeRecordType] = records;
        complete.Add(records.consumeRecordType);
    }

    public void GetData(ConsumeRecordType type, Action<ConsumeRecordResponseV2?>? callBack)
    {
        if (playerId != PlayerData.Inst.id)
        {
            dict.Clear();
            playerId = PlayerData.Inst.id;
        }
        if (complete.Contains(type) && dict.TryGetValue(type, out var known) && TimeHelper.IsRecent(known.lastGetRecordTime / 1000, updateTime))
        {
            callBack?.Invoke(known);
            return;
        }
        var asked = changes;
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_UI_DATA_RECORD, type, (code, answer) =>
        {
            if (asked != changes)
                complete.Remove(type);
            if (code != Success)
                UIManager.Inst.ToastSocketError(code, ToastDelayType.ShortDelay);
            callBack?.Invoke(answer as ConsumeRecordResponseV2);
        }, false);
    }
}
