using GameHall;

namespace Vorna;

public sealed class MedalLogicData
{
    public Dictionary<int, MedalConfig> MedalConfigDic { get; } = [];
}

public sealed class MedalLogic : SingletonLogic<MedalLogic, MedalLogicData>
{
    public MedalConfig? GetMedalConfig(int medalId) => LogicData.MedalConfigDic.GetValueOrDefault(medalId);

    public void ClearMedalQueue()
    {
    }
}
