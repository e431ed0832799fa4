using Vorna.Engine;

namespace Vorna;

/// <summary>Two buttons that lead to the terms and to the privacy notice.</summary>
public sealed class LoginTip : Component
{
    [Bind] readonly Button m_service = null!;
    [Bind] readonly Button m_privacy = null!;

    protected override void OnEnabled()
    {
        m_service.onClick.Add(ShowTerms);
        m_privacy.onClick.Add(ShowPolicy);
    }

    protected override void OnDisabled()
    {
        m_service.onClick.Remove(ShowTerms);
        m_privacy.onClick.Remove(ShowPolicy);
    }

    static void ShowTerms() => UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, AgreementType.Terms);

    static void ShowPolicy() => UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, AgreementType.Policy);
}
