using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Vorna.Engine;

namespace Vorna;

/// <summary>A widget or a window that hears of bus events. What it hears when it is shown ends when it is hidden, what it hears in <c>OnCreated</c> when it goes.</summary>
public abstract class BaseBehaviour : Component
{
    /// <summary>Which classes want to know something.</summary>
    static readonly ConcurrentDictionary<Type, bool> asking = new();

    bool isAboutToAsk;

    /// <summary>
    /// What it wants to know from the server. It is asked by itself: when it is seen, also from behind another page, when it is opened for something
    /// else, when a day begins and when a line is back. Where something else makes old what it knows, it hears of it with <see cref="AskAgain"/>.
    /// </summary>
    protected virtual void Ask()
    {
    }

    /// <summary>At the end of the frame, and once for all who want it.</summary>
    protected internal void AskAgain()
    {
        if (isAboutToAsk || !IsLive || !Asks)
            return;
        isAboutToAsk = true;
        UIManager.Inst.After(0, () =>
        {
            isAboutToAsk = false;
            if (IsLive)
                Guard.Run(this, static one => ((BaseBehaviour)one).Ask(), nameof(Ask));
        });
    }

    protected sealed override void OnSeen()
    {
        if (!Asks)
            return;
        Hear(EventManager.Inst.DayBegan, AskAgain);
        Hear(EventManager.Inst.LineIsBack, AskAgain);
        AskAgain();
    }

    bool Asks => asking.GetOrAdd(GetType(), static type =>
        type.GetMethod(nameof(Ask), BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(BaseBehaviour));

    protected void Hear(string type, Action method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type, method, file, line);

    protected void Hear<T>(string type, Action<T> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type, method, file, line);

    protected void Hear<T, T2>(string type, Action<T, T2> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type, method, file, line);

    protected void Hear<T, T2, T3>(string type, Action<T, T2, T3> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type, method, file, line);

    protected void Hear<T, T2, T3, T4>(string type, Action<T, T2, T3, T4> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type, method, file, line);

    /// <summary>The event named after a command.</summary>
    protected void Hear<T>(Enum command, Action<T> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(command.ToString(), method, file, line);

    /// <summary>The event of a request that has failed.</summary>
    protected void HearError(string type, Action<string> error, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        HearNamed(type + "Error", error, file, line);

    /// <summary>For what changes by itself, such as the time that is left: soon, and then with each second until it is hidden.</summary>
    protected void EachSecond(Action show)
    {
        After(0, show);
        Hear(EventEnum.TIMEPASS, show);
    }

    /// <summary>Something has just ended. The server counts for a moment, so it is asked a little later, and not twice meanwhile.</summary>
    protected void AskSoon(Action ask)
    {
        const float counted = 2;
        if (!IsScheduled(ask.Method.Name))
            AfterIfSeen(counted, ask);
    }

    /// <summary>Ends a subscription before its time.</summary>
    protected void StopHearing(string type, Delegate method) => EndsHearing(type, method);

    void HearNamed(string type, Delegate method, string file, int line)
    {
        if (BeginsToHear(type, method, () => EventManager.RemoveEventBasic(type, this, method)))
            EventManager.AddEventBasic(type, this, method, file, line);
    }

    [StackTraceHidden]
    protected static void Bind(Button? button, Action method, bool clear = false) => button.AddClick(method, clear);

    /// <summary>For a button that lies where another one was: when it comes by itself, a tap that is on its way was meant for that one.</summary>
    protected static void ShowInstead(Button button, bool isThere)
    {
        if (isThere && !button.Node.ActiveSelf)
            Surprise.Note(button.Node);
        button.Node.SetActive(isThere);
    }

    protected static void UnBind(Button? button, Action method) => button?.onClick.Remove(method);

    protected static void Bind(Toggle? toggle, Action<bool> method) => toggle?.onChanged.Add(method);

    protected static void UnBind(Toggle? toggle, Action<bool> method) => toggle?.onChanged.Remove(method);

    protected static void Bind(InputField? input, Action<string> method) => input?.onChanged.Add(method);

    protected static void UnBind(InputField? input, Action<string> method) => input?.onChanged.Remove(method);
}
