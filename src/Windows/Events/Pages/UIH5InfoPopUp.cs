using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>An announcement, as a page of the server with up to two buttons below it. The page can ask for nothing.</summary>
public sealed class UIH5InfoPopUp : PopupUIBase, IOpensWith<H5PopInfo>
{
    [Bind("Panel/web")] readonly WebView web = null!;
    [Bind("Panel/Bg/Image/Title")] readonly Text title = null!;
    [Bind("Panel/SceneNode/CancelBtn")] readonly Button cancel = null!;
    [Bind("Panel/SceneNode/SendBtn")] readonly Button ok = null!;

    Action? closeAction;

    protected override void InitComponent()
    {
        base.InitComponent();
        web.onClosing.Add(OnCloseBtnDown);
    }

    public void Display(H5PopInfo info)
    {
        title.Content = info.title;
        closeAction = info.closeAction;
        Show(cancel, info.cancelAction, info.cancelTxt);
        Show(ok, info.okAction, info.okTxt);
        web.Load(string.Create(CultureInfo.InvariantCulture, $"{AddressOf(info.RuleType)}?lang={LanguageManager.Inst.LangID}"));
    }

    static void Show(Button button, Action? action, string label)
    {
        button.Node.SetActive(action != null);
        button.onClick.Clear();
        if (action != null)
            button.onClick.Add(action);
        button.GetComponentInChildren<Text>(true)!.Content = label;
    }

    static string AddressOf(H5RuleType type) => type == H5RuleType.VersionUpdateTip
        ? Game.GameHallMgr.Inst?.MiniModeMgr?.GetPopUpUrl() ?? ""
        : RuleDefine.ConcatH5Url(type == H5RuleType.RankSupernovaGuideRule ? RuleDefine.RankSupernovaGuideRule : "");

    public void HideSelf() => (m_canvas.Alpha, m_canvas.BlocksTouches) = (0, false);

    public void ReShowSelf() => (m_canvas.Alpha, m_canvas.BlocksTouches) = (1, true);

    protected override void OnCloseBtnDown()
    {
        var closed = closeAction;
        closeAction = null;
        closed?.Invoke();
        DestroyUIForm();
    }
}
