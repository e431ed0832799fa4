using System.Collections;
using System.Reflection;

namespace Vorna.Tests;

/// <summary>Who listens to what in the client: to find those who go on after their window or screen has gone.</summary>
public static class Listening
{
    static readonly Type[] logics = [.. typeof(EventManager).Assembly.GetTypes().Where(static type => type is { IsAbstract: false, BaseType: { IsGenericType: true } basis } && basis.GetGenericTypeDefinition() == typeof(SingletonLogic<,>))];

    /// <summary>
    /// Comes and goes three times, and names who listens once more after each. Something may begin to listen in the hall meanwhile; what somebody leaves
    /// behind, he leaves each time.
    /// </summary>
    public static IEnumerable<string> After(string what, Action comeAndGo)
    {
        comeAndGo();
        var first = Now();
        comeAndGo();
        var second = Now();
        comeAndGo();
        foreach (var (name, now) in Now())
            if (second.GetValueOrDefault(name, []) is var before && now.Length > before.Length && before.Length > first.GetValueOrDefault(name, []).Length)
                yield return $"{what} leaves listeners to {name}: {string.Join(", ", Added(now, before))}";
    }

    static List<string> Added(string[] now, string[] before)
    {
        var added = now.ToList();
        foreach (var known in before)
            added.Remove(known);
        return added;
    }

    /// <summary>Who hears each typed event, each bound value of the logics, and each named event.</summary>
    static Dictionary<string, string[]> Now()
    {
        var all = new Dictionary<string, string[]>();
        foreach (var field in typeof(EventManager).GetFields(BindingFlags.Instance | BindingFlags.Public))
            Add(field.Name, Handlers(field.GetValue(EventManager.Inst)));
        foreach (var data in logics.Select(static logic => logic.GetProperty("LogicData")!.GetValue(logic.BaseType!.GetProperty("Inst")!.GetValue(null))).OfType<object>())
            foreach (var (name, value) in ValuesOf(data))
                Add($"{data.GetType().Name}.{name}", Member(value, "OnValueChanged") as Delegate);
        var named = Hidden(typeof(EventManager), "events", null);
        foreach (DictionaryEntry one in (IDictionary)named.GetType().GetProperty("Value")!.GetValue(named)!)
            all[$"\"{one.Key}\""] = [.. ((IDictionary)Hidden(one.Value!.GetType(), "observers", one.Value)).Keys.Cast<object>().Select(static observer => observer.GetType().Name)];
        return all;

        void Add(string name, Delegate? handlers) =>
            all[name] = handlers == null ? [] : [.. handlers.GetInvocationList().Select(one => $"{one.Method.DeclaringType?.Name}.{one.Method.Name}")];
    }

    static object Hidden(Type type, string field, object? owner) => type.GetField(field, BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static)!.GetValue(owner)!;

    static Delegate? Handlers(object? typed) => typed?.GetType().GetField("handlers", BindingFlags.Instance | BindingFlags.NonPublic)?.GetValue(typed) as Delegate;

    static IEnumerable<(string Name, object? Value)> ValuesOf(object data)
    {
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public;
        foreach (var field in data.GetType().GetFields(All))
            yield return (field.Name, field.GetValue(data));
        foreach (var property in data.GetType().GetProperties(All).Where(static property => IsBound(property.PropertyType) && property.GetIndexParameters() is []))
            yield return (property.Name, property.GetValue(data));
    }

    static bool IsBound(Type type) => type.GetField("OnValueChanged") != null || type.GetProperty("OnValueChanged") != null;

    static object? Member(object? value, string name) => value?.GetType().GetField(name)?.GetValue(value) ?? value?.GetType().GetProperty(name)?.GetValue(value);
}
