namespace Vorna;

// The boxes that ask anything.
public sealed partial class UIManager
{
    /// <summary>A question in the general box.</summary>
    public void ShowMsgBox(MsgBoxInfo info) => ShowUIForms(UIDataMgr.UIMsgBox, info);

    /// <summary>The choice dialog. The information and the buttons are text ids.</summary>
    public void ShowUISpecifySelect(SelectType type, ReturnType returnType, string info, Action? confrimFunc, Action? cancelFunc,
        string confrimTxt, string cancelTxt, string gotTxt, SelectMoneyType moneyType = SelectMoneyType.NULL, string money = "")
    {
        // The servers may have moved.
        if (info == "ids_toast_noNetError")
            LoginHttpRequest.Inst.RequestGatewayUrl();
        var text = LocalizationManager.GetLocalizationToastData(info);
        ShowUIForms(UIDataMgr.UISelect, new SelectInfo(returnType, type, text, confrimFunc, cancelFunc, confrimTxt, cancelTxt, gotTxt, moneyType, money));
    }
}
