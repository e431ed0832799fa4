using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Picture, name and level of the room. Whoever is new here can follow it, who follows it can become a member, and members see where their club stands.</summary>
public sealed class RoomInfoGroup : BaseBehaviour
{
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly Node mute = null!;
    [Bind] readonly ScrollName roomName = null!;
    [Bind] readonly Node level = null!;
    [Bind] readonly Text roomLevel = null!;
    [Bind] readonly Text roomId = null!;
    [Bind] readonly Button roomWatchBtn = null!;
    [Bind] readonly Button roomJoinBtn = null!;
    [Bind] readonly Button roomMemberTeam = null!;
    [Bind] readonly Node memberClubRedPot = null!;
    [Bind] readonly Button btn_top3 = null!;
    [Bind] readonly Image m_roomRankTop3 = null!;
    [Bind] readonly Node contribution = null!;
    [Bind("contribution/earned")] readonly Text earnedText = null!;
    [Bind] readonly RoomRankGroup news = null!;

    const float RiseTime = 1.6f, Rise = 36, PointsFade = 0.2f;

    /// <summary>How often it is looked whether the news are over that run in the same row.</summary>
    const float Beat = 0.05f;

    readonly Queue<int> earned = [];

    /// <summary>The room that stands here.</summary>
    long shown;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static MemberTeamData Club => MemberTeamLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo));
        roomWatchBtn.onClick.Add(static () =>
        {
            RoomLogic.Inst.RequestFollow(true);
            Tell("room_follow1_click", "100039");
        });
        roomJoinBtn.onClick.Add(static () =>
        {
            MicOperateHelper.Join();
            Tell("room_join1_click", "100040");
        });
        // The mark says that a great gift was given.
        roomMemberTeam.onClick.Add(() =>
        {
            if (Club.hasNewGift.Value)
                ShowMoments();
            else
                UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        });
        btn_top3.onClick.Add(ShowMoments);
    }

    static void ShowMoments()
    {
        var isNew = Club.hasNewGift.Value;
        Club.hasNewGift.Value = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamImportantEvents, isNew ? 1 : 0);
    }

    static void Tell(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom");

    protected override void OnEnabled()
    {
        Hear(Room.roomModel, ShowRoom);
        Hear(Room.webRoomInfo, ShowRoomInfo);
        Hear(Voice.muteAll, mute.SetActive);
        Hear(Club.contribAdd, OnContribAdd);
        Hear(Club.hasNewGift, memberClubRedPot.SetActive);
        ShowRoom(Room.roomModel.Value);
        ShowRoomInfo(Room.webRoomInfo.Value);
        mute.SetActive(Voice.muteAll.Value);
        memberClubRedPot.SetActive(Club.hasNewGift.Value);
    }

    protected override void OnDisabled()
    {
        earned.Clear();
        contribution.KillTweens(complete: true);
    }

    void ShowRoom(ClientRoomView? room)
    {
        // The next room's picture takes a while, and he may have come there while this one was small.
        var id = room?.GetRoomId() ?? 0;
        if (id != shown)
            (shown, cover.Texture) = (id, null);
        if (room == null)
            return;
        roomName.Name = room.GetName();
        roomId.Content = $"ID {room.GetRoomIdx()}";
        // Its page knows what the room has risen to since he came.
        ShowLevel(Room.webRoomInfo.Value?.GetLevel() ?? room.GetRoomLevel());
        m_roomRankTop3.Node.SetActive(room.roomRank is >= 1 and <= 3);
        if (m_roomRankTop3.Node.ActiveSelf)
            m_roomRankTop3.Sprite = Pictures.Load($"Textures/Emoji/medal{room.roomRank}");
        cover.LoadInPlace(room.GetRoomImage(), ResEnum.RoomPic);
    }

    void ShowRoomInfo(ClientWebRoomInfo? room)
    {
        var isHost = room?.GetIsHost() == true;
        roomWatchBtn.Node.SetActive(!isHost && room?.IsUnFollow() == true);
        roomJoinBtn.Node.SetActive(!isHost && room?.IsFollowed() == true);
        roomMemberTeam.Node.SetActive(isHost || room?.IsJoined() == true);
        if (room != null)
            ShowLevel(room.GetLevel());
    }

    /// <summary>What the player has just earned for the club, one after the other.</summary>
    void OnContribAdd(int points)
    {
        earned.Enqueue(points);
        if (!contribution.ActiveSelf && !IsScheduled(nameof(ShowNextPoints)))
            ShowNextPoints();
    }

    void ShowNextPoints()
    {
        if (news.IsRunning)
        {
            AfterIfSeen(Beat, ShowNextPoints);
            return;
        }
        if (!earned.TryDequeue(out var points))
            return;
        contribution.SetActive(true);
        earnedText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("add_contribution_points"), points);
        var place = contribution.AnchoredPosition;
        news.HideHeads();
        var plate = contribution.GetOrAddComponent<AlphaGroup>();
        WindowMotion.Fade(plate, 0, 1, PointsFade);
        Tweens.Value(1, 0, PointsFade, alpha => plate.Alpha = alpha).After(RiseTime - PointsFade).On(contribution);
        contribution.MoveTo(place with { Y = place.Y + Rise }, RiseTime).With(Eases.OutCubic).Then(() =>
        {
            contribution.SetActive(false);
            contribution.AnchoredPosition = place;
            news.ShowHeads();
            ShowNextPoints();
        });
    }

    void ShowLevel(int level)
    {
        this.level.SetActive(true);
        roomLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), level);
    }
}
