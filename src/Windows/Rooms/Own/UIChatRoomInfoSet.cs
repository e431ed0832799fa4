using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The settings of the own room. Each row leads to what changes it; the switches act at once and show what the server has made of them.</summary>
public sealed class UIChatRoomInfoSet : PopupUIBase
{
    const int LongestName = 24, LevelForSpeakers = 4;
    const float WidestText = 430;

    [Bind] readonly RoomPicture image = null!;
    [Bind] readonly EmojiText.EmojiText title = null!;
    [Bind] readonly EmojiText.EmojiText m_name = null!;
    [Bind] readonly EmojiText.EmojiText m_notice = null!;
    [Bind] readonly EmojiText.EmojiText m_club = null!;
    [Bind] readonly CRLabelWidget m_tag = null!;
    [Bind] readonly Text m_roomFeeText = null!;
    [Bind] readonly Text m_serveText = null!;
    [Bind] readonly Toggle m_adminMicToggle = null!;
    [Bind] readonly Toggle m_adminBlacklist = null!;
    [Bind] readonly Toggle m_adminRoomMode = null!;
    [Bind] readonly Toggle m_allowPinterestPreview = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        foreach (var (name, action) in new (string, Action)[]
        {
            ("RoomName", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.NAME)),
            ("Sign", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.ACC)),
            ("Tag", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.Tag)),
            ("Serve", ChooseSpeakers),
            ("EnterFee", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICREnterFee)),
            ("RoomMode", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode)),
            ("Background", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList)),
            ("Blacklist", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklist)),
            ("Salary", () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRSalary)),
            ("ClubName", NameClub),
            ("EditRoomImage", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIUpload, new RoomUpload())),
            ("btn_AllowPinterestPreview", () => SwitchPreview(!m_allowPinterestPreview.IsOn)),
            ("mics", () => m_adminMicToggle.IsOn ^= true),
            ("blocked", () => m_adminBlacklist.IsOn ^= true),
            ("layout", () => m_adminRoomMode.IsOn ^= true),
        })
            Bind(Node.FindBelow(name)!.GetComponent<Button>(), action);
        m_adminMicToggle.onChanged.Add(isOn => RoomLogic.Inst.RequestRoomMicManage(1, isOn ? 1 : 0, reply => UIHelper.Toast(reply.MicManage == 1 ? "cr_allow_admin_mic_manage_on" : "cr_allow_admin_mic_manage_off")));
        m_adminBlacklist.onChanged.Add(isOn => RoomLogic.Inst.RequestBlacklistManage(1, isOn ? 1 : 0, reply => UIHelper.Toast(reply.BlacklistManage == 1 ? "blacklist_on" : "blacklist_off")));
        m_adminRoomMode.onChanged.Add(isOn => RoomLogic.Inst.RequestRoomModeManage(1, isOn ? 1 : 0, reply => UIHelper.Toast(reply.RoomModeManage == 1 ? "room_mode_on" : "room_mode_off")));
        m_allowPinterestPreview.onChanged.Add(SwitchPreview);
    }

    protected override void RegisterEvents()
    {
        Hear(Room.webRoomInfo, Show);
        Hear(Room.roomModel, ShowView);
        Hear(Room.adminMicManage, m_adminMicToggle.SetWithoutEvent);
        Hear(Room.blacklistManage, m_adminBlacklist.SetWithoutEvent);
        Hear(Room.adminRoomModeManage, m_adminRoomMode.SetWithoutEvent);
    }

    protected override void Ask()
    {
        RoomLogic.Inst.RequestRoomInfo(Room.roomId);
        RoomLogic.Inst.RequestRoomMicManage(0, 0);
    }

    protected override void UpdateInfo()
    {
        Show(Room.webRoomInfo.Value);
        ShowView(Room.roomModel.Value);
        m_adminMicToggle.SetWithoutEvent(Room.adminMicManage.Value);
        m_adminBlacklist.SetWithoutEvent(Room.blacklistManage.Value);
        m_adminRoomMode.SetWithoutEvent(Room.adminRoomModeManage.Value);
        if (CRPlazaLogic.Inst.LogicData.Labels == null)
            CRPlazaLogic.Inst.RequestLabel();
    }

    void Show(ClientWebRoomInfo? room)
    {
        if (room == null)
            return;
        title.OptimizeName(room.GetName(), LongestName);
        m_name.OptimizeName(room.GetName(), LongestName, maxWidth: WidestText);
        m_notice.OptimizeName(room.GetNotice().Length > 0 ? room.GetNotice().ReplaceLineEndings(" ") : Say("cr_accouncementempty"), LongestName, maxWidth: WidestText);
        m_club.OptimizeName(room.ClubName.Length > 0 ? room.ClubName : Say("club_default_name"), LongestName, maxWidth: WidestText);
        m_tag.SetLabel(room.GetRoomTag());
        m_roomFeeText.Content = $"{room.GetDues():N0}";
        m_allowPinterestPreview.SetWithoutEvent(room.WaterfallOn);
    }

    void ShowView(ClientRoomView? room)
    {
        if (room == null)
            return;
        image.Show(room.GetRoomImage());
        m_serveText.Content = Say(room.GetAllowAllLive() ? "cr_everyone" : "cr_memberonly");
    }

    static void ChooseSpeakers()
    {
        if (Room.webRoomInfo.Value?.GetLevel() < LevelForSpeakers)
            UIHelper.Toast("cr_miclevel4");
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.WhoSpeak);
    }

    /// <summary>It can be seen by fewer people without the feed, so that he is asked first.</summary>
    void SwitchPreview(bool isOn)
    {
        m_allowPinterestPreview.SetWithoutEvent(Room.webRoomInfo.Value?.WaterfallOn == true);
        if (isOn)
            Send();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                title = Say("note"),
                content = $"{Say("room_preview_tips")}\n{Say("room_preview_tips2")}",
                yes = Say("confirm"),
                no = Say("cancel"),
                OnYes = () =>
                {
                    Send();
                    return true;
                },
            });

        void Send() => RoomLogic.Inst.PintrestPreview(isOn, isShown => m_allowPinterestPreview.SetWithoutEvent(isShown));
    }

    // The club of the members

    void NameClub()
    {
        if (Room.webRoomInfo.Value?.ClubEdit != true)
        {
            UIHelper.Toast("club_error3");
            return;
        }
        EmojiText.EM_EmojiInputFiled? field = null;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
        {
            title = Say("club_rename"),
            content = Say("club_tips"),
            yes = Say("club_save"),
            setActiveName = "ClubName_InputField",
            OnActiveObject = part => field = WatchName(part),
            OnYes = () =>
            {
                RoomLogic.UpdateClubName(field?.InputFieldText.Trim() ?? "", TakeClubName);
                return false;
            },
        });
    }

    /// <summary>It has no blanks, and can be saved from two signs on.</summary>
    static EmojiText.EM_EmojiInputFiled WatchName(Node part)
    {
        const int shortest = 2;
        var field = part.GetComponent<EmojiText.EM_EmojiInputFiled>()!;
        var yes = ((UIYesAndNoTips)UIManager.Inst.GetUI(UIDataMgr.UIYesAndNoTips1)!).yesButton;
        yes.Interactable = false;
        field.ClearText();
        field.RegisterChangeAction(text =>
        {
            if (text.Contains(' '))
                field.SetInputText(text.Replace(" ", ""));
            else
                yes.Interactable = KestroHelper.GetEmojiTextLength(text) >= shortest;
        });
        field.GetComponent<InputField>()!.Focus();
        return field;
    }

    void TakeClubName(Web.RespMgNameUpdate? reply)
    {
        if (reply?.Succ != true || Room.webRoomInfo.Value is not { } room)
            return;
        room.SetClubName(reply.Name);
        room.SetClubEdit(false);
        Room.webRoomInfo.ForceUpdate();
        UIHelper.Toast("club_modified_successfully");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIYesAndNoTips1);
    }
}
