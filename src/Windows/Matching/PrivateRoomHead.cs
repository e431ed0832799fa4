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

    /// <summary>Who comes or goes then does so softly; else the last room's guests would still be seen going in the next one.</summary>
    bool isSeen;

    protected override void OnCreated()
    {
        m_kickout.onClick.Add(OnkickOutDown);
        m_btnInvite.onClick.Add(OnInivtaDown);
        free.onClick.Add(OnInivtaDown);
    }

    protected override void OnEnabled()
    {
        m_kickout.Interactable = true;
        After(0, () => isSeen = true);
    }

    protected override void OnDisabled() => isSeen = false;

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
        Put(host, isHostSeat);
        Put(m_ready, !isHostSeat && isready == 1);
        Put(m_tip, !isHostSeat && isready != 1);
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
        Put(host, true);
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
        Put(m_ready, isready == 1);
        Put(m_tip, false);
    }

    /// <summary>Whether the buttons speak for a team or for a private room.</summary>
    public void SetTeamMode(bool team) => isTeam = team;

    void Put(Node part, bool isThere, Node? grows = null)
    {
        if (isSeen)
            WindowMotion.Show(part, isThere, grows);
        else
            part.SetActive(isThere);
    }

    void ShowPlayer(IPlayerInfo shown, int id, bool canKick)
    {
        m_kickout.About = m_myID = id;
        Show(true);
        player.Show(shown);
        name.Show(shown);
        Put(m_kickout.Node, canKick);
        m_kickout.Interactable = true;
    }

    void ShowFree(bool canInvite)
    {
        Show(false);
        foreach (var mark in (Node[])[host, m_ready, m_tip, m_kickout.Node])
            Put(mark, false);
        Put(m_btnInvite.Node, canInvite);
        free.Interactable = canInvite;
        add.SetActive(canInvite);
        m_noman.SetActive(!canInvite);
        m_txtInvite.Content = canInvite ? "" : "–";
    }

    void Show(bool isTaken)
    {
        Put(player.Node, isTaken, player.Node);
        Put(who, isTaken);
        free.Node.SetActive(!isTaken);
        m_txtInvite.Node.SetActive(!isTaken);
        if (isTaken)
            Put(m_btnInvite.Node, false);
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
