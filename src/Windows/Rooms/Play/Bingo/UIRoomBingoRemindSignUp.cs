using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A bingo is open in the room: the player signs up, or looks at it. Whoever does neither is not disturbed for long.</summary>
public sealed class UIRoomBingoRemindSignUp : BaseAutoClosePopup, IOpensWith<BingoCall>
{
    const float ShowDuration = 9;

    [Bind] readonly Button btnCancel = null!;
    [Bind] readonly Button btnConfirm = null!;
    [Bind("btnConfirm/Label/Text")] readonly Text confirm = null!;

    BingoCall call = new(false, "");

    bool MustJoin => call.IsOnlyMember && RoomLogic.Inst.LogicData.userModel.Value is not { memberLevel: >= 1 };

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btnCancel, () => Go(static () => UIHelper.ShowInRoom(UIDataMgr.UIRoomBingo)));
        Bind(btnConfirm, () =>
        {
            var (mustJoin, id) = (MustJoin, call.BingoId);
            Go(() =>
            {
                UIHelper.ShowInRoom(UIDataMgr.UIRoomBingo);
                if (mustJoin)
                    MicOperateHelper.Join();
                else
                    RoomBingoLogic.Inst.SignUp(id);
            });
        });
    }

    public void Display(BingoCall data)
    {
        call = data;
        confirm.Key = MustJoin ? "room_join_now" : "bingo_sign_up";
        ShowAutoClose(ShowDuration, null);
    }

    protected override string GetCountdownText() => TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_call_closes"), (int)MathF.Round(RemainTime));

    /// <summary>Whoever only looks into the room goes in first.</summary>
    void Go(Action act)
    {
        CloseUIForm();
        if (RoomLogic.Inst.LogicData.IsWaterfallPreEnter())
            EventManager.Inst.WaterfallEnterRoomAction.Invoke(new WaterfallDelayAction(act));
        else
            act();
    }
}
