using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What can be done about a line of the chat. The argument is its <see cref="MessageReport"/>.</summary>
public sealed class UIRoomMessageHandler : MovePopup, IOpensWith<MessageReport>
{
    const int LongestName = 12;

    /// <summary>The least room between the line and the sheet.</summary>
    const float Gap = 24;

    [Bind] readonly Node held = null!;
    [Bind("held/ring")] readonly Node ring = null!;
    [Bind("held/line")] readonly RoomMessageItem line = null!;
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

    public void Display(MessageReport arg)
    {
        msgReport = arg;
        var user = arg.userModel;
        var isAboutHere = user.GetUserId() != PlayerData.Inst.id && Talk.messageTabIndex != RoomMessageData.WorldTab;
        btn_at.Node.SetActive(isAboutHere);
        btnReportMessage.Node.SetActive(isAboutHere && arg.text.Length > 0);
        ShowLine();
        whom.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_mention_note"), KestroHelper.OptimizeName(user.GetName() ?? "", LongestName, true));
    }

    /// <summary>The line that was held stays bright where it stands, or above the sheet when that would cover it.</summary>
    void ShowLine()
    {
        var row = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)?.Node.GetComponentsInChildren<RoomMessageItem>().FirstOrDefault(item => item.Message?.msgId == msgReport?.msgId);
        held.SetActive(row != null);
        if (row == null)
            return;
        line.Show(row.Message!);
        var back = line.Node.Find("back")!;
        ring.Size = back.Size + new Vector2(12);
        var place = CentreOf(row.Node.Find("back")!);
        var lowest = m_panel.Size.Y + shownAt - Node.Size.Y / 2 + back.Size.Y / 2 + Gap;
        held.Position += place with { Y = Math.Max(place.Y, lowest) } - CentreOf(back);
    }

    static Vector2 CentreOf(Node node) => node.LocalToWorld(node.Rect.Centre);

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
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMessageReport, msgReport!);
    }
}
