using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat of a room in which friends gather: a player, whom the host can send away, or room for one more.</summary>
public sealed class PrivateRoomHead : Component
{
    const string HostSeat = "0";

    [Bind("player")] readonly HeadInfo player = null!;
    [Bind("free")] readonly Button free = null!;
    [Bind("who")] readonly Node who = null!;
    [Bind("who/flag")] readonly Image flag = null!;
    [Bind("proName")] readonly PlayerName name = null!;
    [Bind("invite")] readonly Text m_txtInvite = null!;
    [Bind("kickout")] readonly Button m_kickout = null!;
    [Bind("btnInvite")] readonly Button m_btnInvite = null!;
    [Bind("Add")] readonly Node add = null!;
    [Bind("noman")] readonly Node m_noman = null!;
    [Bind("Host")] readonly Node host = null!;
    [Bind("Ready")] readonly Node m_ready = null!;
    [Bind("Tip")] readonly Node m_tip = null!;

    FriendListData room;
    int m_myID;
    bool isTeam;

    protected override void OnCreated()
    {
        m_kickout.onClick.Add(OnkickOutDown);
        m_btnInvite.onClick.Add(OnInivtaDown);
        free.onClick.Add(OnInivtaDown);
    }

    protected override void OnEnabled() => m_kickout.Interactable = true;

    /// <summary>A seat of a private room.</summary>
    public void SetPrivateHeadInfo(PlayerShowInfo? info, int isready, int gamepay)
    {
        isTeam = false;
        var own = LDGameManager.Inst.PrivateRoomInfo;
        room = new FriendListData(own.roomid, (GameID)own.gameId, own.gameType, own.gameGroup, InviteType.NORMAL, gamepay, 0, "", 0);
        var (isHost, isHostSeat) = (PlayerData.Inst.m_prettyID == own.roomid, Node.Name == HostSeat);
        if (info == null)
        {
            ShowFree(isHost && !isHostSeat);
            return;
        }
        ShowPlayer(info, info.Idx, isHost && !isHostSeat);
        host.SetActive(isHostSeat);
        m_ready.SetActive(!isHostSeat && isready == 1);
        m_tip.SetActive(!isHostSeat && isready != 1);
        ShowCountry(info.Country);
    }

    void ShowCountry(int id)
    {
        var country = PlayerData.Inst.GetCountryData(id, id);
        flag.Node.SetActive(country != null);
        AssetLoader.GetCountryPic(country?.flagUrl, flag);
    }

    /// <summary>The seat of a team's leader.</summary>
    public void SetHeadInfo(TeamPlayerShowInfo member, int id, string name, int gamepay)
    {
        room = room with { roomID = id, gamePay = gamepay };
        ShowPlayer(member, id, false);
        ShowCountry(member.Country);
        host.SetActive(true);
    }

    /// <summary>The seat of his partner; without a name it is free.</summary>
    public void SetOtherInfo(TeamPlayerShowInfo? member, string nickName, bool canShow, int idx, FriendListData team, int isready)
    {
        room = team;
        if (member == null || nickName.Length == 0)
        {
            ShowFree(true);
            return;
        }
        ShowPlayer(member, idx, canShow && idx != 0);
        ShowCountry(member.Country);
        m_ready.SetActive(isready == 1);
        m_tip.SetActive(false);
    }

    /// <summary>Whether the buttons speak for a team or for a private room.</summary>
    public void SetTeamMode(bool team) => isTeam = team;

    void ShowPlayer(IPlayerInfo shown, int id, bool canKick)
    {
        m_myID = id;
        Show(true);
        player.Show(shown);
        name.Show(shown);
        m_kickout.Node.SetActive(canKick);
        m_kickout.Interactable = true;
    }

    void ShowFree(bool canInvite)
    {
        Show(false);
        foreach (var mark in (Node[])[host, m_ready, m_tip, m_kickout.Node])
            mark.SetActive(false);
        m_btnInvite.Node.SetActive(canInvite);
        free.Interactable = canInvite;
        add.SetActive(canInvite);
        m_noman.SetActive(!canInvite);
        m_txtInvite.Content = canInvite ? "" : "–";
    }

    void Show(bool isTaken)
    {
        WindowMotion.Show(player.Node, isTaken, player.Node);
        who.SetActive(isTaken);
        free.Node.SetActive(!isTaken);
        m_txtInvite.Node.SetActive(!isTaken);
        if (isTaken)
            m_btnInvite.Node.SetActive(false);
    }

    void OnkickOutDown()
    {
        if (isTeam)
        {
            MatchLogic.Inst.KickOutTeam(PlayerData.Inst.id, m_myID, GameData.Inst.m_teamCode, room.gameType);
            return;
        }
        MatchLogic.Inst.OnPrivateGameOutPlayerRequest(m_myID);
        m_kickout.Interactable = false;
    }

    void OnInivtaDown()
    {
        HallNet.Inst.SendFriendList(false);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendList, room with { inviteType = isTeam ? InviteType.TEAM : InviteType.NORMAL });
    }
}
