using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A private table before its game: its number to share, the seats, and the host's start button.</summary>
public sealed class UIPrivateMatching : FixedUIBase, IOpensWith<MatchGameInfoResponse?>
{
    const int NumberLength = 19, Seats = 4;

    [Bind("Start")] readonly Button m_start = null!;
    [Bind("Start/count")] readonly Text count = null!;
    [Bind("wait")] readonly Node wait = null!;
    [Bind("Info/Image")] readonly Button m_roomIDCopy = null!;
    [Bind("Info/RoomID")] readonly Text m_roomID = null!;
    [Bind] readonly PrivateRoomHead[] roomhead = null!;

    bool hasGuests, isLost;

    static PrivateRoomInfo Room => LDGameManager.Inst.PrivateRoomInfo;

    protected override void InitComponent()
    {
        HallManager.Inst.IsAuto = true;
        Bind(m_start, OnStartDown);
        Bind(m_roomIDCopy, OnClickIDCopy);
    }

    protected override void RegisterEvents()
    {
        Hear<MatchGameInfoResponse>(Command.MatchGameInfo, SetRoomInfo);
        Hear<MatchGameCancelResponse>(Command.MatchCancel, OnMatchCancel);
        Hear<PrivateGameBackResponse>(Command.MatchGamePrivateBack, OnBack);
        var events = EventManager.Inst;
        Hear(events.onApplicationResume, GameResume);
        Hear(events.lostNet, LostNet);
        Hear(events.HallNetConnectError, LostNet);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, OnLogin);
    }

    /// <summary>Their game may have begun without him. Whoever has read another question hasn't been told of the line, and asks whether there still is a table.</summary>
    void OnLogin(LoginResponse reply)
    {
        if (reply.matchInfo != null)
            UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        else if (!isLost)
            MatchLogic.Inst.OnPrivateGameBackRequest(true);
        UIMain.OnLoginRes(reply);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ChatRoom.RoomBreak.Inst.Begin();
    }

    /// <summary>Nobody is invited to a table that has ended.</summary>
    protected override void BeforeClose() => UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);

    public void Display(MatchGameInfoResponse? arg)
    {
        if (arg is { } info)
            SetRoomInfo(info);
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
    }

    /// <summary>While another page lay over it, guests may have come or gone, or the table has ended with the line.</summary>
    protected override void RedisplayOnce() => MatchLogic.Inst.OnPrivateGameBackRequest(true);

    void OnBack(PrivateGameBackResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        CloseUIForm();
    }

    void SetRoomInfo(MatchGameInfoResponse info)
    {
        if (info.Players.Count == 0)
            return;
        if (isLost)
            UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        isLost = false;
        if (info.Players.Find(player => player.Idx == Room.createIdx) is { } creator)
        {
            Room.roomid = creator.prettyId;
            m_roomID.Content = Grouped(KestroHelper.OptimizeName(Number, NumberLength));
        }

        var isHost = Room.roomid == PlayerData.Inst.m_prettyID;
        hasGuests = isHost && info.Players.Count > 1;
        m_start.Node.SetActive(isHost);
        wait.SetActive(!isHost);
        m_start.Interactable = info.Players.Count > 1 && info.isReadies?.Contains(0) != true;
        count.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("match_players_here"), info.Players.Count, Seats);
        for (var i = 0; i < roomhead.Length; i++)
            roomhead[i].SetPrivateHeadInfo(info.Players.ElementAtOrDefault(i), info.isReadies?.ElementAtOrDefault(i) ?? 0, 0);
    }

    static string Number => Room.roomid.ToString(CultureInfo.InvariantCulture);

    /// <summary>Easier to read out to a friend; four digits are so by themselves.</summary>
    static string Grouped(string number)
    {
        if (number.Length <= 4)
            return number;
        for (var at = number.Length - 3; at > 0; at -= 3)
            number = number.Insert(at, "\u2004");
        return number;
    }

    /// <summary>With its host the table goes too.</summary>
    protected override void OnCloseBtnDown()
    {
        if (hasGuests)
            UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, "host_leaves", MatchLogic.Inst.LeavePrivateTable, null, "table_leave", "stay", "gotit");
        else
            MatchLogic.Inst.LeavePrivateTable();
    }

    void OnStartDown()
    {
        m_start.Interactable = false;
        MatchLogic.Inst.OnPrivateGameStartRequest();
    }

    static void OnClickIDCopy() => Copy(Number);

    /// <summary>The player can send it to his friends now.</summary>
    internal static void Copy(string number)
    {
        Clipboard.Text = number;
        UIManager.Inst.ToastByID("id_copy_success");
    }

    void OnMatchCancel(MatchGameCancelResponse res)
    {
        if (res.Result == OperateResult.Success)
            CloseUIForm();
    }

    // The line

    void GameResume(int seconds)
    {
        if (!HallNet.Inst.IsOpen())
            LostNet();
    }

    /// <summary>The seat is kept for a while: the table is told again when the line is back.</summary>
    void LostNet()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UISelect))
            return;
        isLost = true;
        UIManager.Inst.ShowUISpecifySelect(SelectType.ONLYCONFRIM, ReturnType.Confirm, "ids_toast_noNet", OnLossRead, null, "confirm", "cancel", "gotit");
    }

    /// <summary>Mostly the line is back by then. His friends wait here, and he stays.</summary>
    static void OnLossRead()
    {
        if (HallNet.Inst.IsOpen())
            MatchLogic.Inst.OnPrivateGameBackRequest(true);
        else
            UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateMatching);
    }
}
