using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What people play together in a room.</summary>
public sealed class UICRJoyCenter : MovePopup
{
    const string Page = "roomfuncenter";
    const double Pause = 2;

    [Bind] readonly Button btnRoll = null!;
    [Bind] readonly Button btnLucky = null!;

    double rollTime = double.NegativeInfinity, luckyTime = double.NegativeInfinity;

    protected override void InitComponent()
    {
        Bind(btnRoll, () => Play(ref rollTime, RoomLogic.Inst.RequestJoyRoll, "roll_dice_click", "100052"));
        Bind(btnLucky, () => Play(ref luckyTime, RoomLogic.Inst.RequestJoyLuckyNumber, "lucky_number_click", "100053"));
        Lead("btnSetting", UIDataMgr.UICRJoySetup);
        Lead("btnTurntable", UIDataMgr.UICRTurntable);
        Lead("btnTruthOrDare", UIDataMgr.UITruthOrDare);
        Lead("btnGuessedNumber", UIDataMgr.UIGuessedNumber);
        Lead("btn_bingo", UIDataMgr.UIRoomBingo);
        Lead("btn_bingoLottery", UIDataMgr.UIRoomBingoLottery);
        foreach (var later in (string[])["btn_vote", "btn_meterTimer", "btn_countdownTimer"])
            Bind(Find(later), UIManager.Inst.NotOpenYet);
    }

    protected override void UpdateInfo() => Find("btnSetting")?.Node.SetActive(RoomLogic.Inst.LogicData.isOwnerOrAdmin);

    /// <summary>Everybody has seen what came out, so there is nothing left to do here.</summary>
    protected override void RegisterEvents() => Hear<int>(EventEnum.SendMessageArea, _ => CloseUIForm());

    Button? Find(string name) => m_panel.FindBelow(name)?.GetComponent<Button>();

    void Lead(string button, UIData window) => Bind(Find(button), () => UIHelper.ShowInRoom(window));

    static void Play(ref double last, Action request, string button, string number)
    {
        if (Clock.RealTime - last < Pause)
        {
            RoomToast.ShowRoomToast((int)Enums.Code.RecCenterRateLimit);
            return;
        }
        last = Clock.RealTime;
        request();
        TrackEventManager.Tag("1000024", "button_click", Page, 1, "button_name", button, "btn_id", number, "current_page_name", Page);
    }
}
