using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A toggle with a sound, which colours, shows and hides other things with its value.</summary>
public abstract class CheckedToggle : Toggle
{
    [Bind] string soundPath = SoundDefine.click;
    [Bind] bool needplayerSound = true;
    [Bind] protected bool needCheckNetWork;
    [Bind] bool useColor;
    [Bind] SKColor enableColor = SKColors.White;
    [Bind] SKColor disableColor = SKColors.White;
    [Bind] protected Text? text = null;
    [Bind] protected Text? text2 = null;
    [Bind] List<Image> targetImage = [];
    [Bind] List<Node> enableObjects = [];
    [Bind] List<Node> inverseObjects = [];

    public override bool HasOwnSound => true;

    /// <summary>What is said when it can't be changed now; null when it can.</summary>
    protected abstract string? Refusal();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        onChanged.Add(ChangeColor);
        ChangeColor(IsOn);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        onChanged.Remove(ChangeColor);
    }

    protected override void OnDestroyed() => onChanged.Clear();

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (needplayerSound && CanUse)
            ClickSound.Play(soundPath);
        if (Refusal() is { } toast)
        {
            UIManager.Inst.ToastByID(toast);
            return;
        }
        if (CanUse)
            Tapped.Invoke(this);
        Flip();
    }

    public void ChangeColor(bool on)
    {
        if (useColor)
        {
            var colour = on ? enableColor : disableColor;
            targetImage.ForEach(image => image.Color = colour);
            foreach (var label in new[] { text, text2 })
            {
                if (label != null)
                    Colour(label, colour, on);
            }
        }
        enableObjects.ForEach(node => node.SetActive(on));
        inverseObjects.ForEach(node => node.SetActive(!on));
    }

    protected virtual void Colour(Text label, SKColor colour, bool on) => label.Color = colour;

    protected static bool HasNoNetwork => Intel.NetworkReachability == NetworkReachability.None;
}

/// <summary>A toggle that can ask for the hall, and that colours outlines and shadows too.</summary>
public sealed class DToggle : CheckedToggle
{
    [Bind] bool needCheckHallNet;
    [Bind] bool useOutLine;
    [Bind] SKColor enableOutLineColor = SKColors.White;
    [Bind] SKColor disableOutLineColor = SKColors.White;
    [Bind] bool useShadow;
    [Bind] SKColor enableShadowColor = SKColors.White;
    [Bind] SKColor disableShadowColor = SKColors.White;

    protected override string? Refusal() =>
        needCheckNetWork && HasNoNetwork || needCheckHallNet && !HallNet.Inst.IsOpen() ? "ids_toast_noNetError" : null;

    protected override void Colour(Text label, SKColor colour, bool on)
    {
        base.Colour(label, colour, on);
        if (useOutLine)
            label.OutlineColor = on ? enableOutLineColor : disableOutLineColor;
        if (useShadow)
            label.DropColor = on ? enableShadowColor : disableShadowColor;
    }
}

/// <summary>A toggle of the chat rooms.</summary>
public sealed class RToggle : CheckedToggle
{
    [Bind] string toastKey = "";
    [Bind] bool needCheckRoomNet;
    [Bind] bool toastNoNet;

    protected override string? Refusal()
    {
        var toast = toastKey.Length > 0 ? toastKey : "ids_toast_noNetError";
        if ((needCheckNetWork || toastNoNet) && HasNoNetwork)
            return toast;
        if (!needCheckRoomNet || RoomNet.Inst.Authed)
            return null;
        RoomNet.Inst.Reconnect();
        return toast;
    }
}
