using Vorna.Engine;

namespace Vorna;

/// <summary>Delayed calls and running values that go with a node.</summary>
public static class TimerManager
{
    // Marks the tweens started here, so that ending them all leaves the motion of windows alone.
    static readonly object mark = new();

    public static Tween DelayCall(Node sceneNode, float delayTime, Action callBack) => Tweens.Delay(delayTime, callBack).Named(mark).On(sceneNode);

    public static Tween DelayCallLoop(Node sceneNode, float delayTime, int loopCount, Action callBack)
    {
        var calls = Tweens.Sequence();
        for (var i = 0; i < loopCount; i++)
            calls.Append(Tweens.Delay(delayTime, callBack));
        return calls.Named(mark).On(sceneNode);
    }

    public static Tween LerpValue(Node sceneNode, float form, float to, float tiem, Action<float> onUpdate) =>
        Tweens.Value(form, to, tiem, onUpdate).With(Eases.Linear).Named(mark).On(sceneNode);

    /// <summary>Counts the seconds down that are left.</summary>
    public static Tween AddUpdate(Node sceneNode, float time, Action<float> onUpdate) => LerpValue(sceneNode, time, 0, time, onUpdate);

    public static void Cancel(Node sceneNode) => Tweens.Kill(sceneNode);

    public static void CancelLT(Tween? descr) => descr?.Kill();

    public static void CancelAll() => Tweens.Kill(mark);
}
