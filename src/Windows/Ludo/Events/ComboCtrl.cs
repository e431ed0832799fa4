using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Captures in a row, one number after the other.</summary>
public sealed class ComboCtrl : Component
{
    const float Showed = 0.9f, Gone = 0.35f;

    [Bind] readonly Node m_obj = null!;
    [Bind] readonly Text txtCombo = null!;
    [Bind("m_obj")] readonly AlphaGroup look = null!;

    readonly Queue<int> m_comboNum = [];

    protected override void OnDisabled()
    {
        m_comboNum.Clear();
        m_obj.SetActive(false);
    }

    /// <summary>One that is only fading away gives its place at once.</summary>
    public void ShowCombo(int num)
    {
        if (IsScheduled(nameof(Next)))
            m_comboNum.Enqueue(num);
        else
            SetCombo(num);
    }

    void SetCombo(int num)
    {
        txtCombo.Content = $"×{num}";
        m_obj.SetActive(true);
        m_obj.KillTweens();
        look.Alpha = 1;
        m_obj.Scale = new Vector2(0.3f);
        m_obj.ScaleTo(1, 0.3f).With(Eases.OutBack);
        After(Showed, Next);
    }

    void Next()
    {
        if (m_comboNum.TryDequeue(out var num))
        {
            SetCombo(num);
            return;
        }
        m_obj.ScaleTo(1.3f, Gone);
        Tweens.Value(1, 0, Gone, alpha => look.Alpha = alpha).On(m_obj).Then(() => m_obj.SetActive(false));
    }
}
