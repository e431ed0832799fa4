using System.Collections;
using System.Reflection;
using ChatRoom;

namespace Vorna.Tests;

/// <summary>Whoever listens to an event and is hidden must not go on listening: opened again, it would hear twice.</summary>
public sealed class LeakTests : IDisposable
{
    /// <summary>The screens on which everything else lies. Each has its own tests.</summary>
    static readonly UIData[] screens = [UIDataMgr.UILudo, UIDataMgr.UIStart, UIDataMgr.UIMain, UIDataMgr.UIChatRoom];

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Windows_leave_no_listeners()
    {
        TestClient.LogIn();
        TestApp.Run(2);
        var windows = typeof(UIDataMgr).GetFields().Select(field => field.GetValue(null)).OfType<UIData>()
            .Where(data => UIManager.HasTemplate(data) && !screens.Contains(data)).DistinctBy(data => data.name).ToList();
        var staying = new List<string>();
        foreach (var data in windows)
        {
            Cycle(data);
            var first = Listeners();
            Cycle(data);
            var second = Listeners();
            Cycle(data);
            // Something may begin to listen in the hall meanwhile. What a window leaves behind, it leaves each time.
            foreach (var (name, now) in Listeners())
                if (second.GetValueOrDefault(name, []) is var before && now.Length > before.Length && before.Length > first.GetValueOrDefault(name, []).Length)
                    staying.Add($"{data.name} leaves listeners to {name}: {string.Join(", ", now[before.Length..])}");
        }
        // Without what they are opened with, some say that they have nothing to show.
        WiringCheckAttribute.Take();
        Assert.True(staying.Count == 0, string.Join("\n", staying));
    }

    static void Cycle(UIData data)
    {
        try
        {
            UIManager.Inst.ShowUIForms(data);
        }
        catch (NullReferenceException)
        {
            // It is about something, and there is nothing here. It listens all the same.
        }
        TestApp.Run(0.4);
        UIManager.Inst.CloseUIForms(data, null, false);
        TestApp.Run(0.1);
    }

    /// <summary>Who hears each typed event, each bound value of the logics, and each named event.</summary>
    static Dictionary<string, string[]> Listeners()
    {
        var all = new Dictionary<string, string[]>();
        foreach (var field in typeof(EventManager).GetFields(BindingFlags.Instance | BindingFlags.Public))
            Add(field.Name, Handlers(field.GetValue(EventManager.Inst)));
        foreach (var data in new object[] { RoomLogic.Inst.LogicData, RoomMicLogic.Inst.LogicData, VideoFactory.Inst.LogicData, RoomGiftLogic.Inst.LogicData })
            foreach (var field in data.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
                Add($"{data.GetType().Name}.{field.Name}", field.GetValue(data)?.GetType().GetField("OnValueChanged")?.GetValue(field.GetValue(data)) as Delegate);
        var named = Hidden(typeof(EventManager), "events", null);
        foreach (DictionaryEntry one in (IDictionary)named.GetType().GetProperty("Value")!.GetValue(named)!)
            all[$"\"{one.Key}\""] = [.. ((IDictionary)Hidden(one.Value!.GetType(), "observers", one.Value)).Keys.Cast<object>().Select(static observer => observer.GetType().Name)];
        return all;

        void Add(string name, Delegate? handlers) =>
            all[name] = handlers == null ? [] : [.. handlers.GetInvocationList().Select(one => $"{one.Method.DeclaringType?.Name}.{one.Method.Name}")];
    }

    static object Hidden(Type type, string field, object? owner) => type.GetField(field, BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static)!.GetValue(owner)!;

    static Delegate? Handlers(object? typed) => typed?.GetType().GetField("handlers", BindingFlags.Instance | BindingFlags.NonPublic)?.GetValue(typed) as Delegate;
}
