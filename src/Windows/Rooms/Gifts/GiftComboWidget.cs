using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The button that gives the same again: its ring runs out with the row, and it shows how many pieces have gone.</summary>
public sealed class GiftComboWidget : Component
{
    const float _maxTime = (float)ComboGift.LongestPause;

    [Bind] readonly Image m_circle = null!;
    [Bind] readonly Text m_combo = null!;

    double _comboTimestamp;
    bool _timeout = true;
    Action? _timeoutAction;

    static double Now => TimeHelper.ServerMilliseconds;

    /// <summary>A gift was confirmed just now.</summary>
    public void RefreshCombo(int combo, Action timeout)
    {
        (_comboTimestamp, _timeoutAction, _timeout) = (Now, timeout, false);
        m_circle.FillAmount = 1;
        Write(combo);
        Node.Scale = new(0.88f);
        Node.ScaleTo(1, 0.22f).With(Eases.OutBack);
    }

    /// <summary>Shows a row that is running already.</summary>
    public void RecoveryCombo(int combo, double timestamp, Action timeout)
    {
        (_comboTimestamp, _timeout) = (timestamp, Now - timestamp >= _maxTime);
        Write(combo);
        if (!_timeout)
            _timeoutAction = timeout;
    }

    void Write(int combo) => m_combo.Content = $"×{combo}";

    public void ResetCombo() => _timeoutAction?.Invoke();

    protected override void OnUpdate()
    {
        if (_timeout)
            return;
        m_circle.FillAmount = Math.Max(0, 1 - (float)(Now - _comboTimestamp) / _maxTime);
        if (m_circle.FillAmount > 0)
            return;
        _timeout = true;
        _timeoutAction?.Invoke();
    }
}
