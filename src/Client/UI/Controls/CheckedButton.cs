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
    [Bind] public SKColor? textShadowColor = null;
}

/// <summary>Colours of a label while its button can be pressed and while it can't.</summary>
public sealed class TextTransition
{
    public SKColor NormalColor = SKColors.White;
    public SKColor DisabledColor = SKColors.White;

    public SKColor Of(bool interactable) => interactable ? NormalColor : DisabledColor;
}

/// <summary>Pictures of a button while it can be pressed and while it can't.</summary>
public sealed class ImageTransition
{
    public Sprite? NormalImage = null;
    public Sprite? DisableImage = null;
}

/// <summary>A button with a sound, with looks for what the game says of it, and with parts that are only shown while it can be pressed.</summary>
public abstract class CheckedButton : Button
{
    [Bind] protected string soundPath = SoundDefine.click;
    [Bind] protected bool needplayerSound = true;
    [Bind] protected bool needCheckNetWork;
    [Bind] bool useActive;
    [Bind] List<Node> enableTargets = [];
    [Bind] List<Node> disableTargets = [];
    [Bind] Text? buttonText = null;
    [Bind] TextTransition? textTransition = null;
    [Bind] TextTransition? textEffectTransition = null;
    [Bind] Image? buttonImg = null;
    [Bind] ImageTransition? imageTransition = null;
    [Bind] List<ButtonState> m_buttonStates = [];

    ButtonStateEnum m_currentState;

    /// <summary>After each accepted click, also of a button that can't be pressed.</summary>
    public Listeners<ButtonStateEnum> onButtonClick { get; } = new();

    public override bool HasOwnSound => true;

    protected override void ShowState()
    {
        base.ShowState();
        OnInteractable(Interactable);
    }

    protected override void OnDestroyed()
    {
        onClick.Clear();
        onButtonClick.Clear();
    }

    /// <summary>Shows whether it can be pressed.</summary>
    public void OnInteractable(bool state)
    {
        if (useActive)
        {
            enableTargets.ForEach(node => node.SetActive(state));
            disableTargets.ForEach(node => node.SetActive(!state));
        }
        if (textTransition != null)
            buttonText?.Color = textTransition.Of(state);
        if (textEffectTransition != null && buttonText != null)
            ColourEffects(buttonText, textEffectTransition.Of(state));
        if (imageTransition != null)
            buttonImg?.Sprite = state ? imageTransition.NormalImage : imageTransition.DisableImage;
    }

    /// <summary>Outline and shadow, where the label has them.</summary>
    static void ColourEffects(Text label, SKColor colour)
    {
        if (label.OutlineColor != null)
            label.OutlineColor = colour;
        if (label.DropColor != null)
            label.DropColor = colour;
    }

    public ButtonStateEnum GetButtonState() => m_currentState;

    public void SetButtonState(ButtonStateEnum state)
    {
        m_currentState = state;
        foreach (var look in m_buttonStates.Where(look => look.normalColor == state))
        {
            if (look.sprite != null)
                GetComponent<Image>()?.Sprite = look.sprite;
            if (look.text is not { } label)
                continue;
            label.Color = look.textColor;
            if (look.textShadowColor is { } colour)
                ColourEffects(label, colour);
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (CanUse && !TakesTap())
            return;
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
        if (CanUse && IsActiveAndEnabled)
        {
            Tapped.Invoke(this);
            Act();
        }
        onButtonClick.Invoke(m_currentState);
    }
}

/// <summary>The sound of everything that is pressed.</summary>
public static class ClickSound
{
    public static void Play(string? path = null) => MusicManager.Inst.PlaySoundCleverly(string.IsNullOrEmpty(path) ? SoundDefine.click : path);
}
