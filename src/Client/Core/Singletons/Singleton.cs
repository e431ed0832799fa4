using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The one component of its class. It is found in the scene, or added to the node "GameMain" when it is asked for the first time.
/// After the app has quit none is created any more: <see cref="Inst"/> can then be missing.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    static readonly AppStatic<State> state = new(() => new State());

    public static bool IsApplicationQuit => App.IsQuitting || state.Value.HasQuit;

    public static T Inst
    {
        get
        {
            var current = state.Value;
            if (current.Instance.Alive() == null && !IsApplicationQuit)
            {
                current.Instance = Scene.FindComponent<T>() ?? AddToRoot();
                current.Instance.Init();
            }
            return current.Instance!;
        }
    }

    /// <summary>Runs whenever <see cref="Inst"/> takes an instance: again for one that replaces a destroyed one.</summary>
    public virtual void Init()
    {
    }

    /// <summary>Does nothing; reaching the instance creates it.</summary>
    public void Dummy()
    {
    }

    protected override void OnDestroyed()
    {
        if (!IsApplicationQuit)
            state.Value.Instance = null;
    }

    protected override void OnQuit() => state.Value.HasQuit = true;

    static T AddToRoot()
    {
        var root = Scene.Find("GameMain") ?? throw new InvalidOperationException($"{typeof(T).Name}: the scene has no node \"GameMain\"");
        return root.AddComponent<T>();
    }

    sealed class State
    {
        public T? Instance;
        public bool HasQuit;
    }
}
