using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What leads out of the room or to things beside it, and the notice that hangs below its button.</summary>
public sealed class RoomCloseGroup : Component
{
    /// <summary>Of a long notice one sees so much at once.</summary>
    const float MostOfNotice = 1100;

    const float Moment = 0.3f;

    [Bind("more")] readonly Button m_btnMore = null!;
    [Bind("minify")] readonly Button m_btnQuit = null!;
    [Bind("minify/icon")] readonly Image quitIcon = null!;
    [Bind("share")] readonly Button m_btnShare = null!;
    [Bind("notice")] readonly Button m_btnAnnouncement = null!;
    [Bind("broadcast")] readonly Button btn_Rebroadcast = null!;
    [Bind] readonly Button m_raybtn = null!;
    [Bind] readonly Button m_btnEditAnnouncement = null!;
    [Bind] readonly Node m_viewAnnouncement = null!;
    [Bind] readonly ScrollView words = null!;
    [Bind] readonly EmojiText.EmojiText m_sign = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool IsOwner => Room.userModel.Value?.GetUserRole() == RoomEnum.UserRoleEnum.Owner;

    static bool IsFromFeed => UIManager.Inst.IsCovered(UIDataMgr.UIChatRoomWaterfall);

    AlphaGroup Shown => field ??= Node.GetOrAddComponent<AlphaGroup>();

    protected override void OnCreated()
    {
        m_btnMore.onClick.Add(static () => UIManager.Inst.ShowUIForms(IsOwner ? UIDataMgr.UIRoomMore : UIDataMgr.UIRoomMiniClose));
        m_btnQuit.onClick.Add(Quit);
        m_btnShare.onClick.Add(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoom);
            TrackEventManager.Tag("1000031", "share", "intoroom", 1, "button_name", "share_click", "btn_id", "100054", "current_page_name", "intoroom");
        });
        m_btnAnnouncement.onClick.Add(ShowAnnouncement);
        m_raybtn.onClick.Add(() => WindowMotion.Show(m_viewAnnouncement, false));
        m_btnEditAnnouncement.onClick.Add(() =>
        {
            HideAnnouncement();
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.ACC);
        });
        btn_Rebroadcast.onClick.Add(static () =>
        {
            if (RoomMicLogic.Inst.LogicData.m_roomMicType.Value == RoomMicType.Rebroadcast)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastManager);
            else
                UIHelper.Toast("broadcast_available");
        });
    }

    protected override void OnEnabled()
    {
        Hear(Room.webRoomInfo, ChangeValue);
        Hear(Room.roomModel, ChangeValue);
        Hear(EventManager.Inst.RoomNoticeChange, OnRoomNoticeChange);
        Hear(EventManager.Inst.CheckNeedHideUI, HideSelf);
        Hear(EventManager.Inst.CheckNeedRevertUI, ReShowSelf);
        Hear(EventManager.Inst.RoomReset, HideAnnouncement);
        HideAnnouncement();
        Begin();
        ShowNotice();
        // The feed gives way to the room in this frame.
        After(0, () => quitIcon.Sprite = Pictures.Load($"Textures/Icons/{(IsFromFeed ? "x-bold" : "arrows-in-fill")}"));
    }

    /// <summary>Whoever came from the feed is back in it, and out of the room; any other room goes on small.</summary>
    internal static void Quit()
    {
        if (IsFromFeed)
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        else
            Minify();
    }

    /// <summary>Whoever is back in the hall may be asked how he likes the game.</summary>
    internal static void Minify()
    {
        UIHelper.MinifyChatRoom();
        if (UIManager.Inst.GetUI(UIDataMgr.UIMain) is UIMain { CurrentTab: MainType.BATTLE or MainType.CHAT })
            RoomLogic.CommentPopup();
    }

    // The notice

    void ChangeValue(ClientWebRoomInfo? room) => ShowNotice();

    void ChangeValue(ClientRoomView? room) => ShowNotice();

    void ShowNotice()
    {
        m_btnEditAnnouncement.Node.SetActive(IsOwner);
        m_sign.Content = RoomLines.NoticeOf(Room.roomModel.Value?.GetNotice());
        m_sign.Node.Size = m_sign.Node.Size with { Y = m_sign.PreferredHeight };
        words.Node.Size = words.Node.Size with { Y = Math.Min(MostOfNotice, m_sign.PreferredHeight) };
    }

    void ShowAnnouncement()
    {
        WindowMotion.Show(m_viewAnnouncement, true);
        words.StopMovement();
        words.VerticalPosition = 1;
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", "announcement_click", "btn_id", "100043", "current_page_name", "intoroom");
    }

    void HideAnnouncement() => m_viewAnnouncement.SetActive(false);

    /// <summary>Whoever wrote it knows it.</summary>
    void OnRoomNoticeChange()
    {
        if (!IsOwner)
            ShowAnnouncement();
    }

    // Something covers the room

    /// <summary>On the way into a room its line is begun, and the buttons would go again at once.</summary>
    void Begin()
    {
        (Shown.Alpha, Shown.BlocksTouches) = (Room.roomLogined.Value ? 1 : 0, true);
        if (!Room.roomLogined.Value)
            After(Moment, ReShowSelf);
    }

    void HideSelf() => Fade(false);

    void ReShowSelf() => Fade(true);

    void Fade(bool isThere)
    {
        CancelScheduled(nameof(ReShowSelf));
        Shown.BlocksTouches = isThere;
        WindowMotion.Fade(Shown, Shown.Alpha, isThere ? 1 : 0, WindowMotion.DimTime);
    }
}
