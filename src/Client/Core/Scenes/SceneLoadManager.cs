using Vorna.Engine;

namespace Vorna;

/// <summary>Switches between login, hall and board game: first the managers that live only in one of them, then the state.</summary>
public static class SceneLoadManager
{
    static readonly AppStatic<State> state = new(static () => new State());

    public static Action<SceneStateType>? sceneLoaded
    {
        get => state.Value.Loaded;
        set => state.Value.Loaded = value;
    }

    public static void LoadScene(SceneStateType type)
    {
        if (!SceneLoader.Inst.Has(type))
        {
            Log.Error($"There is no scene {type}");
            return;
        }
        LoadDynamicManager(type);
        SceneLoader.Inst.currentState = type;
        SceneLoader.Inst.Step();
        sceneLoaded?.Invoke(type);
    }

    static void LoadDynamicManager(SceneStateType type)
    {
        var current = state.Value;
        foreach (var manager in current.Managers)
            manager.Destroy();
        current.Managers.Clear();

        var config = current.Config ??= AssetLoader.LoadNative<LDManagerConfig>("ManagerConfig/ManagerConfig") ?? new LDManagerConfig();
        if (config.dynamicsManager.FindLast(scene => scene.type == type) is not { } entry || Scene.Find("DynamicManager") is not { } parent)
            return;
        foreach (var name in entry.CommpomentsName)
        {
            if (TypeIndex.Component(name) is not { } component)
            {
                Log.Warning($"There is no manager {name}");
                continue;
            }
            var node = new Node(name, parent);
            current.Managers.Add(node);
            node.AddComponent(component);
        }
    }

    sealed class State
    {
        public readonly List<Node> Managers = [];
        public LDManagerConfig? Config;
        public Action<SceneStateType>? Loaded;
    }
}
