using System.Text.RegularExpressions;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The bar below the room: voice, writing, and what else there is to do. Whoever has no seat on which pictures could move finds ready-made phrases instead.</summary>
public sealed partial class RoomGiftGroup : Component
{
    [Bind] readonly Button mic = null!;
    [Bind("mic/icon")] readonly Image micIcon = null!;
    [Bind] readonly Button speaker = null!;
    [Bind("speaker/icon")] readonly Image speakerIcon = null!;
    [Bind("say")] readonly InputField m_msgInput = null!;
    [Bind("say")] readonly EmojiText.EM_EmojiInputFiled writing = null!;
    [Bind("emoji")] readonly Button btn_emoji = null!;
    [Bind("faces")] readonly Button btn_micEmoji = null!;
    [Bind("faces/icon")] readonly Image faces = null!;
    [Bind("games")] readonly Button m_joyBtn = null!;
    [Bind("tools")] readonly Button m_moreBtn = null!;
    [Bind("gifts")] readonly Button btn_gift_entrance = null!;

    /// <summary>From the microphone to the gifts.</summary>
    const float WideEnough = 774, GrowTime = 0.18f;

    /// <summary>A tap on something beside the field must still find it where it was.</summary>
    const float AfterWriting = 0.3f;

    System.Numerics.Vector2 usualPlace;
    float usualWidth;
    bool isWide;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void OnCreated()
    {
        mic.onClick.Add(SwitchMicrophone);
        speaker.onClick.Add(static () => VideoFactory.Inst.MuteAllRemoteAudio(!Voice.muteAll.Value));
        btn_emoji.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji));
        btn_micEmoji.onClick.Add(static () => UIManager.Inst.ShowUIForms(Seats.isMeInMic.Value ? UIDataMgr.UICRMicEmoji : UIDataMgr.UIQuickChat));
        m_joyBtn.onClick.Add(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoyCenter);
            Tell("fun_center_click", "100046");
        });
        m_moreBtn.onClick.Add(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiscEntra);
            Tell("more_menu_click", "100045");
        });
        btn_gift_entrance.onClick.Add(static () =>
        {
            HallNet.Inst.SendFlushCurrency();
            PlayerPrefsUtil.SetBoolWithID(RoomKey.GIFT_GUIDE, true, "_");
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
            TrackEventManager.TagClick("gift_shop", "shop_into_click", "100574");
        });
        m_msgInput.onFocus.Add(() =>
        {
            PlayerPrefsUtil.SetBoolWithID(RoomKey.CHAT_INPUT, true, "_");
            GiveRoom();
        });
        m_msgInput.onUnfocus.Add(() => After(AfterWriting, GiveRoom));
        (usualPlace, usualWidth) = (m_msgInput.Node.AnchoredPosition, m_msgInput.Node.SizeDelta.X);
        m_msgInput.SendsLines = true;
        m_msgInput.onSubmit.Add(OnInputSubmit);
        m_msgInput.onChanged.Add(OnValueChange);
        m_msgInput.onCancel.Add(ClearInput);
    }

    static void Tell(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom");

    protected override void OnEnabled()
    {
        Hear(Talk.atMessage, OnAtMessage);
        Hear(Seats.isMeInMic, OnInMic);
        Hear(Voice.myAudioEnable, RefreshMuteState);
        Hear(Voice.myAudioForbidden, RefreshMuteState);
        Hear(Voice.muteAll, RefreshMuteState);
        Hear(EventManager.Inst.RoomQuickChatMessage, SayPhrase);
        Hear(EventManager.Inst.EnterChatRoom, ClearInput);
        Hear(RoomLogic.Inst.LogicData.roomLogined, GiveBack);
        Hear(EventManager.Inst.JumpChatRoom, OnJump);
        Hear(EventManager.Inst.ShowRoomChatInput, m_msgInput.Focus);
        OnInMic(Seats.isMeInMic.Value);
    }

    void OnJump(bool isPreview) => ClearInput();

    void OnInMic(bool status)
    {
        faces.Sprite = Pictures.Load(status ? "Textures/Icons/smiley-sticker-fill" : "Textures/Icons/chat-centered-text-fill");
        RefreshMuteState(false);
    }

    // Writing

    /// <summary>While he writes the field takes the place of the buttons beside it, so that a whole line can be read. His microphone stays at hand.</summary>
    void GiveRoom()
    {
        var (field, isWriting) = (m_msgInput.Node, m_msgInput.IsFocused && m_msgInput.Content.Length > 0);
        if (isWriting == isWide)
            return;
        isWide = isWriting;
        foreach (var button in (Button[])[speaker, btn_micEmoji, m_joyBtn, m_moreBtn])
            button.Node.SetActive(!isWriting);
        field.KillTweens();
        field.MoveTo(isWriting ? speaker.Node.AnchoredPosition : usualPlace, GrowTime).With(Eases.OutCubic);
        var from = field.SizeDelta.X;
        Tweens.Value(from, isWriting ? WideEnough : usualWidth, GrowTime, width => field.SizeDelta = field.SizeDelta with { X = width }).On(field).With(Eases.OutCubic);
    }

    void OnAtMessage(ClientUserModel? model)
    {
        writing.SetAtUser(model == null ? "" : $"@{model.GetName()} ");
        if (model == null)
            return;
        m_msgInput.SetWithoutEvent("");
        m_msgInput.Focus();
    }

    void OnValueChange(string text)
    {
        if (SentiChecker.Inst.CheckUserSenti(text))
            m_msgInput.SetWithoutEvent(SentiChecker.Inst.ReplaceChatSenti(text));
        if (text.Length > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat))
            LeavePhrases();
        GiveRoom();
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
        if (text.Length == 0 && named == null || RoomMessageLogic.Inst.RequestChatText(text, named == null ? [] : [new AtUser { userId = named.GetUserId(), Name = named.GetName() ?? "" }]))
            ClearInput();
    }

    /// <summary>What he has begun to write stays, and so does whom it is for.</summary>
    void SayPhrase(string phrase)
    {
        if (m_msgInput.Content.Length == 0)
            OnInputSubmit(phrase);
        else
            RoomMessageLogic.Inst.RequestChatText(phrase, []);
    }

    /// <summary>What got lost with the line can be sent again.</summary>
    void GiveBack(bool isInRoom)
    {
        if (!isInRoom || RoomMessageLogic.Inst.Unanswered is not { Length: > 0 } text)
            return;
        RoomMessageLogic.Inst.ForgetUnanswered();
        if (m_msgInput.Content.Length == 0)
            m_msgInput.SetWithoutEvent(text);
    }

    void ClearInput()
    {
        writing.ClearText();
        Talk.atMessage.Value = null;
        GiveRoom();
    }

    /// <summary>Empty lines, and what looks like them.</summary>
    [GeneratedRegex(@"(\r\n|\r|\n)[\s\u200B]*(\r\n|\r|\n)|(\r\n|\r|\n){2,}")]
    private static partial Regex CombinedWhitespacePattern();

    // Voices

    void RefreshMuteState(bool changed)
    {
        var isOn = Seats.isMeInMic.Value && Voice is { myAudioEnable.Value: true, myAudioForbidden.Value: false };
        mic.GetComponent<Image>()!.Style = isOn ? "btn green" : "round";
        micIcon.Sprite = Pictures.Load(isOn ? "Textures/Icons/microphone-fill" : "Textures/Icons/microphone-slash-fill");
        speakerIcon.Sprite = Pictures.Load(Voice.muteAll.Value ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");
    }

    static void SwitchMicrophone()
    {
        if (!Seats.isMeInMic.Value)
            UIHelper.Toast("cr_sit_to_speak");
        else if (Voice.myAudioForbidden.Value)
            UIHelper.Toast("cr_beenmicoff");
        else
        {
            VideoFactory.Inst.MuteLocalAudio(Voice.myAudioEnable.Value, false);
            RoomMicLogic.MuteSelfMic(!Voice.myAudioEnable.Value);
        }
    }
}
