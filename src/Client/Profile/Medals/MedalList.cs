using GameHall;

namespace Vorna;

/// <summary>All medals of one player, in the order of the catalogue.</summary>
public sealed class MedalList
{
    readonly Dictionary<int, (int Type, MedalCurrentValue Value)> _valueDic = [];

    /// <summary>What all his medals are worth together.</summary>
    public int Star { get; set; }

    /// <summary>Until the server has told all of them there are only those that were won meanwhile.</summary>
    public bool IsWhole { get; set; }

    public IEnumerable<MedalCurrentValue> AllValues => _valueDic.Values.Select(static entry => entry.Value);

    /// <summary>What is told of a known medal changes it: a reached level stays, and news without a number leave the number as it was.</summary>
    public void Add(int type, MedalCurrentValue value)
    {
        if (!_valueDic.TryGetValue(value.medalConfigId, out var known))
        {
            _valueDic[value.medalConfigId] = (type, value);
            return;
        }
        var medal = known.Value;
        medal.playedAnimationLevel = value.playedAnimationLevel;
        if (value.medalLevel > 0)
            medal.medalLevel = value.medalLevel;
        if (value.medalCurrentValue > 0)
            medal.medalCurrentValue = value.medalCurrentValue;
        if (value.expireTime > 0)
            medal.expireTime = value.expireTime;
    }

    public MedalCurrentValue? GetValue(int id) => _valueDic.TryGetValue(id, out var known) ? known.Value : null;

    /// <summary>The medals of events come as they matter now, the others as they are numbered.</summary>
    public List<MedalCurrentValue> GetTypeList(int type)
    {
        var list = _valueDic.Values.Where(entry => entry.Type == type).Select(static entry => entry.Value);
        return type == MedalRules.OfEvents ? Sorted(list) : [.. list.OrderBy(static medal => medal.medalConfigId)];
    }

    /// <summary>Running events first, then what the player wears, then what he could wear.</summary>
    public static List<MedalCurrentValue> Sorted(IEnumerable<MedalCurrentValue> medals) => [.. medals
        .OrderByDescending(static medal => medal.config.IsEventOpen)
        .ThenBy(static medal => MedalLogic.Inst.WearedSite(medal.medalConfigId))
        .ThenByDescending(static medal => medal.canBeWeared)
        .ThenBy(static medal => medal.medalConfigId)];

    public void Clear() => _valueDic.Clear();
}
