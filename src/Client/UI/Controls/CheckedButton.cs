using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the game says of a button, whether it can be pressed or not.</summary>
public enum ButtonStateEnum
{
    Normal = 0,
    Disable = 1,
}

/// <summary>The look of a button in one of those states.</summary>
public sealed class ButtonState
{
    [Bind] public ButtonStateEnum normalColor;
    [Bind] public Sprite? sprite = null;
    [Bind] public Text? text = null;
    [Bind] public SKColor textColor = SKColors.White;
}

/// <summary>A button with a sound, with looks for what the game says of it, and with parts that are only shown while it can be pressed.</summary>
public abstract class CheckedButton : Button
{
    [Bind] protected string soundPath = ClickSound.Usual;
    [Bind] protected bool needplayerSound = true;
    [Bind] protected bool needCheckNetWork;
    [Bind] bool useActive;
    [Bind] List<Node> enableTargets = [];
    [Bind] List<Node> disableTargets = [];
    [Bind] List<ButtonState> m_buttonStates = [];

    ButtonStateEnum m_currentState;

    /// <summary>After each accepted click, also of a button that can't be pressed.</summary>
    public Listeners<ButtonStateEnum> onButtonClick { get; } = new();

    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            base.Interactable = value;
            ShowTargets();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowTargets();
    }

    void ShowTargets()
    {
        if (!useActive)
            return;
        foreach (var node in enableTargets)
            node.SetActive(Interactable);
        foreach (var node in disableTargets)
            node.SetActive(!Interactable);
    }

    public ButtonStateEnum GetButtonState() => m_currentState;

    public void SetButtonState(ButtonStateEnum state)
    {
        m_currentState = state;
        foreach (var look in m_buttonStates.Where(look => look.normalColor == state))
        {
            if (GetComponent<Image>() is { } image && look.sprite != null)
                image.Sprite = look.sprite;
            look.text?.Color = look.textColor;
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (needplayerSound && CanUse)
            ClickSound.Play(soundPath);
        if (needCheckNetWork && Intel.NetworkReachability == NetworkReachability.None)
            UIManager.Inst.ToastByID("ids_toast_noNetError");
        else
            Accept();
    }

    /// <summary>The device has a network; what else must be there?</summary>
    protected abstract void Accept();

    protected void Click()
    {
        if (CanUse)
            onClick.Invoke();
        onButtonClick.Invoke(m_currentState);
    }
}

/// <summary>The sound of everything that is pressed.</summary>
public static class ClickSound
{
    public const string Usual = "Sound/click";

    public static void Play(string? path = null) => MusicManager.Inst.PlaySoundCleverly(string.IsNullOrEmpty(path) ? Usual : path);
}
