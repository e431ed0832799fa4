using Game;
using Game.Proto;
using GameHall;
using Net.Message.Handle;
using Net.Message;

namespace Vorna;

/// <summary>What the player's coins and diamonds came from and went for, in the groups that the hall names.</summary>
public sealed class CostRecordLogic : SingletonTemplate<CostRecordLogic>
{
    const long AskAgain = 5_000, FreshFor = 600_000;

    readonly Dictionary<ConsumeRecordType, ConsumeRecordResponseV2> records = [];
    readonly Dictionary<ConsumeRecordType, long> asked = [];
    List<ConsumeRecordTypeConfig> groups = [];
    int owner;

    static long Now => TimeHelper.ServerMilliseconds;

    public List<ConsumeRecordTypeConfig> GetCostTypeConfigs(ItemType money) => groups.FindAll(group => group.itemType == money && group.multiLanguages.Count > 0);

    public static string GetTaskContent(int reason, ItemType money) => DynamicConfigFSMgr.Inst.GetRecordTaskContent(reason, money == ItemType.Jewel ? 1 : 0);

    public ConsumeRecordResponseV2? GetRecord(ConsumeRecordType type) => owner == PlayerData.Inst.id ? records.GetValueOrDefault(type) : null;

    /// <summary>Asks for fresh records. False when those at hand are new enough.</summary>
    public bool ConsumeRecordRequest(ConsumeRecordType type)
    {
        if (owner != PlayerData.Inst.id)
        {
            records.Clear();
            asked.Clear();
            owner = PlayerData.Inst.id;
        }
        if (Now - asked.GetValueOrDefault(type) < AskAgain || records.TryGetValue(type, out var known) && known.lastGetRecordTime + FreshFor > Now)
            return false;
        asked[type] = Now;
        HallNet.Inst.SendMsgV2(MessageTypeV2.ConsumeRecordV2, new ConsumeRecordRequestV2 { Idx = owner, consumeRecordType = type });
        return true;
    }

    internal void OnGroups(ConsumeRecordTypeConfigResponse reply) => groups = reply.consumeRecordTypeConfigs;

    internal void OnRecords(ConsumeRecordResponseV2 reply)
    {
        if (reply.Result == OperateResult.Success)
            records[reply.consumeRecordType] = reply;
    }
}

public sealed class CostRecordHandler : IBaseHandler
{
    [HallMessageBody(MessageTypeV2.ConsumeRecordTypeConfigCmd, "groups of the records of coins and diamonds")]
    void OnGroups(ConsumeRecordTypeConfigResponse reply)
    {
        CostRecordLogic.Inst.OnGroups(reply);
        DynamicConfigFSMgr.Inst.InitConfigData(DynamicConfigFSMgr.RecordTypes, reply);
        EventManager.Invoke(nameof(MessageTypeV2.ConsumeRecordTypeConfigCmd));
    }

    [HallMessageBody(MessageTypeV2.ConsumeRecordConfig, "what coins and diamonds change for")]
    void OnReasons(ConsumeRecordConfigResponse reply) => DynamicConfigFSMgr.Inst.InitConfigData(DynamicConfigFSMgr.RecordTasks, reply);

    [HallMessageBody(MessageTypeV2.ConsumeRecordV2, "records of coins or diamonds")]
    void OnRecords(ConsumeRecordResponseV2 reply)
    {
        CostRecordLogic.Inst.OnRecords(reply);
        GameProtoUtilsMgr.Inst.Response(GameProto.GET_UI_DATA_RECORD.Id, reply.Result == OperateResult.Success ? 1 : (int)reply.Code, reply);
        EventManager.Invoke(nameof(MessageTypeV2.ConsumeRecordV2), reply);
    }
}
