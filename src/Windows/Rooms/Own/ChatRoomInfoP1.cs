using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>What the room is like. Guests follow it, join it or report it from here; its owner comes to the settings.</summary>
public sealed class ChatRoomInfoP1 : Component
{
    const int LongestName = 24, Languages = 4;
    const float NoticeHeight = 140;

    [Bind] readonly RoomPicture image = null!;
    [Bind] readonly Image scene = null!;
    [Bind] readonly Button picture = null!;
    [Bind] readonly Node official = null!;
    [Bind] readonly EmojiText.EmojiText Name = null!;
    [Bind] readonly Text ID = null!;
    [Bind] readonly Button Copy = null!;
    [Bind] readonly CRLabelWidget Tag = null!;
    [Bind("Level/level")] readonly Text level = null!;
    [Bind("Level/Prog/bar")] readonly Image experience = null!;
    [Bind("Level/Prog/text")] readonly Text experienceText = null!;
    [Bind("Level/Question")] readonly Button Question = null!;
    [Bind("Member/value")] readonly Text members = null!;
    [Bind("Lang/value")] readonly Text language = null!;
    [Bind("Country/value")] readonly Text country = null!;
    [Bind("Country/place/flag")] readonly Image flag = null!;
    [Bind] readonly EmojiText.EmojiText Notice = null!;
    [Bind] readonly Button Setting = null!;
    [Bind] readonly Button Report = null!;
    [Bind] readonly Button Join = null!;
    [Bind] readonly Button Joined = null!;
    [Bind] readonly Button Follow = null!;
    [Bind("Follow/Icon")] readonly Node followed = null!;
    [Bind("Follow/Text")] readonly Text followText = null!;

    ClientWebRoomInfo? m_roomInfo;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        Setting.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfoSet));
        Question.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRLevel));
        Join.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoinRoom));
        Joined.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.Join));
        Report.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIReportRoom, Room.roomModel.Value?.GetRoomId()));
        Follow.onClick.Add(FollowOrNot);
        picture.onClick.Add(Zoom);
        Copy.onClick.Add(() =>
        {
            Clipboard.Text = $"{m_roomInfo?.GetRoomPrettyId()}";
            UIManager.Inst.ToastByID("id_copy_success");
        });
    }

    protected override void OnEnabled() => Hear(Room.webRoomInfo, SetAsMaster);

    protected override void OnDisabled() => Watch(null);

    void Watch(ClientWebRoomInfo? room)
    {
        StopHearing(m_roomInfo?.followStatus, ShowFollowStatus);
        m_roomInfo = room;
        Hear(m_roomInfo?.followStatus, ShowFollowStatus);
    }

    public void SetAsMaster(ClientWebRoomInfo? room)
    {
        if (room == null || IsDestroyed)
            return;
        Watch(room);
        Name.OptimizeName(room.GetName(), LongestName);
        ID.Content = $"ID {room.GetRoomPrettyId()}";
        Tag.SetLabel(room.GetRoomTag());
        official.SetActive(room.IsOfficial());
        image.Show(room.GetRoomImage(), scene);
        level.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level_now"), room.GetLevel());
        experience.FillAmount = room.GetMaxExp() > 0 ? (float)room.GetExp() / room.GetMaxExp() : 0;
        experienceText.Content = $"{room.GetExp():N0} / {room.GetMaxExp():N0}";
        members.Content = $"{room.GetMemberCnt():N0}";
        language.Content = LocalizationManager.GetLocalizationData($"{(GameLanguageId)(room.GetRegion() is >= 1 and <= Languages and var region ? region : 1)}");
        country.Content = room.m_country?.LocalizeName ?? "";
        AssetLoader.GetCountryPic(room.m_country?.flagUrl, flag);
        Notice.Content = room.GetNotice() is { Length: > 0 } notice ? notice : LocalizationManager.GetLocalizationData("cr_notice_empty");
        Notice.Node.Size = Notice.Node.Size with { Y = Math.Max(NoticeHeight, Notice.PreferredHeight) };
        Setting.Node.SetActive(room.GetIsHost());
        Report.Node.SetActive(!room.GetIsHost());
        ShowFollowStatus(room.GetFollowed());
    }

    void ShowFollowStatus(FollowStatus status)
    {
        var isGuest = m_roomInfo?.GetIsHost() == false;
        Joined.Node.SetActive(isGuest && status == FollowStatus.Joined);
        Join.Node.SetActive(isGuest && status != FollowStatus.Joined);
        Follow.Node.SetActive(isGuest && status != FollowStatus.Joined);
        followed.SetActive(status == FollowStatus.Followed);
        followText.Content = LocalizationManager.GetLocalizationData(status == FollowStatus.Followed ? "tab_following" : "cr_follow");
    }

    void FollowOrNot()
    {
        if (m_roomInfo?.IsFollowed() == true)
            UIHelper.ShowUINormalSelect("cr_unfollowtip", () => RoomLogic.Inst.RequestFollow(false), null, MsgValueFrom.Toast);
        else
            RoomLogic.Inst.RequestFollow(true);
    }

    /// <summary>Whoever takes a picture of it shows from which room it is.</summary>
    void Zoom()
    {
        var zoom = GetComponentInParent<UIChatRoomInfo>()!.Node.Find("zoom")!;
        zoom.FindBelow("large")!.GetComponent<RoomPicture>()!.Show(m_roomInfo?.GetRoomImage());
        zoom.FindBelow("marks")!.ShowRows(Enumerable.Repeat($"@{m_roomInfo?.GetRoomPrettyId()}", 12).ToList(), (row, text) => row.GetComponent<Text>()!.Content = text);
        WindowMotion.Show(zoom, true);
        var button = zoom.GetComponent<Button>()!;
        button.onClick.Clear();
        button.onClick.Add(() => WindowMotion.Show(zoom, false));
        GuideManager.Inst.NextGuide(GuideType.ROOM_TEXTURE_GUIDE);
    }
}
