using Vorna;
using Xclient;

namespace ChatRoom;

// What the house tells of the room and of the player.
public sealed partial class RoomMessageData
{
    /// <summary>Several changes that come together lead to one question.</summary>
    const float ListPause = 0.2f;

    bool _needSendUserList;

    /// <summary>Somebody has given more than another: the places beside the names change.</summary>
    public void OnNoticeRoomContribChange(NotifyRoomContribChange change)
    {
        if (Room.roomModel.Value is not { } room)
            return;
        room.SetContrib(change.Contrib);
        room.SetTopRanks(change.topRanks);
        Room.roomModel.ForceUpdate();
        if (_needSendUserList)
            return;
        _needSendUserList = true;
        RoutineManager.WaitForSeconds(ListPause, () =>
        {
            _needSendUserList = false;
            if (Room.roomLogined.Value)
            {
                RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
                RoomLogic.Inst.RequestContribRank();
            }
        });
    }

    /// <summary>The player may not use the rooms for a while.</summary>
    public static void OnRoomSystemBan(NotifySystemUserBan ban) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = Say("note"),
        content = TextFormat.Fill(LocalizationManager.GetLocalizationToastData("device_error"), EndOf(ban.expireAt), ban.banUserName, new Marked($"<color=#E5496F>{Vorna.Engine.Text.Literal(ban.banPrettyId ?? "")}</color>"), ban.Reason),
        yes = Say("confirm"),
    });
}
