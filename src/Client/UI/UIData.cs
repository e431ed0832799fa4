using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a window is known by: its unique name and its template. <see cref="flag"/> names the window that it goes down with.</summary>
[StackTraceHidden]
public class UIData(string name, string path, string? dependName = null, bool otherFlag = false)
{
    public string name { get; } = name;

    public string path { get; } = path;

    public string? flag { get; } = dependName;

    public bool otherFlag { get; } = otherFlag;

    public UIKind Kind { get; init; }

    /// <summary>Whether it is all of that.</summary>
    public bool Is(UIKind kind) => (Kind & kind) == kind;

    public override string ToString() => name;

    /// <summary>Tells the window something while it is seen. Otherwise nobody hears of it.</summary>
    public void Tell(UIMessage message) => EventManager.Inst.dispatchUIEvents(this, message);

    /// <inheritdoc cref="Tell(UIMessage)"/>
    public void Tell<T>(UIMessage<T> message, T value) => EventManager.Inst.dispatchUIEvents(this, message, [value]);

    /// <inheritdoc cref="Tell(UIMessage)"/>
    public void Tell<T1, T2>(UIMessage<T1, T2> message, T1 first, T2 second) => EventManager.Inst.dispatchUIEvents(this, message, [first, second]);

    /// <summary>Each time it can show something else.</summary>
    internal virtual bool OpensWithSomething => false;

    internal virtual void Display(BaseUI window, object? arg) => window.Display();
}

/// <summary>A window that is opened with something. Its class is an <see cref="IOpensWith{TArg}"/> of the same type.</summary>
public sealed class UIData<TArg>(string name, string path, string? dependName = null, bool otherFlag = false) : UIData(name, path, dependName, otherFlag)
{
    /// <summary>For whoever opens it later.</summary>
    public UIOpening With(TArg arg) => new(this, arg);

    [Obsolete("Say what the window is opened with: null, if it may be nothing.", error: true)]
    public static implicit operator UIOpening(UIData<TArg> data) => new(data, null);

    internal override bool OpensWithSomething => true;

    internal override void Display(BaseUI window, object? arg)
    {
        if (window is IOpensWith<TArg> opened)
        {
            var given = arg is TArg some ? some : default!;
            if (!opened.TakesNow(given))
                return;
            window.Display();
            opened.Display(given);
            return;
        }
        Log.Error(Wiring.Fault($"{name} is opened with {typeof(TArg).Name}, but {window.GetType().Name} is no {nameof(IOpensWith<>)}<{typeof(TArg).Name}>"));
        window.Display();
    }
}

/// <summary>A window that is opened with something.</summary>
public interface IOpensWith<in TArg>
{
    /// <summary>Each time it is opened, when it stands there already: fills everything.</summary>
    void Display(TArg arg);

    /// <summary>Says no when he has to be done first with what it shows, which goes on. The window opens the next one itself, or nobody needs it any more.</summary>
    bool TakesNow(TArg arg) => true;
}

/// <summary>A window and what it is opened with.</summary>
public readonly record struct UIOpening
{
    internal UIOpening(UIData data, object? arg) => (Data, Arg) = (data, arg);

    public UIData Data { get; }

    public object? Arg { get; }

    public static implicit operator UIOpening(UIData data) => new(data, null);
}
