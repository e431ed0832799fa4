using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What owner and admins can do with the game that their room watches.</summary>
public sealed class UIRebroadcastManager : MovePopup
{
    [Bind] readonly Button btn_next = null!;
    [Bind] readonly Button btn_stop = null!;
    [Bind] readonly Button btn_search = null!;
    [Bind] readonly Button btn_setting = null!;

    protected override void InitComponent()
    {
        BindChecked(btn_next, () => RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0, btn_next.AwaitAnswer()));
        BindChecked(btn_stop, Stop);
        BindChecked(btn_search, () =>
        {
            DestroyUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearch, UIDataMgr.UIRebroadcastManager);
        });
        BindChecked(btn_setting, () =>
        {
            DestroyUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSetting);
        });
    }

    static void BindChecked(Button button, Action act) => Bind(button, () =>
    {
        if (RebroadcastLogic.Check())
            act();
    });

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void Stop()
    {
        DestroyUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("note2"),
            content = LocalizationManager.GetLocalizationData("broadcast_finish_centent"),
            yes = LocalizationManager.GetLocalizationData("broadcast_finish"),
            no = LocalizationManager.GetLocalizationData("broadcast_cancel"),
            OnYes = static () =>
            {
                if (RebroadcastLogic.Check())
                    RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveEnd, 0, 0);
                return true;
            },
            OnNo = static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastManager),
        });
    }
}
