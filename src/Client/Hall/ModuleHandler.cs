using GameHall;
using GameHallV2;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Which features of the hall are open to the player.</summary>
public sealed class ModuleHandler : IBaseHandler
{
    [HallMessageBody(MessageTypeV2.AccountAnimationConfig, "levels of the features")]
    void OnAccountAnimationConfig(AccountAnimationConfigResponse reply) => NewModuelLogic.Inst.AccountAnimationConfigResponse(reply);

    [HallMessageBody(MessageTypeV2.AccountAnimationRecord, "features that were announced")]
    void OnAccountAnimationRecord(AccountAnimationRecordResponse reply) => NewModuelLogic.Inst.AccountAnimationRecordResponse(reply);

    [HallMessageBody(MessageTypeV2.AccountCompletedGuideRecordCmd, "tutorials that are over")]
    void OnTutorialRecords(AccountCompletedGuideRecordResponse reply) => TutorialController.Inst.OnTutorialRecordsRes(reply);

    [HallMessageBody(MessageTypeV2.HallSuspensionInfoCmd, "entrance over the hall")]
    void OnHallSuspensionInfo(HallSuspensionInfoResponse reply) => NewModuelLogic.Inst.OnHallSuspensionInfoResponse(reply);
}
