using GameHall;
using PelmarStore;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Tables and bingo rooms that people host.</summary>
public sealed class VipHandler : IBaseHandler
{
    [HallMessageBody(Command.VipRoom, "hosted tables")]
    void OnVipRoomResponse(VipRoomResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            Refuse(reply.Code);
            return;
        }
        // It is about others: his own table stands there until the game does.
        if (reply.Op == VipRoomOperation.Followed)
        {
            LobbyOf(reply.gameId).Tell(VipRoomOp.UPDATAATTENIONROOM, reply.roomDatas);
            return;
        }
        var hall = HallData.Inst;
        if (reply.myRoomData == null)
            (hall.StartVipGame, hall.StartBingoVipGame) = (false, false);
        switch (reply.Op)
        {
            case VipRoomOperation.List:
                if (!ReadList(reply.zipRoomData))
                    return;
                break;
            case VipRoomOperation.Join when reply.myRoomData is { } own:
                ShowLobbyOf(own, reply.isKept);
                break;
            case VipRoomOperation.Search:
                SearchOf(reply.gameId).Tell(VipSearchOp.SEARCHROOM, reply.roomDatas);
                break;
            case VipRoomOperation.News:
                OnNews(reply);
                break;
            // His table stands there until the game does.
            case VipRoomOperation.Start when reply.myRoomData == null:
                return;
            case VipRoomOperation.OpenCreatePage when reply.Costs is { } costs:
                TakeStakes(costs);
                break;
        }
        ShowOwn(reply.myRoomData);
    }

    static void Refuse(ErrorCode code)
    {
        var hall = HallData.Inst;
        hall.m_leaveVipRoomAct = null;
        // What he has tried at his table he can try again.
        foreach (var own in new[] { hall.myVipRoomInfo, hall.myVipBingoRoomInfo }.OfType<VipRoomData>())
            LobbyOf(own.gameId).Tell(VipRoomOp.SHOWMYROOM, own);
        if (code is ErrorCode.ViproomCreateFailNotVip or ErrorCode.ViproomJoinFailNotVip)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip2));
        HallToast.Show(code, ToastDelayType.MiddleDelay);
    }

    /// <summary>False when the list can't be read.</summary>
    static bool ReadList(byte[]? packed)
    {
        var hall = HallData.Inst;
        (hall.vipRoomListInfo, hall.vipBingoRoomListInfo) = ([], []);
        if (packed is { Length: > 0 })
        {
            try
            {
                var rooms = Messages.Decode<VipRoomList>(Utils.ReadGzip(packed)).roomLists;
                if (rooms.Count > 0 && rooms[0].gameId == (int)GameID.BINGO)
                    hall.vipBingoRoomListInfo = rooms;
                else
                    hall.vipRoomListInfo = rooms;
            }
            catch (Exception failure) when (failure is InvalidDataException or ProtoBuf.ProtoException or EndOfStreamException)
            {
                Debuger.LogException(failure);
                return false;
            }
        }
        UIDataMgr.UIVipRoom.Tell(VipRoomOp.INITVIEW);
        UIDataMgr.UIVipBingoRoom.Tell(VipRoomOp.INITVIEW);
        return true;
    }

    /// <summary>He has a seat. Wherever he took it, he waits in the lobby.</summary>
    /// <param name="isKept">He has it back after a broken line. What he reads or writes over the lobby stays, and he finds his table when he goes back.</param>
    static void ShowLobbyOf(VipRoomData own, bool isKept)
    {
        var (windows, lobby) = (UIManager.Inst, LobbyOf(own.gameId));
        UIData[] before = own.gameId == (int)GameID.BINGO
            ? [UIDataMgr.UIVipBingoCreatRoom, UIDataMgr.UIVipBingoSearch, UIDataMgr.UIVipBingoJoinRoom, UIDataMgr.UIVipBingoQuickJoinRoom, UIDataMgr.UIGameProps, UIDataMgr.UIGet]
            : [UIDataMgr.UIVipCreatRoom, UIDataMgr.UIVipSearch];
        foreach (var window in before)
            windows.DestoryUIForms(window);
        if (isKept && windows.IsCovered(lobby))
            return;
        windows.CloseUIForms(UIDataMgr.UIStoreNew);
        windows.BringBack(lobby);
        if (!windows.ExistUI(lobby))
            windows.ShowUIForms(lobby);
    }

    static void OnNews(VipRoomResponse reply)
    {
        var (hall, isBingo) = (HallData.Inst, reply.gameId == (int)GameID.BINGO);
        TellOfLostSeat(reply, isBingo ? hall.myVipBingoRoomInfo : hall.myVipRoomInfo);
        if (reply.vipRoomEvent == VipRoomEvent.Full)
        {
            if (isBingo)
                hall.StartBingoVipGame = true;
            else
                hall.StartVipGame = true;
        }
        // What he wanted to do as soon as he has left his own table; others leave theirs too.
        if (reply is { vipRoomEvent: VipRoomEvent.PlayerOut or VipRoomEvent.Delete, myRoomData: null } && hall.m_leaveVipRoomAct is { } act)
        {
            hall.m_leaveVipRoomAct = null;
            act();
        }
        LobbyOf(reply.gameId).Tell(VipRoomOp.VIPROOMEVENT, reply.vipRoomEvent, reply.roomDatas);
        SearchOf(reply.gameId).Tell(VipSearchOp.REFRESHROOM, reply.vipRoomEvent, reply.roomDatas);
    }

    /// <summary>He may look at another page while he waits.</summary>
    /// <param name="own">Where he sat until now.</param>
    static void TellOfLostSeat(VipRoomResponse reply, VipRoomData? own)
    {
        if (reply.vipRoomEvent == VipRoomEvent.PlayerKickedOut)
            UIManager.Inst.ToastByID("KickedRoom");
        else if (reply.vipRoomEvent == VipRoomEvent.Delete && own != null && own.createIdx != PlayerData.Inst.id && reply.roomDatas.Exists(table => table.Roomid == own.Roomid))
            UIManager.Inst.ToastByID("ids_toast_the room has been disbanded");
    }

    static void TakeStakes(int[] costs)
    {
        Array.Sort(costs);
        HallData.Inst.vipRoomBet = costs;
        if (costs.Length > 0)
            PlayerPrefsUtil.SetIntWithID(PPDefine.VipRoomFirstDegreeBet, costs[0], "_");
        UIDataMgr.UIVipCreatRoom.Tell(VipCreatRoomOp.GETMONEYINFO);
    }

    static void ShowOwn(VipRoomData? own)
    {
        var hall = HallData.Inst;
        if (own == null)
        {
            (hall.myVipRoomInfo, hall.myVipBingoRoomInfo) = (null, null);
            UIDataMgr.UIVipRoom.Tell(VipRoomOp.SHOWMYROOM, null);
            UIDataMgr.UIVipBingoRoom.Tell(VipRoomOp.SHOWMYROOM, null);
            return;
        }
        if (own.gameId == (int)GameID.BINGO)
            hall.myVipBingoRoomInfo = own;
        else
        {
            if (hall.myVipRoomInfo == null)
                ThemeManager.Inst.PreloadInUse();
            hall.myVipRoomInfo = own;
        }
        LobbyOf(own.gameId).Tell(VipRoomOp.SHOWMYROOM, own);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
    }

    static UIData LobbyOf(int game) => game == (int)GameID.BINGO ? UIDataMgr.UIVipBingoRoom : UIDataMgr.UIVipRoom;

    static UIData SearchOf(int game) => game == (int)GameID.BINGO ? UIDataMgr.UIVipBingoSearch : UIDataMgr.UIVipSearch;

    /// <summary>Everybody is there, and the game begins.</summary>
    [HallMessageBody(Command.VipRoomStart, "a VIP table begins")]
    void OnVipRoomStartResponse(VipRoomStartResponse reply)
    {
        ChatRoom.RebroadcastLogic.Inst.GiveWay();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPrivilege);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStoreNew);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIVipBingoRoom))
            UIManager.Inst.ShowBigLoading(0, false);
        var hall = HallData.Inst;
        (hall.StartVipGame, hall.StartBingoVipGame) = (false, false);
        (hall.myVipRoomInfo, hall.myVipBingoRoomInfo) = (null, null);
        HallNet.StartVipGameConnect(reply);
    }

    [HallMessageBody(Command.VipRoomInvite, "invitation to a VIP table")]
    void OnVipRoomInviteResponse(VipRoomInviteResponse reply)
    {
        if (reply is not { Result: OperateResult.Success, Player: { } host } || !reply.playsAgain && ChatMsgManager.Inst.CanNotShowInvite(host.Idx)
            || reply.inviteIdx != PlayerData.Inst.id || !HallNet.Inst.CanShowInvite())
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite, InviteData.ToHosted(reply));
    }

    [HallMessageBody(Command.VipRoomInviteList, "who may come to a VIP table")]
    void OnVipRoomInviteListResponse(VipRoomInviteListResponse reply)
    {
        GameData.Inst.friendList.UpdateVipFriends(reply.vip2InviteMemberIdxs);
        EventManager.Inst.OnFriend.Invoke();
    }

    /// <summary>What a card costs at each hosted round of bingo.</summary>
    [HallMessageBody(MessageTypeV2.BingoViproomConfigRes, "prices of hosted bingo")]
    void OnBingoVipRoomConfigResponse(BingoViproomConfigResponse reply)
    {
        BingoLogic.Inst.LogicData.BingoVipConfig = reply;
        KeptConfig.Write(PersistPathFile.BingoVipRoomConfig, reply);
        UIDataMgr.UIVipBingoCreatRoom.Tell(VipBingoCreatRoomOp.getConfigInfo);
        UIDataMgr.UIVipBingoJoinRoom.Tell(VipBingoJoinRoomOp.getConfigInfo);
    }
}
