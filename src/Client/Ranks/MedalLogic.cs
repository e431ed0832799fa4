using GameHall;

namespace Vorna;

public sealed class MedalLogicData
{
    public Dictionary<int, MedalConfig> MedalConfigDic { get; } = [];

    public Dictionary<int, MedalCurrentValue> OwnMedals { get; } = [];

    /// <summary>Medals of which the player has not been told yet.</summary>
    public List<int> MedalRedDotQueue { get; } = [];
}

public sealed class MedalLogic : SingletonLogic<MedalLogic, MedalLogicData>
{
    public MedalConfig? GetMedalConfig(int medalId) => LogicData.MedalConfigDic.GetValueOrDefault(medalId);

    public MedalCurrentValue? GetSelfMedalValue(int medalId) => LogicData.OwnMedals.GetValueOrDefault(medalId);

    /// <summary>The player has reached a level of a medal.</summary>
    public void OnMedalReddotRes(MedalReddotResponse res)
    {
        LogicData.OwnMedals[res.medalConfigId] = new MedalCurrentValue
        {
            medalConfigId = res.medalConfigId,
            medalLevel = res.medalLevel,
            medalCurrentValue = res.medalCurrentValue,
            expireTime = res.expireTime,
        };
        if (!LogicData.MedalRedDotQueue.Contains(res.medalConfigId))
            LogicData.MedalRedDotQueue.Add(res.medalConfigId);
        EventManager.Inst.OnReceivedMedalRedDot.Invoke(res.medalConfigId);
        RedDotManager.Instance.NotifyAll(RedDotType.Medal);
    }

    public void ClearMedalQueue() => LogicData.MedalRedDotQueue.Clear();
}
