/*
 * Shows the page of frequent questions in the player's language and leads on to UIFeedBack.
 */
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>What players ask most, and the way to those who answer everything else.</summary>
public sealed class UIFaq : PopupUIBase
{
    [Bind("web")] readonly WebView m_web = null!;
    [Bind] readonly Button m_feedback = null!;

    protected override void InitComponent()
    {
        // The bridge gets the same handler as the close button, so both ways of closing end alike.
        _ = new PageBridge(m_web, OnCloseBtnDown);
        Bind(m_feedback, OnFeedBackDown);
    }

    public override void Display()
    {
        base.Display();
        // Built at each Display, so the page follows the language set at that time.
        m_web.Load(string.Create(CultureInfo.InvariantCulture, $"{RuleDefine.ConcatH5Url(RuleDefine.Faq)}?lang={LanguageManager.Inst.LangID}"));
    }

    void OnFeedBackDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack);
        DestroyUIForm();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
