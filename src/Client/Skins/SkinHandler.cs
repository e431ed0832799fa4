/*
 * Applies the hall's answers about skins, worn skins and head frames to the client's state, which
 * lives in SkinLogic, ThemeManager and GameData; nothing is kept here. Skin answers go to Take or
 * Refuse by their result, and Take picks the steps by the operation. Once the data has changed,
 * events tell the views, and the lists are sorted again where their order can have changed. Some
 * answers lead to new requests, whose replies come back through these same handlers.
 */
using ChatRoom;
using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>What the hall says about the player's skins and frames.</summary>
public sealed class SkinHandler : IBaseHandler
{
    [HallMessageBody(Command.Skin, "skins")]
    void OnSkinResponse(SkinResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            Take(reply);
        else
            Refuse(reply);
    }

    static void Take(SkinResponse reply)
    {
        switch ((SkinOp)reply.Op)
        {
            // A list with another player's Idx matches no case and is dropped, so it can't
            // overwrite this player's skins.
            case SkinOp.SList when reply.Idx == PlayerData.Inst.id:
                TakeList(reply);
                break;
            case SkinOp.SBuy:
                HallNet.Inst.SendFlushCurrency();
                Unlock(reply);
                if (ThemeManager.Inst.GetSkinConfig(reply.skinId) is { firstPayDisccount: true })
                    PrivilegeLogic.Inst.RequestPrivilegeInfo(true);
                break;
            case SkinOp.SUnlock:
                Unlock(reply);
                break;
            case SkinOp.SUse:
                Dress(reply, reply.skinId, "ids_toast_use_success");
                Preload(reply);
                break;
            case SkinOp.STakeOff:
                Dress(reply, 0, "ids_toast_takeoff_success");
                break;
            case SkinOp.SWearedIdListNew:
                SkinLogic.Inst.SetWeareds(reply.wearInfos);
                EventManager.Inst.myProfileChange.Invoke();
                break;
        }
    }

    static void TakeList(SkinResponse reply)
    {
        // The order matters: AddThemeData appends to the lists and marks skins in use as worn, so
        // both must be emptied before the loop. The labels must be there before the sort, which
        // reads them through TagInfo. SetThemeData comes last, to store the marks that the loop
        // updated.
        var themes = ThemeManager.Inst;
        themes.ClearThemeData();
        themes.skinLables = reply.skinLables;
        SkinLogic.Inst.ClearWeared();
        foreach (var skin in reply.Skins)
            themes.AddThemeData(skin);
        themes.SortThemeData();
        themes.SetThemeData();
    }

    static void Unlock(SkinResponse reply)
    {
        // The local change shows at once, while the list requested below later replaces it through
        // TakeList. SetSkinUnlock takes the used parts away: of 12 held with a count of 10, 2
        // remain.
        var themes = ThemeManager.Inst;
        themes.SetSkinUnlock(reply.skinId);
        if (themes.GetSkinConfig(reply.skinId) is { isLimitedTime: true })
            themes.SetSkinLimitTime(reply.skinId, reply.expireTime);
        EventManager.Inst.OnSkinResponse.Invoke(reply.Op, reply.skinId);
        SkinLogic.Inst.SendSkinRequest();
        themes.SortThemeData();
        Preload(reply);
    }

    static void Dress(SkinResponse reply, int skinId, string toast)
    {
        // skinId is 0 when taking off, yet the event below still gets reply.skinId, the skin
        // concerned. This must precede the sort, because being worn is one of its keys.
        SkinLogic.Inst.SetWeared(reply.skinType, skinId);
        // The range rests on the numeric order of SkinType, so a new kind numbered above
        // ColorfulNickname refreshes the profile too.
        if (reply.skinType is SkinType.EntryAnimation or >= SkinType.ColorfulNickname)
            EventManager.Inst.myProfileChange.Invoke();
        EventManager.Inst.OnSkinResponse.Invoke(reply.Op, reply.skinId);
        RoomLogic.Inst.RequestModifyRoomUserSkin();
        UIManager.Inst.ToastByID(toast);
        ThemeManager.Inst.SortThemeData();
    }

    static void Preload(SkinResponse reply)
    {
        // Colourful nicknames are left out here as in PreloadInUse.
        if (reply.skinType != SkinType.ColorfulNickname)
            AssetBundleManager.Inst.PreLoadAssetBundle(reply.skinId);
    }

    static void Refuse(SkinResponse reply)
    {
        var code = reply.Code;
        // His first one is still to come, and costs less.
        if ((SkinOp)reply.Op == SkinOp.SBuy)
            PrivilegeLogic.Inst.RequestPrivilegeInfo(true);
        UIManager.Inst.ToastSocketError(code);
        // A refusal over a level suggests that the level known here is out of date, so the
        // matching one is asked for again.
        if (code is ErrorCode.SkinNobelLevelFail or ErrorCode.SkinVipLevelFail)
            EventManager.Inst.myProfileDirty.Invoke();
        if (code == ErrorCode.SkinNobelLevelFail)
            StoreLogic.Inst.RequestRoyalInfo(true);
        if (code == ErrorCode.SkinVipLevelFail)
            PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
    }

    /// <summary>The time of something lent, or a VIP level that brought it, is over; or his name shall shine.</summary>
    [HallMessageBody(Command.WearedSkinid, "worn skins")]
    void OnGetWearedSkinIds(WearedSkinIdResponse reply)
    {
        // Only the kinds named are overwritten; the others stay worn. The profile event waits
        // until all are set.
        foreach (var info in reply.wearInfos)
            SkinLogic.Inst.SetWeared(info.skinType, info.skinId);
        EventManager.Inst.myProfileChange.Invoke();
    }

    [HallMessageBody(Command.OrnamentsSet, "frames")]
    void OnOrnamentsSetResponse(OrnamentsResponse reply)
    {
        if (reply.Result == OperateResult.Success)
        {
            GameData.Inst.OnReqHeadFrameRes(reply, true);
            return;
        }
        UIManager.Inst.ToastSocketError(reply.Code);
        // What he wanted can be had no more, or at another price; with the list he can choose again.
        if ((FrameOp)reply.Op == FrameOp.Buy)
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
    }
}
