using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells one listener each what happens to the field beside it.</summary>
public sealed class InputSelectEvents : Component
{
    Action? m_select, m_deSelect;
    Action<string>? m_submit;
    Action? m_cancel;

    protected override void OnCreated()
    {
        if (GetComponent<InputField>() is not { } input)
            return;
        input.onFocus.Add(() => m_select?.Invoke());
        input.onUnfocus.Add(() => m_deSelect?.Invoke());
        input.onSubmit.Add(text => m_submit?.Invoke(text));
        input.onCancel.Add(() => m_cancel?.Invoke());
    }

    public void SetInfos(Action? select, Action? deselect, Action<string>? submit = null, Action? cancel = null) =>
        (m_select, m_deSelect, m_submit, m_cancel) = (select, deselect, submit, cancel);

    protected override void OnDisabled() => SetInfos(null, null);
}

/// <summary>What was typed into the field beside it. Labels join Arabic letters themselves, so there is no second form of it.</summary>
public sealed class FixTextInput : Component
{
    public string EditText
    {
        get => GetComponent<InputField>()?.Content ?? "";
        set => GetComponent<InputField>()?.Content = value;
    }
}

/// <summary>Switches its label between two colours.</summary>
public sealed class FontColorSwap : Component
{
    [Bind] readonly SKColor m_normalColor = SKColors.White;
    [Bind] readonly SKColor m_highColor = SKColors.White;

    public void SwapColor(bool isHigh) => GetComponent<Text>()?.Color = isHigh ? m_highColor : m_normalColor;
}
