using Vorna.Engine;

namespace Vorna;

/// <summary>A page to be read: the terms, the privacy notice, or another text with its title.</summary>
public sealed class UIAgreement : PopupUIBase
{
    [Bind("plate/Text")] readonly Text title = null!;
    [Bind("page")] readonly ScrollView page = null!;
    [Bind("page/text")] readonly Text text = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is AgreementType type)
            Show(type);
        else if (arg is MsgBoxInfo info)
            (title.Key, text.Content) = (info.TextTitle, info.TextValue);
        page.VerticalPosition = 1;
    }

    void Show(AgreementType type)
    {
        var isTerms = type == AgreementType.Terms;
        title.Key = isTerms ? "terms" : "privacy_notice";
        text.Key = isTerms ? "terms_text" : "policy_text";
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
