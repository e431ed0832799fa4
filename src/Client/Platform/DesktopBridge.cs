using System.Collections.Concurrent;
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a phone's system does for the game, as far as a computer can do it.</summary>
public sealed class DesktopBridge
{
    const string NoRobot = "{}";

    readonly ConcurrentDictionary<string, bool> unknown = new();

    /// <summary>Nothing covers a part of the window.</summary>
    public Rect GetRect() => Scene.Current.Root.Rect;

    public float GetBarHeights() => 0;

    /// <summary>No service asks here whether somebody is a person, so the answer comes at once.</summary>
    public void GeeTestVerify() => Loom.QueueOnMainThread(static () => AndroidCallReceive.GeetestRes(NoRobot));

    /// <summary>An ordinary program may send no pings. How long a connection takes says the same.</summary>
    public async void SendPing(string address)
    {
        var answer = Uri.TryCreate(address, UriKind.Absolute, out var door) ? await LineProbe.Ask(door) : new(Knock.Result.NoSuchName, default);
        EventManager.Inst.PingMessageReceived.Invoke(answer.Is == Knock.Result.Open ? string.Create(CultureInfo.InvariantCulture, $"{answer.Way.TotalMilliseconds:0} ms. Ping over.") : $"Ping ERROR: {answer.Is}");
    }

    /// <summary>The route takes rights that a player hasn't got.</summary>
    public void SendTraceRoute() => Loom.QueueOnMainThread(static () => EventManager.Inst.TraceRouteMessageReceived.Invoke("The route can't be read without special rights. Traceroute over."));

    /// <summary>No other program can be handed a text with a picture: the text is copied, and the folder of the picture is shown.</summary>
    public bool Share(string text, string? imagePath)
    {
        Clipboard.Text = text;
        return string.IsNullOrEmpty(imagePath) || File.Exists(imagePath) && Desktop.ShowFolder(Path.GetDirectoryName(imagePath)!);
    }

    /// <summary>Something that only a phone does. The log says it once.</summary>
    public void Ask(string function)
    {
        if (unknown.TryAdd(function, true))
            Log.Info($"Nothing answers to {function} on a computer");
    }
}

public sealed class SystemBridgeManager : SingletonTemplate<SystemBridgeManager>
{
    public DesktopBridge BridgeCtrl { get; } = new();
}
