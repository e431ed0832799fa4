using GameHall;
using Vorna.Engine;

namespace Vorna;

// What the hall tells of the tables, and what becomes of a broken line.
public abstract partial class HostedLobby
{
    protected virtual void OnOwnTable(VipRoomData? own)
    {
        // He sits down or leaves, and the whole page is another one.
        if (m_bottomObj.ActiveSelf == (own != null))
            WindowMotion.Dissolve(Node);
        ShowMyVipRoomInfo(own);
        ChangeShowRoomList(false);
        if (isSeatUnsure && own == null)
            UIManager.Inst.ToastByID("ids_toast_viproom_gone");
        isSeatUnsure = false;
    }

    void InitView()
    {
        if (!isTold)
        {
            PlaceList(isSeen: false);
            FadeList();
        }
        (isTold, isAsking) = (true, false);
        autoTargetRefreshTime = TimeHelper.ServerSeconds + autoRefreshTime;
        ChangeShowRoomList(isNeedResetPos);
        isNeedResetPos = false;
        refreshed?.Invoke(0);
        refreshed = null;
        ShowNewRoomBtn(false);
    }

    void FadeList() => WindowMotion.Fade(listNode.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);

    void ChangeType(MyVipRoomType? chosen)
    {
        WindowMotion.Show(m_viproomTypeScr.Node, false);
        if (chosen is not { } type || type == m_currentRoomType)
            return;
        m_currentRoomType = type;
        m_showTypeImage.Sprite = Pictures.Load("Textures/Icons/" + type switch
        {
            MyVipRoomType.spectator => "eye-fill",
            MyVipRoomType.waitstart => "armchair-fill",
            _ => "sliders-horizontal-fill",
        });
        ChangeShowRoomList(true);
        FadeList();
    }

    void HandlingEventTasks(VipRoomEvent what, List<VipRoomData> tables)
    {
        switch (what)
        {
            case VipRoomEvent.Create:
                // A list that is on its way has it.
                if (!isAsking && m_currentRoomType != MyVipRoomType.spectator)
                    ShowNewRoomBtn(true);
                ShowRedPoint(true, MyVipRoomType.waitstart);
                break;
            case VipRoomEvent.Delete:
                Delete(tables);
                break;
            case VipRoomEvent.PlayerJoin or VipRoomEvent.PlayerOut or VipRoomEvent.PlayerKickedOut or VipRoomEvent.Update or VipRoomEvent.Left or VipRoomEvent.ChoiceSeat:
                RefreshRoomInfoByRoomEvent(tables);
                break;
            case VipRoomEvent.Full:
                m_myroomObj?.CountAnew();
                break;
            case VipRoomEvent.GameStart:
                RefreshRoomListWhenGameStart(tables);
                break;
            case VipRoomEvent.Chat:
                foreach (var speaker in tables.Select(static table => table.Players.FirstOrDefault()).OfType<VipRoomPlayerData>())
                    m_myroomObj?.ShowChatMsg(speaker.chatMsg, speaker.Player?.playerShowInfo?.Idx ?? 0);
                break;
        }
    }

    void Delete(List<VipRoomData> tables)
    {
        Tables.RemoveAll(known => tables.Exists(table => table.Roomid == known.Roomid));
        ChangeShowRoomList(false);
    }

    void RefreshRoomInfoByRoomEvent(List<VipRoomData> tables)
    {
        Replace(Tables, tables);
        Replace(currentRoomInfo, tables);
        foreach (var row in ScrollView.Shown.Select(static row => row.GetComponent<HostedRow>()).OfType<HostedRow>())
            if (tables.Find(table => table.Roomid == row.m_roomId) is { } news)
                row.SetItemData(news);
    }

    static void Replace(List<VipRoomData> known, List<VipRoomData> news)
    {
        foreach (var table in news)
            if (known.FindIndex(other => other.Roomid == table.Roomid) is >= 0 and var at)
                known[at] = table;
    }

    void RefreshRoomListWhenGameStart(List<VipRoomData> tables)
    {
        Replace(Tables, tables);
        if (m_currentRoomType == MyVipRoomType.spectator)
            return;
        if (m_currentRoomType == MyVipRoomType.showall)
        {
            RefreshRoomInfoByRoomEvent(tables);
            return;
        }
        if (currentRoomInfo.RemoveAll(known => tables.Exists(table => table.Roomid == known.Roomid)) > 0 && tables.Exists(static table => table.Visibility == 0))
            ShowRedPoint(true, MyVipRoomType.spectator);
        ShowRows();
    }

    void ShowNewRoomBtn(bool isShown)
    {
        if (m_newRoomBtn.Node.ActiveSelf == isShown)
            return;
        m_newRoomBtn.Node.SetActive(isShown);
        PlaceList(isSeen: true);
    }

    void ShowRedPoint(bool show, MyVipRoomType type)
    {
        if (m_currentRoomType == MyVipRoomType.showall)
            return;
        m_redPoint.SetActive(show);
        if (type == MyVipRoomType.waitstart)
            m_viproomTypeScr.ShowWaitStartRedPoint(show);
        else
            m_viproomTypeScr.ShowSpectorRedPoint(show);
    }

    // The line

    void ShowLoading()
    {
        UIManager.Inst.ToastByID("ids_toast_noNet");
        if (HostedTable.IsStarting(IsBingo))
            UIManager.Inst.AwaitLine(OnCloseBtnDown);
    }

    void OnLogin(LoginResponse reply)
    {
        isSeatUnsure &= reply is { matchInfo: null, bingoMatchInfo: null };
        UIMain.OnLoginRes(reply);
    }

    void OnConnectEnd()
    {
        isSeatUnsure = Own != null;
        HostedTable.SetStarting(IsBingo, isNeedResetPos = false);
        UIManager.Inst.EndAwaitingLine();
        UIManager.Inst.HideBigLoading();
        AskForList();
    }
}
