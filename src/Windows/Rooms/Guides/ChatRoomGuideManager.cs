using Vorna;
using Web;

namespace ChatRoom;

/// <summary>Decides when somebody who has been in the room for a while is shown something new there: gifts, then writing, and once the channels of the chat.</summary>
public sealed class ChatRoomGuideManager : BaseBehaviour
{
    const int OpensGifts = 10402, OpensPhrases = 10602;

    const double Settled = 20;

    const float FirstLook = 10, GiftBeat = 5, InputBeat = 10, AfterLogin = 2;

    static TutorialController Lessons => TutorialController.Inst;

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>Nothing covers the room.</summary>
    static bool IsRoomSeen => !UIManager.Inst.HasOpenedPopup && !Room.roomIsMinify && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom);

    static bool IsSettled => RoomLogic.Inst.InRoomTime() >= Settled && MayBegin;

    static bool MayBegin => TutorialController.HasTime && !Lessons.LeavesInPeace && !BagLogic.Inst.LogicData.IsComing;

    /// <summary>He can't give anything yet, so that nobody shows him how.</summary>
    static bool IsTourist => PlayerData.Inst.LoginType == (int)LoginType.GUEST;

    static bool KnowsGifts => PlayerPrefsUtil.HasKeyWithID(RoomKey.GIFT_GUIDE, "_") || Lessons.IsTutorialFinish(TutorialEnum.SendGift) || Lessons.IsTutorialFinish(TutorialEnum.SendGift2);

    protected override void OnCreated()
    {
        Hear(EventManager.Inst.JumpChatRoom, _ => Begin());
        Hear(EventEnum.RoomLogin, () =>
        {
            // Whoever is here need not be told in the hall where rooms are.
            Lessons.FinishTutorialDirectly(TutorialEnum.HintRooms);
            After(AfterLogin, ShowChannels);
        });
        Hear<TutorialStepConfig>(EventEnum.TutorialStepNext, OpenFor);
        Hear<RespGiftCarouselList>(RoomApiProtocal.gift_carousel_list, reply =>
        {
            if (reply.Items.Count > 0)
                CancelScheduled(nameof(CheckGift));
        });
    }

    protected override void OnStarted()
    {
        if (Room.CurrentRoomContainer == RoomContainerEnum.Default)
            Begin();
    }

    void Begin()
    {
        CheckGift();
        CheckInput();
    }

    void CheckGift()
    {
        CancelScheduled(nameof(CheckGift));
        if (KnowsGifts || IsTourist)
            return;
        if (!IsSettled || !IsRoomSeen || Lessons.InTheTutorial)
        {
            Every(FirstLook, GiftBeat, CheckGift, inTheDark: true);
            return;
        }
        PlayerPrefsUtil.SetBoolWithID(RoomKey.GIFT_GUIDE, true, "_");
        Lessons.StartTutorial(TutorialEnum.SendGift);
    }

    void CheckInput()
    {
        CancelScheduled(nameof(CheckInput));
        if (PlayerPrefsUtil.GetBoolWithID(RoomKey.CHAT_INPUT, false, "_") || Lessons.IsTutorialFinish(TutorialEnum.ChatInputText))
            return;
        if (!KnowsGifts && !IsTourist || !IsSettled || !IsRoomSeen || !Room.MayWrite || Lessons.InTheTutorial)
            Every(FirstLook, InputBeat, CheckInput, inTheDark: true);
        else
            Lessons.StartTutorial(TutorialEnum.ChatInputText);
    }

    void ShowChannels()
    {
        if (!MayBegin)
            After(AfterLogin, ShowChannels);
        else if (IsRoomSeen && !Lessons.InTheTutorial)
            Lessons.StartTutorial(TutorialEnum.RoomMessageChannel);
    }

    /// <summary>Steps that are about a window open it, unless he has done so.</summary>
    static void OpenFor(TutorialStepConfig step)
    {
        if (step.Id == OpensGifts && !UIManager.Inst.ExistUI(UIDataMgr.UICRGifts))
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        else if (step.Id == OpensPhrases)
        {
            if (!UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat))
                UIManager.Inst.ShowUIForms(UIDataMgr.UIQuickChat);
            // He has just tapped the line to write in, and may know what to say.
            EventManager.Inst.ShowRoomChatInput.Invoke();
        }
    }
}
