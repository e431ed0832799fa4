namespace VornaSwagger;

public class BingoGameDegreeModel
{
    public int degree;
    public List<GoldRewardModel>? goldModels;
    public List<SkinChestWeightModel>? chestModels;
}

public class BingoGameRewardModel { public int gameMode; public List<BingoGameDegreeModel>? degreeModels; }

public class BingoNoviceModel { public bool isFirst; public List<BingoNoviceRewardModel>? rewardModel; }

public class BingoNoviceRewardModel { public int propId, propType, count; }

public class GoldRewardModel { public int rankNo, oddsNum; }

public class MiniGameConfigModel { public int degree, spendType, spendNum; }

public class MiniGameRewardModel { public int rewardType, rewardValue, propType; public long rewardCount; }

public class MiniGameDrawParamModel { public int degree; }
