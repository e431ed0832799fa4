using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The way to what people gave while they watched the player's games, among his conversations. Holding it offers to delete it.</summary>
public sealed class WatchReceiveGiftItem : LoopBaseItem
{
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly RedDotItem red_dot_item = null!;

    ChatSessionRecord? session_record;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() =>
        {
            if (session_record != null)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGift, session_record);
        });
        EventTriggerListener.Get(Node).onLongClick = _ => OfferDeletion();
    }

    public void SetInfo(ChatSessionRecord record)
    {
        session_record = record;
        text_content.Content = LocalizationManager.GetLocalizationData("received_new_gift");
        text_time.Content = ChatMsgManager.Inst.GetMsgTimeFormat(long.TryParse(record.time, CultureInfo.InvariantCulture, out var time) ? time : 0, false);
        red_dot_item.Tag = record.sessionId;
    }

    void OfferDeletion()
    {
        var session = session_record?.sessionId ?? "";
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "pcmsg3", () => ChatMsgManager.Inst.DeleteSessionById(session), null, "delete", "cancel", "gotit");
    }
}
