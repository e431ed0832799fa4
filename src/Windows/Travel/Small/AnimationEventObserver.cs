using Vorna.Engine;

namespace Vorna;

/// <summary>Tells the screen of the marks in an animation.</summary>
public sealed class AnimationEventObserver : Component
{
    protected override void OnCreated() => GetComponent<Animator>()?.onEvent.Add(OnReceiveMsg);

    public void OnReceiveMsg(string message) => EventManager.Invoke(EventEnum.TravelAnimationFrame, message);
}
