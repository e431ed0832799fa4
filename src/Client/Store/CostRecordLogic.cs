using Game;
using Game.Proto;
using GameHall;
using Net.Message.Handle;
using Net.Message;

namespace Vorna;

/// <summary>What the player's coins and diamonds came from and went for, in the groups that the hall names.</summary>
public sealed class CostRecordLogic : SingletonTemplate<CostRecordLogic>
{
    const long AskAgain = 5_000;

    readonly Dictionary<(int Player, ConsumeRecordType Type), (long Time, long Coins, long Diamonds)> asked = [];
    List<ConsumeRecordTypeConfig> groups = [];

    static Game.Hall.GameInfoMgr? Known => GameHallMgr.Inst?.GameInfoMgr;

    static long Now => TimeHelper.ServerMilliseconds;

    public List<ConsumeRecordTypeConfig> GetCostTypeConfigs(ItemType money) => groups.FindAll(group => group.itemType == money && group.multiLanguages.Count > 0);

    public static string GetTaskContent(int reason, ItemType money) => DynamicConfigFSMgr.Inst.GetRecordTaskContent(reason, money == ItemType.Jewel ? 1 : 0);

    public ConsumeRecordResponseV2? GetRecord(ConsumeRecordType type) => Known?.KnownRecords(type);

    /// <summary>Has fresh records fetched when those at hand are old, but not again and again while he has neither got nor spent anything.</summary>
    public void ConsumeRecordRequest(ConsumeRecordType type)
    {
        var (player, question) = (PlayerData.Inst, (PlayerData.Inst.id, type));
        var last = asked.GetValueOrDefault(question);
        if (Known is not { } known || Now - last.Time < AskAgain && (last.Coins, last.Diamonds) == (player.gold, player.diamond))
            return;
        asked[question] = (Now, player.gold, player.diamond);
        known.GetPlayerRecordInfo(type, null);
    }

    /// <summary>They come with each new line to the hall, on which nothing is answered that was asked before.</summary>
    internal void OnGroups(ConsumeRecordTypeConfigResponse reply)
    {
        groups = reply.consumeRecordTypeConfigs;
        asked.Clear();
    }
}

public sealed class CostRecordHandler : IBaseHandler
{
    [HallMessageBody(MessageTypeV2.ConsumeRecordTypeConfigCmd, "groups of the records of coins and diamonds")]
    void OnGroups(ConsumeRecordTypeConfigResponse reply)
    {
        CostRecordLogic.Inst.OnGroups(reply);
        DynamicConfigFSMgr.Inst.InitConfigData(DynamicConfigFSMgr.RecordTypes, reply);
    }

    [HallMessageBody(MessageTypeV2.ConsumeRecordConfig, "what coins and diamonds change for")]
    void OnReasons(ConsumeRecordConfigResponse reply) => DynamicConfigFSMgr.Inst.InitConfigData(DynamicConfigFSMgr.RecordTasks, reply);

    [HallMessageBody(MessageTypeV2.ConsumeRecordV2, "records of coins or diamonds")]
    void OnRecords(ConsumeRecordResponseV2 reply)
    {
        if (reply.Result == OperateResult.Success)
            Game.GameHallMgr.Inst?.GameInfoMgr?.KeepRecords(reply);
        GameProtoUtilsMgr.Inst.Response(GameProto.GET_UI_DATA_RECORD.Id, reply.Result == OperateResult.Success ? 1 : (int)reply.Code, reply);
    }
}
