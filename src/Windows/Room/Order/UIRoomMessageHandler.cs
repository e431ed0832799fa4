using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What can be done about a line of the chat. The argument is its <see cref="MessageReport"/>.</summary>
public sealed class UIRoomMessageHandler : MovePopup
{
    const int LongestName = 12;

    [Bind] readonly Button btn_at = null!;
    [Bind("btn_at/note")] readonly Text whom = null!;
    [Bind] readonly Button btn_delete = null!;
    [Bind("btn_report")] readonly Button btnReportMessage = null!;

    MessageReport? msgReport;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_at, Mention);
        Bind(btn_delete, Hide);
        Bind(btnReportMessage, Report);
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        msgReport = arg as MessageReport;
        var user = msgReport?.userModel;
        var isOwn = user?.GetUserId() == PlayerData.Inst.id;
        btn_at.Node.SetActive(!isOwn);
        btnReportMessage.Node.SetActive(!isOwn && Talk.messageTabIndex != RoomMessageData.WorldTab && msgReport?.text.Length > 0);
        whom.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_mention_note"), KestroHelper.OptimizeName(user?.GetName() ?? "", LongestName, true));
    }

    void Mention()
    {
        CloseUIForm();
        Talk.atMessage.ForceValue = msgReport?.userModel switch
        {
            ClientUserTinyModel tiny => tiny.ToClientUserModel(),
            var user => user as ClientUserModel,
        };
    }

    void Hide()
    {
        CloseUIForm();
        if (msgReport != null)
            Talk.RemoveMessage(msgReport.msgId);
    }

    void Report()
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMessageReport, msgReport);
    }
}
