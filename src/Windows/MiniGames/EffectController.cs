using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Short effects of one template, which end by themselves.</summary>
/// <typeparam name="T">The pool in which they wait.</typeparam>
/// <param name="owner">On whose behalf they are taken.</param>
/// <param name="lifeTime">Seconds.</param>
public sealed class EffectController<T>(Node template, Node parent, Component owner, float lifeTime) where T : SceneNodePool, new()
{
    const float Quick = 0.1f;

    readonly List<(Node Effect, double End)> activeEffects = [];

    public Node? PlayEffect()
    {
        var effect = SceneNodeAgent.FetchObject<T>(parent, template, owner);
        if (effect != null)
            activeEffects.Add((effect, Clock.Time + lifeTime));
        return effect;
    }

    /// <summary>Each frame.</summary>
    public void Update()
    {
        for (var i = activeEffects.Count - 1; i >= 0; i--)
        {
            if (Clock.Time >= activeEffects[i].End)
                Retire(i);
        }
    }

    /// <summary>What would lie under a new one at this place goes.</summary>
    /// <param name="room">How far apart two are at least, in width or in height.</param>
    public void MakeWay(Vector2 place, Vector2 room)
    {
        for (var i = activeEffects.Count - 1; i >= 0; i--)
        {
            var apart = Vector2.Abs(activeEffects[i].Effect.LocalPosition - place);
            if (apart.X < room.X && apart.Y < room.Y)
                Shrink(i);
        }
    }

    /// <summary>What is to be read here already.</summary>
    public Node? Near(Vector2 place, Vector2 room) => activeEffects.Find(active =>
    {
        var apart = Vector2.Abs(active.Effect.LocalPosition - place);
        return active.End > Clock.Time + Quick && apart.X < room.X && apart.Y < room.Y;
    }).Effect;

    /// <summary>The next one takes the place of all.</summary>
    public void MakeWay()
    {
        for (var i = 0; i < activeEffects.Count; i++)
            Shrink(i);
    }

    void Shrink(int index)
    {
        var (effect, end) = activeEffects[index];
        if (end <= Clock.Time + Quick)
            return;
        effect.ScaleTo(0, Quick);
        activeEffects[index] = (effect, Clock.Time + Quick);
    }

    public void ClearAllEffects()
    {
        while (activeEffects.Count > 0)
            Retire(activeEffects.Count - 1);
    }

    void Retire(int index)
    {
        activeEffects[index].Effect.SetActive(false);
        SceneNodeAgent.ReturnObject(owner, activeEffects[index].Effect);
        activeEffects.RemoveAt(index);
    }
}
