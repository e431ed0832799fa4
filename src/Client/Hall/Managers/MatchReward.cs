using VornaSwagger;

namespace Game.Hall;

/// <summary>What the places of a match pay.</summary>
public sealed class MatchReward
{
    public void Init()
    {
    }

    public void UnInit()
    {
    }

    public void UpdateLevelLudoData()
    {
    }

    public List<SkinChestWeightModel>? GetLudoChests(int degree) => null;

    public List<SkinChestWeightModel>? GetBingoChests(int degree, bool vip) => null;

    /// <summary>Percents of the stake, by place.</summary>
    public List<long>? GetBingoCoins(int degree, bool vip) => null;
}
