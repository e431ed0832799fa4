using GameHall;

namespace Vorna;

/// <summary>What a refusal of the hall means to the player.</summary>
public static class HallToast
{
    public static void Show(ErrorCode code, ToastDelayType time = ToastDelayType.ShortDelay)
    {
        if (code == ErrorCode.AccountBeFrozen)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_account_frozen" });
        else
            UIManager.Inst.ToastSocketError(InPlainWords(code), time);
    }

    /// <summary>Only whoever has typed a number reads of one.</summary>
    static ErrorCode InPlainWords(ErrorCode code) => code switch
    {
        ErrorCode.JoinGameWrongId when !UIManager.Inst.ExistUI(UIDataMgr.UIAddFriend) => ErrorCode.ViproomJoinFailNoRoom,
        ErrorCode.TeamJoinFailNotExistTeam when !UIManager.Inst.ExistUI(UIDataMgr.UIAddFriend) => ErrorCode.TeamMatchFailNotExistTeam,
        _ => code,
    };
}
