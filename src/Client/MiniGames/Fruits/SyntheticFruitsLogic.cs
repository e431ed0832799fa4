using System.Text.Json;
using Common;
using MiniGame;
using Vorna;
using ItemType = MiniGame.ItemType;

namespace SyntheticFruits;

/// <summary>The game of fruits and its talk with the server.</summary>
public sealed class SyntheticFruitsLogic : MiniGameLogic<SyntheticFruitsLogic, SyntheticFruitsData>
{
    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    public override MiniGameWindows Windows { get; } =
        new(UIDataMgr.UISyntheticFruits, UIDataMgr.UISynthetisFruitsSetting, UIDataMgr.UISyntheticFruitsRevive, UIDataMgr.UISyntheticFruitsResult, "fruitmerge", 100539, 3000058);

    /// <summary>Carries out a helper that the server has granted.</summary>
    public Action<ItemType>? SpellPropSkill { get; set; }

    public override H5RuleType GetRuleType() => H5RuleType.SynthesisFruitsRule;

    protected override void SetConfig(MiniGameConfigResp? reply) => LogicData.SetConfigData(reply?.fruitMergeGameConfig);

    /// <summary>The first fruit comes with the server's answer.</summary>
    protected override void BeginAnew()
    {
    }

    protected override void Begin(StartMiniGameResp reply)
    {
        LogicData.SetServerData(reply);
        if (reply.gameContend is { Length: > 0 } saved)
            LogicData.LoadData(JsonSerializer.Deserialize<SyntheticFruitsSaveData>(Utils.DecompressToString(saved), format) ?? throw new FormatException("nothing was saved"));
        else
            LogicData.InitEnvironment(isFirst: !TutorialController.Inst.IsTutorialFinish(TutorialEnum.SyntheticFruits));
    }

    protected override void Describe(EndMiniGameReq request) => request.fruitTotals.AddRange(LogicData.RoundFruitTotals);

    /// <summary>Also the fruits that hang there wait for him.</summary>
    public override bool CheckNeedSave => LogicData.RoomId != 0;

    protected override byte[] Pack() => Utils.CompressToBytes(JsonSerializer.Serialize(LogicData.SaveData(), format));

    /// <summary>A helper is on its way. Another one would take its place, and it would be used up for nothing.</summary>
    public bool IsHelperComing => Requests?.HasRequest(WebsocketRequestEnum.MiniGameFruitUsePropSkill) == true;

    /// <summary>What he has asked for over a line that seemed to stand, until he is answered.</summary>
    ItemType? asked;

    /// <summary>That line was lost. Whoever asks for none of a helper learns how many there are, and so whether he has used it up.</summary>
    public bool IsLookingForHelper { get; private set; }

    public void RequestUsePropSkill(ItemType propSkill, bool bDiamond)
    {
        if (!IsInGame || IsHelperComing)
            return;
        if (HallNet.Inst.IsOpen())
            asked = propSkill;
        Ask(propSkill, 1, bDiamond);
        Requests!.AddRequest(WebsocketRequestEnum.MiniGameFruitUsePropSkill, null, float.MaxValue);
        // On a slow line it still comes, and the next one costs more.
        HallNet.Inst.WhenAnswered(() => Requests?.ConfirmRequest(WebsocketRequestEnum.MiniGameFruitUsePropSkill));
    }

    void Ask(ItemType helper, int count, bool forDiamonds) =>
        HallNet.Inst.SendMsgV2(MessageTypeV2.MiniGameItemUse, new ItemUseMiniGameReq { itemType = helper, itemCount = count, isDiamond = forDiamonds, roomId = LogicData.RoomId });

    /// <summary>The line has come back.</summary>
    public void LookForHelper()
    {
        if (!IsInGame || asked is not { } helper)
            return;
        IsLookingForHelper = true;
        Ask(helper, 0, false);
    }

    /// <summary>A helper that is still on its way waits in the saved game.</summary>
    public override void EndGame()
    {
        base.EndGame();
        asked = null;
    }

    bool HasUsed(ItemUseMiniGameResp reply) =>
        reply.leftItemCount < LogicData.GetPropSkillData(reply.itemType) || reply.useDiamondCount > LogicData.GetPropSkillDiamondData(reply.itemType);

    public void OnItemUseMiniGameResponse(ItemUseMiniGameResp reply)
    {
        Requests?.ConfirmRequest(WebsocketRequestEnum.MiniGameFruitUsePropSkill);
        var isHis = IsLookingForHelper ? HasUsed(reply) : reply.operateResult == OperateResult.Success;
        (asked, IsLookingForHelper) = (null, false);
        if (!isHis || !IsInGame)
            return;
        LogicData.RefreshPropSkill(reply.itemType, reply.leftItemCount, reply.useDiamondCount);
        SpellPropSkill?.Invoke(reply.itemType);
    }
}
