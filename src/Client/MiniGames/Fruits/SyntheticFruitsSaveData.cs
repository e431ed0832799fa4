using MiniGame;

namespace SyntheticFruits;

/// <summary>A jar as it is saved. Names and order are those of games that lie on servers. Places are in hundred thousandths.</summary>
public sealed class SyntheticFruitsSaveData
{
    public List<PoolFruitInfo> listRecrodPoolFruit = [];
    public int currentFriutIndex;
    public int NextFuitIndex;
    public int roundOperateNum;
    public long score;
    public float ProgressFactor;
    public int HappenSynthticNum;
    public List<UsedHelper> listRecrodItemUsedData = [];

    /// <summary>How many of a helper were left for nothing.</summary>
    public List<UsedHelper> freeHelpers = [];

    public long waitFallPosX;
    public long waitFallPosY;
    public int RevivedCount;

    /// <summary>A helper that has been used up and waits for its fruit.</summary>
    public FruitsSkillMarkedSuspend waitingHelper;

    public List<CountedFruit> listRecrodGenerateData = [];
}

public sealed class PoolFruitInfo
{
    public int fruitType;
    public long posX;
    public long posY;
}

/// <summary>How many of a helper.</summary>
public sealed class UsedHelper
{
    public ItemType itemType;
    public int useCount;
}

/// <summary>How many fruits of a kind were dropped, and made.</summary>
public sealed class CountedFruit
{
    public int Type;
    public int Count;
    public int Combo;
}
