using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat at a hosted table, in the list and at the own one: a player, or room for one more.</summary>
public abstract class HostedSeat : Component
{
    /// <summary>An invitation has just been accepted, and its table comes first.</summary>
    const float AfterInvitation = 5;

    const float SaidTime = 2;

    [Bind] readonly Button add = null!;
    [Bind("add/plus")] readonly Node plus = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Node captain = null!;
    [Bind] readonly Node away = null!;
    [Bind("away/why")] readonly Text why = null!;
    [Bind] readonly Text who = null!;
    [Bind("who")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly Button kitout = null!;
    [Bind("set")] readonly Button change = null!;
    [Bind("Msg")] readonly Node m_msgObj = null!;
    [Bind("Msg/ProText")] readonly Text said = null!;

    VipRoomPlayerData? player;
    bool m_isMyRoom, canAdd = true;

    protected VipRoomData room { get; private set; } = new();

    protected int m_seatIndex { get; private set; }

    static int Me => PlayerData.Inst.id;

    bool IsHost => room.createIdx == Me;

    public int PlayerId => player?.Player?.playerShowInfo?.Idx ?? 0;

    protected abstract bool IsBingo { get; }

    /// <summary>Whether those who sit here choose their seats.</summary>
    protected virtual bool CanChange => false;

    protected override void OnCreated()
    {
        add.onClick.Add(OnAddDown);
        kitout.onClick.Add(OnKitoutDown);
        change.onClick.Add(ChangeSeat);
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnHasInviteCanNotClick, () =>
    {
        canAdd = false;
        AfterIfSeen(AfterInvitation, Allow);
    });

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Allow();
        HideChat();
    }

    void Allow() => canAdd = true;

    /// <param name="seated">Null when the seat is free.</param>
    public virtual void SetInfo(VipRoomData table, VipRoomPlayerData? seated, int seat, bool isOwn)
    {
        var (before, isSameTable) = (PlayerId, room.Roomid == table.Roomid);
        (room, player, m_seatIndex, m_isMyRoom) = (table, seated, seat, isOwn);
        var shown = seated?.Player?.playerShowInfo;
        Put(head.Node, shown != null, head.Node);
        if (shown != null)
            head.Show(shown);
        Put(captain, shown != null && PlayerId == table.createIdx);
        add.About = (table.Roomid, table.gamePay);
        add.Node.SetActive(shown == null);
        add.Interactable = shown == null && (!isOwn || IsHost || CanChange) && table.roomStatus != RoomStatus.Running;
        change.Node.SetActive(isOwn && shown == null && CanChange);
        plus.SetActive(add.Interactable && (!isOwn || IsHost));
        Put(kitout.Node, isOwn && IsHost && shown != null && PlayerId != Me);
        Put(away, isOwn && seated is { isLeft: > 0 });
        if (seated is { isLeft: > 0 })
            why.Key = seated.isLeft == 1 ? "hosted_line_lost" : "hosted_not_ready";
        who.Node.SetActive(isOwn);
        who.Content = shown?.nikeName ?? LocalizationManager.GetLocalizationData("hosted_free");
        nameEffect.ShowEffect(shown?.useSkinProto?.colorfulNickname);
        if (before != PlayerId)
        {
            HideChat();
            if (isSameTable)
                Surprise.Note(Node);
        }

        void Put(Node part, bool isThere, Node? grows = null)
        {
            if (isOwn && isSameTable)
                WindowMotion.Show(part, isThere, grows);
            else
                part.SetActive(isThere);
        }
    }

    public void ShowChatMsg(string text)
    {
        said.Content = text;
        WindowMotion.ShowFor(SaidTime, m_msgObj, m_msgObj);
    }

    void HideChat() => m_msgObj.SetActive(false);

    void OnAddDown()
    {
        if (!canAdd)
            return;
        if (m_isMyRoom && IsHost)
            InviteFriends();
        else if (m_isMyRoom)
            ChangeSeat();
        else if (HostedTable.OwnOf(IsBingo) != null)
            UIManager.Inst.ToastByID("ids_toast_viproom4");
        else
            SitDown();
    }

    void ChangeSeat() => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.ChangeSeat, new VipRoomRequestData { stool = m_seatIndex }, IsBingo);

    protected abstract void SitDown();

    protected abstract string Rules { get; }

    void InviteFriends()
    {
        HallNet.Inst.SendFriendList(false);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendList, new FriendListData(
            room.Roomid, IsBingo ? GameID.BINGO : GameID.LUDO, room.gameType, GameGroup.SportsMode, InviteType.VIP, room.gamePay, room.Degree, Rules, 0));
    }

    void OnKitoutDown() =>
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.RemovePlayer, new VipRoomRequestData { roomid = room.Roomid, idx2 = PlayerId }, IsBingo);
}
