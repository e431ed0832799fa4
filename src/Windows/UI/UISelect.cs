using Vorna.Engine;

namespace Vorna;

/// <summary>The choice dialog, with a row for a price when there is one.</summary>
public sealed class UISelect : PopupUIBase, IOpensWith<SelectInfo>
{
    public const string SelectConfirm = "confirm";
    public const string SelectCancel = "cancel";
    public const string SelectGotIt = "gotit";

    [Bind("Btns/Confrim")] readonly Button m_confrim = null!;
    [Bind("Btns/Cancel")] readonly Button m_cancel = null!;
    [Bind("Btns/Got")] readonly Button m_got = null!;
    [Bind("Panel/Exit")] readonly Button m_exit = null!;
    [Bind("Btns/Confrim/Text")] readonly Text m_comfrimTxt = null!;
    [Bind("Btns/Cancel/Text")] readonly Text m_cancelTxt = null!;
    [Bind("Btns/Got/Text")] readonly Text m_gotTxt = null!;
    [Bind("Content")] readonly Text m_text = null!;
    [Bind("Money")] readonly Node m_money = null!;
    [Bind("Money/Text")] readonly Text m_moneyTxt = null!;
    [Bind("Money/Icon")] readonly Image m_moneyIcon = null!;

    SelectInfo? info;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Bind(m_confrim, OnConfrimBtnDown);
        Bind(m_got, OnConfrimBtnDown);
        Bind(m_cancel, OnCancelBtnDown);
        Bind(m_exit, OnCancelBtnDown);
    }

    protected override void RemoveEvents()
    {
        UnBind(m_confrim, OnConfrimBtnDown);
        UnBind(m_got, OnConfrimBtnDown);
        UnBind(m_cancel, OnCancelBtnDown);
        UnBind(m_exit, OnCancelBtnDown);
    }

    public void Display(SelectInfo arg) => SetBasicInfos(arg);

    void SetBasicInfos(SelectInfo request)
    {
        info = request;
        m_money.SetActive(request.moneyType != SelectMoneyType.NULL);
        m_moneyTxt.Content = request.money;
        m_moneyIcon.Sprite = Pictures.Load(request.moneyType == SelectMoneyType.DIAMOND ? "Textures/Look/gem" : "Textures/Look/coin");

        m_text.Content = request.info;
        m_comfrimTxt.Content = LocalizationManager.GetLocalizationData(request.confrimTxt);
        m_confrim.GetComponent<Image>()!.Style = MsgBoxInfo.IsLoss(request.confrimTxt) ? "btn red" : "btn green";
        m_cancelTxt.Content = LocalizationManager.GetLocalizationData(request.cancelTxt);
        ShowButtons(request);
    }

    void ShowButtons(SelectInfo request)
    {
        var type = request.type;
        var isPair = type is SelectType.NORMAL or SelectType.NORMALNEVERCLOSECONFRIM;
        var isSingle = type is SelectType.ONLYGOT or SelectType.NEVERCLOSE or SelectType.ONLYCONFRIM;
        m_confrim.Node.SetActive(isPair);
        m_cancel.Node.SetActive(isPair);
        m_got.Node.SetActive(isSingle);
        m_exit.Node.SetActive(type == SelectType.ONLYCANCEL);
        if (isSingle)
            m_gotTxt.Content = LocalizationManager.GetLocalizationData(type == SelectType.ONLYGOT ? request.gotTxt : request.confrimTxt);
    }

    void OnConfrimBtnDown()
    {
        var asked = info;
        if (asked?.type is not (SelectType.NEVERCLOSE or SelectType.NORMALNEVERCLOSECONFRIM))
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
            EventManager.Inst.CheckNeedRevertUI.Invoke();
        }
        if (asked?.confrimFunc == null)
            return;
        asked.confrimFunc();
        if (UIManager.Inst.ExistUI(UIDataMgr.UIFriendList))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
    }

    void OnCancelBtnDown()
    {
        var asked = info;
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        asked?.cancelFunc?.Invoke();
    }
}
