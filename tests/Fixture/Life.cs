using System.Collections;
using System.Reflection;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What lives in a window: to find what ends when another page covers it, and doesn't begin again when it comes back.</summary>
public static class Life
{
    /// <summary>Whatever is still there after this time isn't only an entrance.</summary>
    const double Entrance = 7;

    /// <summary>Who listens to what, what is done again and again, and the music.</summary>
    public static HashSet<string> Of(BaseUI window)
    {
        // A track that is still being read would count as silence.
        TestApp.Until(static () => Get(MusicManager.Inst, "wantedMusic") is "" || Music != "none");
        var now = Now(window.Node);
        TestApp.Run(Entrance, frame: 0.25);
        now.IntersectWith(Now(window.Node));
        return now;
    }

    /// <summary>How many effects are heard just now.</summary>
    public static int Sounds => ((ICollection)Get(Get(MusicManager.Inst, "m_soundSource")!, "once")!).Count;

    public static string Music => ((SoundSource)Get(MusicManager.Inst, "m_musicSource")!).IsPlaying ? MusicManager.Inst.CurrentBGMName : "none";

    static HashSet<string> Now(Node window)
    {
        var life = new HashSet<string>();
        foreach (var component in window.All().Where(static node => node.ActiveInHierarchy).SelectMany(static node => node.GetComponents<Component>()))
            foreach (var hearing in Get(component, "hearings") is { } hearings ? (IEnumerable)Get(hearings, "all")! : Array.Empty<object>())
                life.Add($"{component.GetType().Name} listens with {((Delegate)Get(hearing, "Handler")!).Method.Name}");
        foreach (var call in Running(typeof(Component).Assembly.GetType("Vorna.Engine.ScheduledCalls")!, "waiting").Where(static call => Get(call, "period") != null))
            Add(call, Get(call, "Name"));
        foreach (var routine in Running(typeof(Routine), "running"))
            Add(routine, Get(routine, "Source")!.GetType().Name);
        life.Add($"music: {Music}");
        life.Add($"asked before the game is closed: {GameWindow.StaysOpen != null}");
        return life;

        void Add(object work, object? name)
        {
            if (!(bool)Get(work, "IsOver")! && Get(work, "Owner") is Component { IsDestroyed: false } owner && IsIn(owner.Node))
                life.Add($"{owner.GetType().Name} goes on with {name}");
        }

        bool IsIn(Node? node) => node != null && (node == window || IsIn(node.Parent));
    }

    static IEnumerable<object> Running(Type type, string list) => ((IEnumerable)Get(Member(type, list, null)!, "Value")!).Cast<object>().ToArray();

    static object? Get(object owner, string name) => Member(owner.GetType(), name, owner);

    static object? Member(Type? type, string name, object? owner)
    {
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly;
        for (; type != null; type = type.BaseType)
        {
            if (type.GetField(name, All) is { } field)
                return field.GetValue(owner);
            if (type.GetProperty(name, All) is { } property)
                return property.GetValue(owner);
        }
        throw new MissingMemberException(name);
    }
}
