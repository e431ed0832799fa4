using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat at a hosted table, in the list and at the own one: a player, or room for one more.</summary>
public sealed class UIVipRoomPlayerItem : Component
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
    [Bind] readonly Button kitout = null!;
    [Bind("Msg")] readonly Node m_msgObj = null!;
    [Bind("Msg/ProText")] readonly Text said = null!;

    VipRoomData room = new();
    VipRoomPlayerData? player;
    int m_seatIndex;
    bool m_isMyRoom, canAdd = true;

    static int Me => PlayerData.Inst.id;

    bool IsHost => room.createIdx == Me;

    bool IsForTeams => room.isPrivate == (int)VIPRoomGameType.vipteamup;

    public int PlayerId => player?.Player?.playerShowInfo?.Idx ?? 0;

    protected override void OnCreated()
    {
        add.onClick.Add(OnAddDown);
        kitout.onClick.Add(OnKitoutDown);
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnHasInviteCanNotClick, () =>
    {
        canAdd = false;
        After(AfterInvitation, Allow);
    });

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CancelScheduled();
        Allow();
        HideChat();
    }

    void Allow() => canAdd = true;

    /// <param name="seated">Null when the seat is free.</param>
    public void SetInfo(VipRoomData table, VipRoomPlayerData? seated, int seat, bool isOwn)
    {
        var before = PlayerId;
        (room, player, m_seatIndex, m_isMyRoom) = (table, seated, seat, isOwn);
        var shown = seated?.Player?.playerShowInfo;
        head.Node.SetActive(shown != null);
        if (shown != null)
            head.Show(shown);
        captain.SetActive(shown != null && PlayerId == table.createIdx);
        add.Node.SetActive(shown == null);
        add.Interactable = shown == null && (!isOwn || IsHost || IsForTeams) && table.roomStatus != RoomStatus.Running;
        plus.SetActive(add.Interactable && (!isOwn || IsHost));
        kitout.Node.SetActive(isOwn && IsHost && shown != null && PlayerId != Me);
        away.SetActive(isOwn && seated is { isLeft: > 0 });
        why.Key = seated?.isLeft == 1 ? "hosted_line_lost" : "hosted_not_ready";
        who.Node.SetActive(isOwn);
        who.Content = shown?.nikeName ?? LocalizationManager.GetLocalizationData("hosted_free");
        if (before != PlayerId)
            HideChat();
    }

    public void ShowChatMsg(string text)
    {
        said.Content = text;
        m_msgObj.SetActive(true);
        CancelScheduled(nameof(HideChat));
        After(SaidTime, HideChat, nameof(HideChat));
    }

    void HideChat() => m_msgObj.SetActive(false);

    void OnAddDown()
    {
        if (!canAdd)
            return;
        if (!m_isMyRoom)
            SitDown();
        else if (IsHost)
            InviteFriends();
        else
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.ChangeSeat, new VipRoomRequestData { stool = m_seatIndex }, false);
    }

    void SitDown()
    {
        if (HallData.Inst.myVipRoomInfo != null)
        {
            UIManager.Inst.ToastByID("ids_toast_viproom4");
            return;
        }
        if (!PlayerData.Inst.CostMoney(MoneyType.GOLD, room.gamePay))
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join,
            new VipRoomRequestData { roomid = room.createIdx, gamepay = room.gamePay, stool = IsForTeams ? m_seatIndex : -1 }, false);
    }

    void InviteFriends()
    {
        HallNet.Inst.SendFriendList(false);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendList,
            new FriendListData(room.Roomid, GameID.LUDO, room.gameType, GameGroup.SportsMode, InviteType.VIP, room.gamePay, 0, VipMyRoom.RulesOf(room), 0));
    }

    void OnKitoutDown() =>
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.RemovePlayer, new VipRoomRequestData { roomid = room.Roomid, idx2 = PlayerId }, false);
}
