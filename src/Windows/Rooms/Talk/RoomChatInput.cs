using System.Text.RegularExpressions;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The field in which one writes to the room. Ready-made phrases are said through it too.</summary>
public sealed partial class RoomChatInput : BaseBehaviour
{
    /// <summary>A tap on something beside the field must still find it where it was.</summary>
    const float AfterWriting = 0.3f;

    [Bind] readonly Button emoji = null!;

    InputField input = null!;
    EmojiText.EM_EmojiInputFiled writing = null!;

    /// <summary>Tells that <see cref="IsWriting"/> may have changed.</summary>
    public Action? Changed { get; set; }

    public bool IsWriting => input.IsFocused && input.Content.Length > 0;

    public float Width
    {
        get => Node.SizeDelta.X;
        set
        {
            Node.SizeDelta = Node.SizeDelta with { X = value };
            writing.ShowMention();
        }
    }

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        (input, writing) = (GetComponent<InputField>()!, GetComponent<EmojiText.EM_EmojiInputFiled>()!);
        // On a seat the bar has no button for ready phrases.
        var touch = EventTriggerListener.Get(emoji.Node);
        touch.RegisterLongClick(static _ => UIManager.Inst.ShowUIForms(UIDataMgr.UIQuickChat));
        Bind(emoji, () =>
        {
            if (!touch.isLongPress)
                UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji);
        });
        input.onFocus.Add(() =>
        {
            PlayerPrefsUtil.SetBoolWithID(RoomKey.CHAT_INPUT, true, "_");
            TellChange();
        });
        input.onUnfocus.Add(() => After(AfterWriting, TellChange));
        input.SendsLines = true;
        input.onSubmit.Add(OnInputSubmit);
        input.onChanged.Add(OnValueChange);
        input.onCancel.Add(ClearInput);
        // Also while his room is small.
        Hear(EventManager.Inst.JumpChatRoom, OnJump);
    }

    protected override void OnEnabled()
    {
        Hear(Talk.atMessage, OnAtMessage);
        Hear(EventManager.Inst.RoomQuickChatMessage, SayPhrase);
        Hear(EventManager.Inst.EnterChatRoom, ClearInput);
        Hear(EventManager.Inst.ShowRoomChatInput, input.Focus);
    }

    void OnJump(bool isPreview) => ClearInput();

    void TellChange() => Changed?.Invoke();

    void OnAtMessage(ClientUserModel? model)
    {
        writing.SetAtUser(model == null ? "" : $"@{model.GetName()} ");
        if (model != null)
            input.Focus();
    }

    void OnValueChange(string text)
    {
        if (SentiChecker.Inst.CheckUserSenti(text))
            input.SetWithoutEvent(SentiChecker.Inst.ReplaceChatSenti(text));
        if (text.Length > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat))
            LeavePhrases();
        TellChange();
    }

    /// <summary>Whoever writes by himself needs neither ready phrases nor the lesson about them.</summary>
    static void LeavePhrases()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIQuickChat);
        if (TutorialController.Inst.GetCurrentTutorialConfigId == TutorialEnum.ChatInputText)
            TutorialController.Inst.Finish();
    }

    /// <summary>Whoever is named is named in the message itself; a name alone says something too. What can't be said yet stays where it was written.</summary>
    void OnInputSubmit(string text)
    {
        text = CombinedWhitespacePattern().Replace(SentiChecker.Inst.ReplaceChatSenti(text), "\n").Trim();
        var named = writing.m_atUser.Length > 0 ? Talk.atMessage.Value : null;
        if (text.Length == 0 && named == null || RoomMessageLogic.Inst.RequestChatText(text, named == null ? [] : [new AtUser { userId = named.GetUserId(), Name = named.GetName() ?? "" }], this.WhileOpen(() => PutBack(text, named))))
            ClearInput();
    }

    /// <summary>What he has begun to write stays, and so does whom it is for.</summary>
    void SayPhrase(string phrase)
    {
        if (input.Content.Length == 0)
            OnInputSubmit(phrase);
        else
            RoomMessageLogic.Inst.RequestChatText(phrase, []);
    }

    /// <summary>Unless he writes something else by now, or to somebody else.</summary>
    void PutBack(string text, ClientUserModel? named)
    {
        if (input.Content.Length > 0 || named != null && Talk.atMessage.Value != null)
            return;
        input.SetWithoutEvent(text);
        if (named != null)
            Talk.atMessage.Value = named;
    }

    void ClearInput()
    {
        writing.ClearText();
        Talk.atMessage.Value = null;
        TellChange();
    }

    /// <summary>Empty lines, and what looks like them.</summary>
    [GeneratedRegex(@"(\r\n|\r|\n)[\s\u200B]*(\r\n|\r|\n)|(\r\n|\r|\n){2,}")]
    private static partial Regex CombinedWhitespacePattern();
}
