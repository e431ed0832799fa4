using System.Globalization;
using ChatRoom;
using Vorna;
using Vorna.Engine;
using Web;

namespace Game.Hall.PlayerInfo;

/// <summary>The player's own chat room, and the gifts that he was given.</summary>
public sealed class PlayerRoomInfoModule : BaseBehaviour
{
    const int InShort = 6;

    [Bind] readonly Node roomInfoNode = null!;
    [Bind] readonly Node roomRow = null!;
    [Bind] readonly Button btnCreateRoom = null!;
    [Bind] readonly RoomPicture roomPicture = null!;
    [Bind] readonly EmojiText.EmojiText txtRoomName = null!;
    [Bind] readonly Text txtRoomLv = null!;
    [Bind] readonly Text txtRoomMemberNum = null!;
    [Bind] readonly Button btnEnterRoom = null!;
    [Bind] readonly Button btnShowMore = null!;
    [Bind] readonly Text kinds = null!;
    [Bind] readonly Node caret = null!;
    [Bind] readonly Node goGiftEmpty = null!;
    [Bind] readonly Node rtGifts = null!;

    int _playerId;
    RespRoomBrief? _roomBrief;
    IReadOnlyList<GiftExhibitionSnap> _cachedGifts = [];
    bool _isShowWholeGifts, isRoomKnown, areGiftsKnown;

    AlphaGroup Group => field ??= Node.GetOrAddComponent<AlphaGroup>();

    bool IsMe => _playerId == PlayerData.Inst.id;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.UpdateMyRoom, _ => AskOfMine());
        Hear(EventManager.Inst.selfGiftExhibitionSnapChanged, OnMyGifts);
        // A friend who gives him something writes to him of it.
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, AskOfMine);
    }

    void OnMyGifts(List<GiftExhibitionSnap> gifts)
    {
        if (IsMe)
            SetGifts(gifts);
    }

    void AskOfMine()
    {
        if (IsMe)
            AskAgain();
    }

    protected override void OnCreated()
    {
        btnCreateRoom.onClick.Add(static () =>
        {
            if (UIManager.Inst.StaysAtTable() || UIManager.Inst.StaysWithFriends())
                return;
            UIHelper.CloseWays();
            UIHelper.CloseWindowsOfRoom();
            JumpTool.JumpToOwnRoom();
        });
        btnEnterRoom.onClick.Add(() =>
        {
            if (_roomBrief is { } room)
                Enter(room.RoomId);
        });
        btnShowMore.onClick.Add(() =>
        {
            _isShowWholeGifts = !_isShowWholeGifts;
            ShowGifts();
        });
    }

    /// <summary>From a friend's room he comes back to the table at which his friends wait.</summary>
    public static void Enter(long roomId)
    {
        if (UIManager.Inst.StaysAtTable())
            return;
        UIHelper.EnterChatRoom(roomId, "personalcurrent");
    }

    public void Load(int playerId)
    {
        (_playerId, _cachedGifts, _isShowWholeGifts, isRoomKnown, areGiftsKnown) = (playerId, [], false, false, false);
        // Until it is known, there is as much room as for somebody who has nothing.
        ShowRoom(null);
        ShowGifts();
        (Group.Alpha, Group.Interactable) = (0, false);
        AskAgain();
    }

    void Appear()
    {
        if (!isRoomKnown || !areGiftsKnown || Group.Interactable)
            return;
        Group.Interactable = true;
        WindowMotion.Fade(Group, 0, 1, WindowMotion.DimTime);
    }

    /// <summary>A room is known by its owner.</summary>
    protected override void Ask()
    {
        RoomApi.RoomBrief(new ReqRoomBrief { RoomId = _playerId }).For(this).Then(room =>
        {
            ShowRoom(room.PrettyId != 0 ? room : null);
            isRoomKnown = true;
            Appear();
        }).Catch(_ =>
        {
            if (!isRoomKnown)
                roomInfoNode.SetActive(false);
            isRoomKnown = true;
            Appear();
        });
        RoomApi.RoomGiftExhibition(new ReqGiftExhibition { UserId = _playerId }).For(this).Then(wall =>
        {
            if (IsMe)
                PlayerData.Inst.SetGiftExhibitionSnaps(wall.GiftExhibitions);
            // Behind another page nothing is heard of one's own.
            SetGifts(wall.GiftExhibitions);
            areGiftsKnown = true;
            Appear();
        }).Catch(_ =>
        {
            if (!areGiftsKnown)
                goGiftEmpty.SetActive(false);
            areGiftsKnown = true;
            Appear();
        });
    }

    void SetGifts(List<GiftExhibitionSnap> gifts)
    {
        _cachedGifts = gifts.FindAll(static gift => !gift.Miss);
        ShowGifts();
    }

    public void OnShowMoreGift()
    {
        if (_isShowWholeGifts || _cachedGifts.Count <= InShort)
            return;
        _isShowWholeGifts = true;
        ShowGifts();
    }

    /// <param name="room">Null for somebody who has none; he himself is led to one.</param>
    void ShowRoom(RespRoomBrief? room)
    {
        _roomBrief = room;
        roomInfoNode.SetActive(room != null || IsMe);
        roomRow.SetActive(room != null);
        btnCreateRoom.Node.SetActive(room == null);
        if (room == null)
            return;
        roomPicture.Show(room.Image);
        txtRoomName.Content = room.Name;
        txtRoomLv.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_level"), room.Level);
        txtRoomMemberNum.Content = room.MemberCnt.ToString("N0", CultureInfo.InvariantCulture);
    }

    void ShowGifts()
    {
        var count = _cachedGifts.Count;
        goGiftEmpty.SetActive(count == 0);
        rtGifts.SetActive(count > 0);
        btnShowMore.Node.SetActive(count > 0);
        btnShowMore.Interactable = count > InShort;
        caret.SetActive(count > InShort);
        caret.Angle = _isShowWholeGifts ? 180 : 0;
        kinds.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_gift_kinds"), count);
        foreach (var cell in rtGifts.Children.ToArray())
            cell.DestroyNow();
        foreach (var gift in _isShowWholeGifts ? _cachedGifts : _cachedGifts.Take(InShort))
            ShowGift(Templates.Create("Blueprints/UI/Plaza/PlayerInfo/Gift", rtGifts)!, gift);
    }

    void ShowGift(Node cell, GiftExhibitionSnap gift)
    {
        cell.GetComponent<Button>()!.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftTitleSponsorship, new CRGiftTitleSponsorshipTransData(gift.PropId, _playerId, GetComponentInParent<StyleGroup>()?.ThemeId ?? 0)));
        cell.Find("picture")!.GetComponent<Image>()!.LoadGift(gift.PropId);
        cell.Find("count")!.GetComponent<Text>()!.Content = $"×{gift.Num.ToString("N0", CultureInfo.InvariantCulture)}";
    }
}
