using PelmarStore;
using Vorna;
using Web;

namespace ChatRoom;

/// <summary>Whom the room that the player runs does not let in.</summary>
public sealed class BlacklistLogic : SingletonLogic<BlacklistLogic, BlacklistData>
{
    const int Success = 1;

    long room;

    /// <summary>Until the answer comes, and without one, nobody from another room is in the list.</summary>
    public void RequestBlacklist(Action? success)
    {
        var here = RoomLogic.Inst.LogicData.roomId;
        if (here != room)
            (room, LogicData.datas) = (here, []);
        RoomApi.RoomBlacklist(new ReqRoomBlackList()).Then(reply =>
        {
            LogicData.datas = reply.ListV2s;
            success?.Invoke();
        });
    }

    /// <summary>Lets those who are marked in again.</summary>
    public void RemoveBlacklist(Action? success) => RoomApi.EditBlacklist(new ReqBlackListRem { UserIdLists = [.. LogicData.GetKeys] }).Then(reply =>
    {
        if (reply.Succ != Success)
            return;
        LogicData.Clear();
        LogicData.datas = reply.ListV2s;
        success?.Invoke();
        UIHelper.Toast("blacklist_deleted_successfully");
    });

    public void SelectAll(bool select)
    {
        if (!select)
            LogicData.Clear();
        else
            foreach (var row in LogicData.datas)
                LogicData[row.User.UserId] = row;
    }

    /// <summary>The room can't block anybody else. When its owner has a higher VIP level it can.</summary>
    public static void OnFull()
    {
        var level = (int)PlayerData.Inst.GetUserVipLevel();
        if (RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() != RoomEnum.UserRoleEnum.Owner || level >= (int)VipType.Vip3)
            UIHelper.ShowUIConfirmSelect("blacklist_error1", null, MsgValueFrom.Toast);
        else
            UIHelper.ShowUINormalSelect("blacklist_limit_fail", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam((VipType)(Math.Max(0, level) + 1))), null,
                MsgValueFrom.Toast, "blacklist_upgrade_vip");
    }

    /// <summary>Somebody was sent out for good: says where he can be let in again.</summary>
    internal void OnBlocked()
    {
        if (!LogicData.isDontPromptAgain)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                title = LocalizationManager.GetLocalizationData("note"),
                content = LocalizationManager.GetLocalizationData("blacklist_add_success_content"),
                yes = LocalizationManager.GetLocalizationData("got_it"),
                OnYes = () => true,
                isForGood = true,
                OnDontPromptAgain = isKnown => LogicData.isDontPromptAgain = isKnown,
            });
    }
}
