using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

namespace Vorna.Engine;

/// <summary>
/// The tree that lives, and its frame. One call of <see cref="Step"/> is one frame; it needs no window, sound card or display.
/// </summary>
public sealed class Scene
{
    const double FixedStep = 0.02;
    const int MostFixedSteps = 5;

    static readonly AppStatic<Scene> current = new(() => new Scene());

    readonly HookList starts = new(nameof(Component.OnStarted));
    readonly HookList updates = new(nameof(Component.OnUpdate));
    readonly HookList lateUpdates = new(nameof(Component.OnLateUpdate));
    readonly HookList fixedUpdates = new(nameof(Component.OnFixedUpdate));
    readonly HookList pauses = new(nameof(Component.OnPaused));
    readonly HookList focuses = new(nameof(Component.OnFocused));
    readonly HookList quits = new(nameof(Component.OnQuit));
    readonly List<EngineObject> doomed = [];
    double fixedTime;

    Scene()
    {
        Root = new Node("Scene") { SizeDelta = new Vector2(1080, 1920) };
        Root.MakeRoot();
        Direction.Changed += Root.MarkMoved;
    }

    public static Scene Current => current.Value;

    /// <summary>The canvas: 1080 wide and as high as the window's shape asks.</summary>
    public Node Root { get; }

    public bool IsPaused { get; private set; }

    /// <summary>The first active node of a name.</summary>
    public static Node? Find(string name) => Current.Root.All().FirstOrDefault(node => node.ActiveInHierarchy && node.Name == name && node != Current.Root);

    /// <summary>The first active component of a class.</summary>
    public static T? FindComponent<T>() where T : Component =>
        Current.Root.All().Where(node => node.ActiveInHierarchy).SelectMany(node => node.Components).OfType<T>().FirstOrDefault(item => item.Enabled && !item.IsDestroyed);

    /// <summary>One frame after the clock has been moved on by hand.</summary>
    public void Step(double seconds = 1.0 / 60)
    {
        Clock.Advance(seconds);
        RunFrame();
    }

    /// <summary>One frame, without drawing.</summary>
    public void RunFrame()
    {
        Clock.NextFrame();
        Surprise.Follow(0, RunAll);
    }

    void RunAll()
    {
        FrameContext.RunQueued();

        starts.Run(static component => component.OnStarted(), before: static component => component.IsStarted = true);
        starts.RemoveStarted();
        RunFixedSteps();
        updates.Run(static component => component.OnUpdate(), static component => component.IsStarted);
        Routine.RunAll(Routine.Moment.Frame);
        ScheduledCalls.Run();
        Tweens.Run();
        lateUpdates.Run(static component => component.OnLateUpdate(), static component => component.IsStarted);
        LayoutRebuilder.Run();
        Surprise.LookUnderMouse();
        Routine.RunAll(Routine.Moment.EndOfFrame);
        DestroyDoomed();
    }

    void RunFixedSteps()
    {
        fixedTime += Clock.FrameTime;
        for (var steps = 0; fixedTime >= FixedStep; steps++)
        {
            if (steps == MostFixedSteps)
            {
                fixedTime = 0;
                return;
            }
            fixedTime -= FixedStep;
            fixedUpdates.Run(static component => component.OnFixedUpdate(), static component => component.IsStarted);
            Routine.RunAll(Routine.Moment.FixedStep);
        }
    }

    /// <summary>The computer went to sleep or woke up. While paused no frames run.</summary>
    public void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        pauses.Run(component => component.OnPaused(paused));
    }

    public void SetFocused(bool focused) => focuses.Run(component => component.OnFocused(focused));

    /// <summary>Ends the run: quit hooks of all components first, then the tree goes.</summary>
    public void Quit()
    {
        if (App.IsQuitting)
            return;
        App.IsQuitting = true;
        quits.Run(static component => component.OnQuit());
        foreach (var node in Root.Children.ToArray())
            node.DestroyNow();
    }

    internal void DestroyLater(EngineObject item) => doomed.Add(item);

    void DestroyDoomed()
    {
        for (var i = 0; i < doomed.Count; i++)
        {
            if (doomed[i] is Node node)
                node.DestroyNow();
            else
                ((Component)doomed[i]).DestroyNow();
        }
        doomed.Clear();
    }

    internal void Join(Component component)
    {
        foreach (var list in Lists)
        {
            if (list != starts || !component.IsStarted)
                list.Add(component);
        }
    }

    internal void Leave(Component component)
    {
        foreach (var list in Lists)
            list.Remove(component);
    }

    /// <summary>Finds out on a worker what the classes of a template can do: looking through a class takes longest the first time.</summary>
    internal static void Prepare(Node template)
    {
        foreach (var component in template.All().SelectMany(static node => node.Components))
        {
            HookList.Prepare(component.GetType());
            // The first screen of all comes soonest when nothing else is done.
            if (Clock.Frame > 0)
                ReadyCode.Prepare(component.GetType());
        }
    }

    HookList[] Lists => field ??= [starts, updates, lateUpdates, fixedUpdates, pauses, focuses, quits];

    /// <summary>The live components whose class has a hook, in order of creation.</summary>
    sealed class HookList(string hook)
    {
        /// <summary>Which classes have which hook. It stays the same in every run.</summary>
        static readonly Dictionary<string, ConcurrentDictionary<Type, bool>> known = new string[]
        {
            nameof(Component.OnUpdate), nameof(Component.OnLateUpdate), nameof(Component.OnFixedUpdate), nameof(Component.OnPaused), nameof(Component.OnFocused), nameof(Component.OnQuit),
        }.ToDictionary(static hook => hook, static _ => new ConcurrentDictionary<Type, bool>());

        /// <summary>Null for the one that every component counts as having: without a started hook it has started from the first frame on.</summary>
        readonly ConcurrentDictionary<Type, bool>? having = known.GetValueOrDefault(hook);

        readonly List<Component> members = [];
        Component[] round = [];

        public void Add(Component component)
        {
            if (!Has(component.GetType()))
                return;
            var at = members.Count;
            while (at > 0 && members[at - 1].Id > component.Id)
                at--;
            members.Insert(at, component);
        }

        /// <summary>Each component starts once, so this list is short.</summary>
        public void RemoveStarted()
        {
            if (members.Count > 0)
                members.RemoveAll(static component => component.IsStarted);
        }

        public void Remove(Component component)
        {
            if (Has(component.GetType()))
                members.Remove(component);
        }

        public void Run(Action<Component> call, Predicate<Component>? condition = null, Action<Component>? before = null)
        {
            // Hooks may add and remove members, so each round goes over a copy.
            var count = members.Count;
            if (round.Length < count)
                round = new Component[count * 2];
            members.CopyTo(round);
            for (var i = 0; i < count; i++)
            {
                var component = round[i];
                if (!component.IsLive || condition?.Invoke(component) == false)
                    continue;
                before?.Invoke(component);
                Guard.Run(component, call, hook);
            }
            Array.Clear(round, 0, count);
        }

        bool Has(Type type) => having == null || Has(having, type, hook);

        static bool Has(ConcurrentDictionary<Type, bool> having, Type type, string hook) => having.GetOrAdd(type, static (type, hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component), hook);

        public static void Prepare(Type type)
        {
            foreach (var (hook, having) in known)
                Has(having, type, hook);
        }
    }
}
