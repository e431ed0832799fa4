using Vorna;
using Web;

namespace ChatRoom;

/// <summary>Brings the rooms of the feed, some before the player comes to them.</summary>
public sealed class RoomWaterfallLogic : SingletonLogic<RoomWaterfallLogic, RoomWaterfallData>
{
    const int PageSize = 10, Ahead = 3;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public void RequestList(int page)
    {
        if (LogicData.Loading != null)
            return;
        var request = LogicData.Loading = new object();
        RoomLogic.RequestWaterfallList(PlayerData.Inst.Country?.id ?? 0, page, PageSize, PlayerPrefs.GetInt(PPDefine.UserLoginType, 0) == 0,
            reply => Finish(request, () => Take(reply)), () => Finish(request, Fail));
    }

    /// <summary>What was asked for before the player left the feed is no answer for the next time.</summary>
    void Finish(object request, Action then)
    {
        if (LogicData.Loading != request)
            return;
        LogicData.Loading = null;
        then();
    }

    void Take(RespWaterfallList reply)
    {
        LogicData.LoadData(reply);
        EventManager.Inst.WaterfallListPrepared.Invoke();
    }

    void Fail()
    {
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall) || LogicData.GetCurrentData() != null)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            TextValue = "ids_ui_chatroom_net_error",
            MsgValueFrom = MsgValueFrom.Normal,
            FuncOK = () => RequestList(LogicData.NextWebPage),
            FuncCancel = Leave,
            FuncClose = Leave,
        });

        static void Leave() => UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
    }

    /// <summary>The player is at this page: he sees and hears its room without being in it. Null while there is none yet.</summary>
    public WaterfallCell? Preview(int pageIdx)
    {
        LogicData.CurrentPageIdx = pageIdx;
        if (pageIdx >= LogicData.Rooms.Count - Ahead)
            RequestList(LogicData.NextWebPage);
        if (LogicData.GetData(pageIdx) is not { } cell)
            return null;
        Room.SetRoomPhase(RoomPhaseEnum.Pre);
        UIHelper.WaterfallPreEnterRoom(cell.RoomId);
        return cell;
    }

    public void Clear() => LogicData.Clear();
}
