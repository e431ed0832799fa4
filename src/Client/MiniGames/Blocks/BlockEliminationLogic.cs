using Vorna;

namespace MiniGame.BlockElimination;

/// <summary>The game of blocks and its talk with the server.</summary>
public sealed class BlockEliminationLogic : MiniGameLogic<BlockEliminationLogic, BlockEliminationData>
{
    public override MiniGameWindows Windows { get; } =
        new(UIDataMgr.UIBlockElimination, UIDataMgr.UIBlockEliminationSetting, UIDataMgr.UIBlockEliminationRevive, UIDataMgr.UIBlockEliminationResult, "colorblock", 100530, 3000056);

    public override H5RuleType GetRuleType() => H5RuleType.BlockEliminationRule;

    protected override void SetConfig(MiniGameConfigResp? reply) => LogicData.SetConfigData(reply?.colorBlockGameConfig);

    protected override void BeginAnew()
    {
        if (TutorialController.Inst.IsTutorialFinish(TutorialEnum.BlockElimination))
        {
            LogicData.RandomNormalShapes();
            return;
        }
        LogicData.AddGuidShape();
        LogicData.Map.InitializeWithGuide();
        LogicData.BlockEvaluation.SyncBlockCount();
    }

    protected override void Begin(StartMiniGameResp reply)
    {
        LogicData.SetServerData(reply);
        if (LogicData.IsReviving)
            Controller!.SetState(MiniGameState.WaitingRevive);
    }

    protected override void Describe(EndMiniGameReq request) => request.colorNumber = LogicData.PlaceCount;

    protected override byte[] Pack() => LogicData.SaveData();
}
