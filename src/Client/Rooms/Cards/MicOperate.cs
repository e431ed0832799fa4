using Vorna;
using static ChatRoom.RoomEnum;
using KickPermission = Vorna.PermissionHelper.KickPermission;

namespace ChatRoom;

/// <summary>What a tap on a seat does, by the role of whoever taps.</summary>
public abstract class MicOperate
{
    protected static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected static RoomData Room => RoomLogic.Inst.LogicData;

    public abstract void DoMicOperate(int mic);

    /// <summary>The card of whoever sits there, or what the player can do on his own seat.</summary>
    protected static void ShowOccupant(int mic)
    {
        if (Seats.GetUserModelByMic(mic) is not { } seated)
            return;
        if (seated.IsMySelf())
        {
            MicOperateHelper.OnMicMineCard(seated);
            return;
        }
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(seated.GetUserId())!, KickPermission.None);
    }
}

/// <summary>Owner and admins manage the seats; the card of the seat knows what each may do.</summary>
public class MicOperateOwner : MicOperate
{
    public override void DoMicOperate(int mic)
    {
        if (Seats.GetSeatStatus(mic) == SeatStatus.OnMic)
            ShowOccupant(mic);
        else
            MicOperateHelper.OwnerNoneCard(mic);
    }
}

public sealed class MicOperateAdmin : MicOperateOwner;

public class MicOperateMember : MicOperate
{
    public override void DoMicOperate(int mic) => OnMicOperate(mic);

    protected virtual void OnMicOperate(int mic)
    {
        switch (Seats.GetSeatStatus(mic))
        {
            case SeatStatus.OnMic:
                ShowOccupant(mic);
                break;
            case SeatStatus.Locked:
                UIHelper.Toast("cr_seat_locked");
                break;
            case SeatStatus.Empty:
                MicOperateHelper.SitDown(mic);
                break;
        }
    }
}

public sealed class MicOperateGuest : MicOperateMember
{
    /// <summary>Where only members speak he is asked to become one.</summary>
    protected override void OnMicOperate(int mic)
    {
        if (Seats.GetSeatStatus(mic) == SeatStatus.Empty && Room.roomModel.Value is { } room && !room.GetAllowAllLive())
        {
            if (room.GetDues() > 0)
                MicOperateHelper.JoinForDiamond(room.GetDues(), mic);
            else
                MicOperateHelper.JoinForFree(mic);
        }
        else
            base.OnMicOperate(mic);
    }
}

public static class MicOperateFactory
{
    public static MicOperate CreateMicOperate(UserRoleEnum role) => role switch
    {
        UserRoleEnum.Owner => new MicOperateOwner(),
        UserRoleEnum.Admin => new MicOperateAdmin(),
        UserRoleEnum.Member => new MicOperateMember(),
        UserRoleEnum.Guest or UserRoleEnum.GuestSystem => new MicOperateGuest(),
        _ => throw new ArgumentOutOfRangeException(nameof(role), "Mic Operate got null"),
    };
}

/// <summary>The cards of seats and people, and the questions before somebody sits down.</summary>
public static class MicOperateHelper
{
    const string DontAskAgain = "MicUpDontPromptAgainKey", Separator = "_";

    public static void OwnerNoneCard(int mic) => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOwnerCard, mic);

    public static void OnMicMineCard(ClientUserMicModel userMicModel) => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMineCard, userMicModel);

    public static void PlayerCard(ClientUserModel userModel, KickPermission kickPermission) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomPlayerCard, (userModel, kickPermission));

    public static void JoinForFree(int mic) => UIHelper.ShowUINormalSelect("cr_join_free", () => JoinAndSitDown(0, mic), null, MsgValueFrom.Toast);

    public static void JoinForDiamond(int diamond, int mic) => UIHelper.ShowUINormalSelect("cr_join_diamond", () =>
    {
        if (PlayerData.Inst.diamond < diamond)
            UIHelper.GoToStore(MoneyType.DIAMOND);
        else
            JoinAndSitDown(diamond, mic);
    }, null, MsgValueFrom.Toast, parameters: diamond);

    /// <summary>What it costs to become a member of the room, and the way to do it.</summary>
    public static void Join() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoinRoom);

    /// <summary>Whoever has a seat already moves.</summary>
    public static void SitDown(int mic)
    {
        if (RoomMicLogic.Inst.LogicData.GetMyUserModel() != null)
            RoomMicLogic.RequestChangeMicOrder(mic);
        else
            RoomMicLogic.RequestMicUp(0, mic);
    }

    /// <summary>When the fee was raised while he thought about it, he is asked again.</summary>
    static void JoinAndSitDown(int fee, int mic)
    {
        if (RoomLogic.Inst.LogicData.roomModel.Value?.GetDues() is { } now && now > fee)
            JoinForDiamond(now, mic);
        else
            RoomLogic.RequestRoomJoin(0, () => SitDown(mic));
    }

    /// <summary>The large seat of a stage, on which everybody sees him.</summary>
    public static bool isVideoUp(int mic) => RoomMicLogic.Inst.LogicData.m_roomMicType.Value == RoomMicType.MainVideo && mic == 0;

    public static void VideoUpTips(Action<bool>? callBack)
    {
        if (PlayerPrefsUtil.GetBoolWithID(DontAskAgain, false, Separator))
        {
            callBack?.Invoke(true);
            return;
        }
        var isRemembered = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("note"),
            content = LocalizationManager.GetLocalizationData("rm_not_tips"),
            yes = LocalizationManager.GetLocalizationData("rm_take_the_seat"),
            isForGood = true,
            isOnceByDefault = true,
            OnDontPromptAgain = remember => isRemembered = remember,
            OnYes = () =>
            {
                if (isRemembered)
                    PlayerPrefsUtil.SetBoolWithID(DontAskAgain, true, Separator);
                callBack?.Invoke(true);
                return true;
            },
        });
    }
}
