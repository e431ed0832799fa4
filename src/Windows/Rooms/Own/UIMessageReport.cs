using System.Text.Json;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Reports one line of the chat; the lines around it go along, so that it can be understood.</summary>
public sealed class UIMessageReport : RoomReportWindow, IOpensWith<MessageReport>
{
    const int Around = 10, LongestName = 16;

    [Bind("report/head")] readonly HeadInfo head = null!;
    [Bind("report/txt_user")] readonly EmojiText.EmojiText txtUser = null!;
    [Bind("report/txt_say")] readonly EmojiText.EmojiText txtSay = null!;

    MessageReport? messageReport;

    public void Display(MessageReport arg)
    {
        messageReport = arg;
        head.Show(arg.userModel);
        txtUser.OptimizeName(arg.userModel.GetName() ?? "", LongestName, maxWidth: 620);
        txtSay.Content = arg.text;
    }

    protected override void Submit()
    {
        var lines = RoomMessageLogic.Inst.LogicData.roomMessages.Where(line => line.chatType == RoomEnum.ChatType.Text).ToList();
        var place = lines.FindIndex(line => line.msgId == messageReport?.msgId);
        if (place < 0)
        {
            CloseUIForm();
            return;
        }
        var first = Math.Max(0, place - Around);
        var context = lines.Skip(first).Take(place + Around + 1 - first).Select((line, index) => Describe(line, first + index == place));
        Send(ReportType.Message, messageReport!.userModel.GetUserId(), JsonSerializer.Serialize(context));
    }

    static Dictionary<string, object> Describe(RoomMessage line, bool isReported)
    {
        var about = new Dictionary<string, object> { ["flag"] = isReported ? 1 : 0 };
        switch (line.msg)
        {
            case SayTextRes own:
                (about["id"], about["name"]) = (PlayerData.Inst.id, PlayerData.Inst.name);
                about["say"] = Said(own.Text, own.atUsers.Select(user => user.Name), "");
                break;
            case NotifySayText other:
                (about["id"], about["name"]) = (other.User.Userid, other.User.Name);
                about["say"] = Said(other.Text, other.atUsers.Select(user => user.Name), " ");
                break;
        }
        return about;
    }

    static string Said(string? text, IEnumerable<string> named, string before) => named.Any() ? $"@{JsonSerializer.Serialize(named)} {text}" : before + text;
}

/// <summary>Asks whether a flying message that was not sent may be lost.</summary>
public sealed class UIReconfirmBarrageTip : PopupUIBase
{
    [Bind] readonly Button btn_cancel = null!;
    [Bind] readonly Button btn_confirm = null!;

    protected override void InitComponent()
    {
        Bind(btn_cancel, DestroyUIForm);
        Bind(btn_confirm, () =>
        {
            DestroyUIForm();
            UIManager.Inst.DestoryUIForms(UIDataMgr.UISendBarrage);
        });
    }
}
