using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

// Who has a label, and how good somebody's record is.
public sealed partial class RoomLogic
{
    public static void RequestCreditScore(Component behaviour, long userId, Action<RespCreditScore>? success) =>
        Ask(behaviour, RoomApiProtocal.CreditScore, new ReqCreditScore { UserId = userId }, success);

    public void RequestReqDeckLabelList() =>
        Ask<ReqDeckLabelList, RespDeckLabelList>(RoomApiProtocal.DeckLabels, new ReqDeckLabelList()).Then(reply => LogicData.deckLabelList.Value = new ClientDeckLabelList(reply));

    public void RequestReqDeckLabelUserList(Action? success = null) =>
        Ask<ReqDeckLabelUserList, RespDeckLabelUserList>(RoomApiProtocal.DeckLabelUsers, new ReqDeckLabelUserList()).Then(reply =>
        {
            LogicData.deckLabelUserList.Value = new ClientDeckLabelUserList(reply);
            success?.Invoke();
        });

    /// <param name="prettyid">Who gets his first label, by the number that he types; 0 for those who have one.</param>
    /// <param name="label">0 takes it away.</param>
    public void RequestReqDeckLabelEdit(long[] userid, long prettyid, int label, Action? success = null) =>
        Ask<ReqDeckLabelEdit, RespDeckLabelEdit>(RoomApiProtocal.DeckLabelEdit, new ReqDeckLabelEdit { UserPrettyId = prettyid, UserIds = userid, Label = label }).Then(reply =>
        {
            if (!reply.Succ)
                return;
            LogicData.deckLabelUserList.Value?.Replace(reply.Lists);
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomTagEditor);
            EventManager.Inst.userListRefresh.Invoke();
            UIHelper.Toast(label == 0 ? "deck_deleted_successfully" : "deck_save_successfully");
            success?.Invoke();
        }).Catch(refusal => UIHelper.Toast(CodeOf(refusal) switch
        {
            10005 => "cr_deck_error3",
            10026 => "cr_deck_error1",
            10030 => "deck_id_has_been_set",
            10031 => "cr_deck_error4",
            _ => "deck_save_failed",
        }));
}
