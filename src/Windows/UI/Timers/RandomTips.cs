using Vorna.Engine;

namespace Vorna;

/// <summary>Shows one of a family of tips, or another one every few seconds.</summary>
public sealed class RandomTips : Component
{
    [Bind] readonly string m_keyPre = "";
    [Bind] readonly int m_ranDomCount;
    [Bind] readonly bool m_isAuto;
    [Bind] readonly int m_repeatedTime = 3;

    protected override void OnEnabled()
    {
        SetTip();
        CancelScheduled();
        if (m_isAuto)
            Every(m_repeatedTime, m_repeatedTime, SetTip);
    }

    protected override void OnDisabled() => CancelScheduled();

    public void SetTip()
    {
        if (m_keyPre.Length > 0)
            GetComponent<Text>()?.Content = LocalizationManager.GetLocalizationData(m_keyPre + Random.Shared.Next(m_ranDomCount + 1));
    }
}
