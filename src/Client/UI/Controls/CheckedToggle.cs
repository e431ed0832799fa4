using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A toggle with a sound, which colours, shows and hides other things with its value.</summary>
public abstract class CheckedToggle : Toggle
{
    [Bind] string soundPath = ClickSound.Usual;
    [Bind] bool needplayerSound = true;
    [Bind] protected bool needCheckNetWork;
    [Bind] bool useColor;
    [Bind] SKColor enableColor = SKColors.White;
    [Bind] SKColor disableColor = SKColors.White;
    [Bind] Text? text = null;
    [Bind] Text? text2 = null;
    [Bind] List<Image> targetImage = [];
    [Bind] List<Node> enableObjects = [];
    [Bind] List<Node> inverseObjects = [];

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

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (needplayerSound && CanUse)
            ClickSound.Play(soundPath);
        if (Refusal() is { } toast)
            UIManager.Inst.ToastByID(toast);
        else
            base.OnPointerClick(pointer);
    }

    public void ChangeColor(bool on)
    {
        if (useColor)
        {
            var colour = on ? enableColor : disableColor;
            text?.Color = colour;
            text2?.Color = colour;
            foreach (var image in targetImage)
                image.Color = colour;
        }
        foreach (var node in enableObjects)
            node.SetActive(on);
        foreach (var node in inverseObjects)
            node.SetActive(!on);
    }

    protected static bool HasNoNetwork => Intel.NetworkReachability == NetworkReachability.None;
}

/// <summary>A toggle that can ask for the hall.</summary>
public sealed class DToggle : CheckedToggle
{
    [Bind] bool needCheckHallNet;

    protected override string? Refusal() =>
        needCheckNetWork && HasNoNetwork || needCheckHallNet && !HallNet.Inst.IsOpen() ? "ids_toast_noNetError" : null;
}

/// <summary>A toggle of the chat rooms.</summary>
public sealed class RToggle : CheckedToggle
{
    [Bind] string toastKey = "ids_toast_noNetError";
    [Bind] bool needCheckRoomNet;

    protected override string? Refusal()
    {
        if (needCheckNetWork && HasNoNetwork)
            return toastKey;
        if (!needCheckRoomNet || RoomNet.Inst.Authed)
            return null;
        RoomNet.Inst.Reconnect();
        return toastKey;
    }
}
