using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The nodes that the client expects to find, and its start.</summary>
public static class FirstScene
{
    /// <summary>The scene without a client that runs.</summary>
    public static Node Build()
    {
        Templates.Faulty = static faults => Wiring.Fault(faults);
        var root = new Node("GameMain", Scene.Current.Root);
        root.AddComponent<MonoContext>();
        _ = new Node("UICanvas", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        _ = new Node("DynamicManager", Scene.Current.Root);
        return root;
    }

    public static GameMain Open() => Build().AddComponent<GameMain>();
}
