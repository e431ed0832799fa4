using System.Collections;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A short effect: what is shown, where, when and for how long.</summary>
public sealed class VFXConfig
{
    /// <summary>Path of the template; without one <see cref="blueprint"/> is shown.</summary>
    public string res = "";

    public Node? blueprint;
    public Node parent = null!;

    /// <summary>The effect does not begin when this component is gone or hidden.</summary>
    public Component? invoker;

    public float Duration;
    public float Delay;

    /// <summary>Takes the copy from a pool and gives it back.</summary>
    public bool Recover = true;

    public float Size = 1;
    public Vector2 position;
    public bool isWorldPosition;
    public Action<Node>? startPlay;
    public Action? finishPlay;
}

/// <summary>Plays short effects. They end by themselves, also when what has started them is gone.</summary>
public static class VFXController
{
    public static void Trigger(Node parent, VFXConfig config, Component invoker)
    {
        (config.parent, config.invoker) = (parent, invoker);
        Trigger(config);
    }

    public static void Trigger(VFXConfig config) => MonoContext.Inst.StartRoutine(Play(config));

    static IEnumerator Play(VFXConfig config)
    {
        if (config.Delay > 0)
            yield return Wait.Seconds(config.Delay);
        if (config.invoker.Alive() is not { IsActiveAndEnabled: true } invoker)
            yield break;

        var owner = config.Recover ? (Component)MonoContext.Inst : invoker;
        var template = config.res.Length == 0 ? config.blueprint : AssetLoader.Load<Node>(config.res, owner);
        var copy = config.Recover ? SceneNodeAgent.FetchObject(config.parent, template, owner) : SceneNodeAgent.Instantiate(config.parent, template);
        if (copy == null)
            yield break;

        copy.Scale = new Vector2(config.Size);
        copy.Angle = 0;
        if (config.isWorldPosition)
            copy.Position = config.position;
        else
            copy.LocalPosition = config.position;

        if (config.startPlay != null)
            Guard.Run(copy.Name, config.startPlay, copy);
        if (config.Duration >= 0)
            yield return Wait.Seconds(config.Duration);
        if (config.finishPlay != null && invoker.Alive() is { IsActiveAndEnabled: true })
            Guard.Run(copy.Name, config.finishPlay);

        if (copy.Alive() == null)
            yield break;
        copy.SetActive(false);
        if (owner.Alive() != null)
            SceneNodeAgent.ReturnObject(owner, copy);
        else
            copy.Destroy();
    }
}
