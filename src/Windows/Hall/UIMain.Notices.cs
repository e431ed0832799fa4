using System.Collections;
using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

// What the hall notices by itself: frames that have expired, guests who could lose their account, news for the player.
public sealed partial class UIMain
{
    const int GuestDays = 3, FrameCheck = 20, RoomGuidePause = 3000;

    [Bind("Bg")] readonly Image background = null!;

    MedalTipWidget? m_medalTip;
    GiftChatRoomTipWidget? m_giftTip;
    Node? m_chatRoomTip;
    EnterRoomTips? enterRoomTips;

    /// <summary>Greets the player once, when everything that pops up at the start is over.</summary>
    IEnumerator Welcome()
    {
        yield return Wait.Seconds(AskDelay);
        HallNet.Inst.RequestSegRank();
        CRPlazaLogic.Inst.RequestMyRoom(static own =>
        {
            if (own == null)
                CRPlazaLogic.Inst.AskForJoined();
        });
        RemindGuest();
        if (RevertManager.Inst.m_changeToVipRoom)
            Surprise.Follow(cause, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom));
        if (GameData.Inst.inviteResponse is { } invitation)
            HallNet.Inst.OnMessageInviteGame(invitation);
        yield return Wait.While(static () => UIManager.Inst.HasOpenedPopup);
        // What pops up by itself waits for the guide.
        if (!GameData.Inst.SkipGuideLudo)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIHallGameGuideTip);
    }

    // Frames

    protected override void OnUpdate()
    {
        if (Clock.Frame % FrameCheck == 0)
            PlayerData.Inst.CheckFaceIdValid();
    }

    // Guests

    /// <summary>From the third day on a guest is reminded once a day that the account hangs on this device.</summary>
    static void RemindGuest()
    {
        if (!HallManager.Inst.IsAuto || PlayerData.Inst.LoginType != (int)LoginType.GUEST
            || GameDay.Parse(PlayerPrefs.GetString(PPDefine.NewGuestFirstLoginDate)) is not { } first || TimeHelper.Today - first < GuestDays)
            return;
        var today = $"{TimeHelper.Today}";
        if (PlayerPrefsUtil.GetStringWithID(PPDefine.NewGuestBindPopDate, "", "_") == today)
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIFaceBookLogin.With(null), PopIndex.FbBind,
            () => PlayerPrefsUtil.SetStringWithID(PPDefine.NewGuestBindPopDate, today, "_"), checkRepeat: true, static () => PlayerData.Inst.LoginType == (int)LoginType.GUEST);
    }

    // Rooms

    void ShowChatRoomTip(bool shown)
    {
        if (shown && m_chatRoomTip.Alive() == null)
            m_chatRoomTip = Templates.Create(Widgets + "ChatRoomTip", m_panel);
        m_chatRoomTip.Alive()?.SetActive(shown);
    }

    /// <summary>Whoever looks at the rooms can be led into one, with a present or without, but not again and again.</summary>
    void AskForRoomGuide()
    {
        if (GameHallData.currentRoomTab != HallRoomTab.ALL)
            return;
        CRPlazaLogic.RequestRoomGuide(guide =>
        {
            var isLooking = CurrentTab == MainType.CHAT && UIManager.Inst.ExistUI(UIDataMgr.UIMain) && RoomLogic.Inst.LogicData.roomId == 0 && !UIManager.Inst.HasOpenedPopup;
            if (!isLooking)
                return;
            if (guide.Type == RoomGuideType.GuideTypeGoods && THelper.SecondsCD(nameof(UIDataMgr.UISeduceEnterRoom), RoomGuidePause))
                UIManager.Inst.ShowUIForms(UIDataMgr.UISeduceEnterRoom, guide);
            else if (guide is { Type: RoomGuideType.GuideTypeInvite, Room: { } room })
                Recommend(room);
        });
    }

    /// <summary>Once while the game runs.</summary>
    void Recommend(RoomView room)
    {
        var rooms = CRPlazaLogic.Inst.LogicData;
        if (rooms.HasShowEnterRoomTip())
            return;
        rooms.UpdateEnterRoomTip();
        enterRoomTips = enterRoomTips.Alive() ?? Templates.Create(Widgets + "EnterRoomTips", m_chatCanvas.Node)!.GetComponent<EnterRoomTips>()!;
        enterRoomTips.Show(room);
    }

    // What else is told

    void OnMedal(int medalId) => PlayMedalForward();

    /// <summary>New medals are told of over the games, and nowhere else.</summary>
    void PlayMedalForward()
    {
        var isBattle = CurrentTab == MainType.BATTLE;
        if (isBattle && MedalLogic.Inst.LogicData.MedalRedDotQueue.Count > 0)
            m_medalTip = m_medalTip.Alive() ?? Templates.Create(Widgets + "MedalTip", m_battleCanvas.Node)!.GetComponent<MedalTipWidget>();
        m_medalTip.Alive()?.PlayAnimation(isBattle);
    }

    /// <summary>Great gifts that were given in rooms are told over the games too.</summary>
    void PlayExpensiveGiftInChatRoom()
    {
        if (CurrentTab == MainType.BATTLE && ChatRoom.RoomLogic.Inst.LogicData.GiftInChatRoom.Count > 0)
        {
            m_giftTip = m_giftTip.Alive() ?? Templates.Create(Widgets + "GiftTip", m_battleCanvas.Node)!.GetComponent<GiftChatRoomTipWidget>();
            m_giftTip!.PlayGiftSequence();
        }
        else
            m_giftTip.Alive()?.StopSequence();
    }

    static void TellBingoFailed() => UIManager.Inst.ToastByID("ids_toast_bingo_login_fail");
}
