using Vorna.Engine;

namespace Vorna;

/// <summary>A page to be read: the terms or the privacy notice.</summary>
public sealed class UIAgreement : PopupUIBase, IOpensWith<AgreementType>
{
    [Bind("plate/Text")] readonly Text title = null!;
    [Bind("page")] readonly ScrollView page = null!;
    [Bind("page/text")] readonly Text text = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    public void Display(AgreementType arg)
    {
        Show(arg);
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
