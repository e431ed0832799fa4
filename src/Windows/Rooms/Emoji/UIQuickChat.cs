using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Ready-made phrases; each time it closes there are others.</summary>
public sealed class UIQuickChat : MovePopup
{
    [Bind] readonly Node phrases = null!;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void RegisterEvents() => Hear(EventManager.Inst.RoomQuickChat, OnPhrases);

    /// <summary>Those that were asked for when it was closed can come when it is open again.</summary>
    void OnPhrases(RespQuickChat reply)
    {
        Surprise.Note(phrases);
        ShowPhrases();
    }

    public override void Display()
    {
        base.Display();
        if (Talk.m_QuickChat.Count == 0)
            Renew();
        ShowPhrases();
    }

    /// <summary>Nobody sees them change while the sheet goes.</summary>
    protected override void BeforeHide() => Renew();

    static void Renew() => RoomLogic.RequestQuickChat(RoomLogic.ForRooms, RoomLogic.Phrases);

    void ShowPhrases() => phrases.AddChildsMtp(phrases[0], Talk.m_QuickChat, (item, phrase, _) =>
        item.GetComponent<QuickChatItem>()!.ShowInfo(phrase, OnCloseBtnDown));
}

public sealed class QuickChatItem : Component
{
    [Bind] readonly Text content = null!;

    Action? callBack;
    string phrase = "";

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        EventManager.Inst.RoomQuickChatMessage.Invoke(phrase);
        callBack?.Invoke();
    });

    public void ShowInfo(QuickChat node, Action then)
    {
        (phrase, callBack) = (node.Message ?? "", then);
        content.Content = Text.Literal(phrase);
    }
}
