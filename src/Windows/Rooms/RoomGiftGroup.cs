using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The bar below the room: voice, writing, and what else there is to do. Whoever has no seat on which pictures could move finds ready-made phrases instead.</summary>
public sealed class RoomGiftGroup : Component
{
    [Bind] readonly Button mic = null!;
    [Bind("mic/icon")] readonly Image micIcon = null!;
    [Bind] readonly Button speaker = null!;
    [Bind("speaker/icon")] readonly Image speakerIcon = null!;
    [Bind] readonly RoomChatInput say = null!;
    [Bind("faces")] readonly Button btn_micEmoji = null!;
    [Bind("faces/icon")] readonly Image faces = null!;
    [Bind("games")] readonly Button m_joyBtn = null!;
    [Bind("tools")] readonly Button m_moreBtn = null!;
    [Bind("gifts")] readonly Button btn_gift_entrance = null!;

    /// <summary>From the microphone to the gifts.</summary>
    const float WideEnough = 774, GrowTime = 0.18f;

    System.Numerics.Vector2 usualPlace;
    float usualWidth;
    bool isWide;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void OnCreated()
    {
        mic.onClick.Add(SwitchMicrophone);
        speaker.onClick.Add(static () => VideoFactory.Inst.MuteAllRemoteAudio(!Voice.muteAll.Value));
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
        say.Changed = GiveRoom;
        (usualPlace, usualWidth) = (say.Node.AnchoredPosition, say.Node.SizeDelta.X);
    }

    static void Tell(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom");

    protected override void OnEnabled()
    {
        Hear(Seats.isMeInMic, OnInMic);
        Hear(Voice.myAudioEnable, RefreshMuteState);
        Hear(Voice.myAudioForbidden, RefreshMuteState);
        Hear(Voice.muteAll, RefreshMuteState);
        OnInMic(Seats.isMeInMic.Value);
    }

    void OnInMic(bool status)
    {
        faces.Sprite = Pictures.Load(status ? "Textures/Icons/smiley-sticker-fill" : "Textures/Icons/chat-centered-text-fill");
        RefreshMuteState(false);
    }

    /// <summary>While he writes the field takes the place of the buttons beside it, so that a whole line can be read. His microphone stays at hand.</summary>
    void GiveRoom()
    {
        var (field, isWriting) = (say.Node, say.IsWriting);
        if (isWriting == isWide)
            return;
        isWide = isWriting;
        foreach (var button in (Button[])[speaker, btn_micEmoji, m_joyBtn, m_moreBtn])
            button.Node.SetActive(!isWriting);
        field.KillTweens();
        field.MoveTo(isWriting ? speaker.Node.AnchoredPosition : usualPlace, GrowTime).With(Eases.OutCubic);
        Tweens.Value(say.Width, isWriting ? WideEnough : usualWidth, GrowTime, width => say.Width = width).On(field).With(Eases.OutCubic);
    }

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
