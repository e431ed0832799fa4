using Vorna.Engine;

namespace Vorna;

/// <summary>Hands what happens on its node on to what lies beneath the finger there.</summary>
public abstract class PassingOn : Component
{
    bool hasPassedEvent;

    protected virtual bool Takes(Node node, int rank) => true;

    /// <summary>Sends an event to each node that takes it, nearest first. One that comes back is not sent again.</summary>
    protected void Pass<T>(PointerEvent pointer, Action<T> send) where T : class
    {
        if (hasPassedEvent)
            return;
        hasPassedEvent = true;
        try
        {
            var hits = Pointer.Under(pointer.Position);
            for (var i = 0; i < hits.Count; i++)
            {
                if (hits[i] != Node && Takes(hits[i], i) && Pointer.Send(hits[i], send) && IsDone)
                    break;
            }
        }
        finally
        {
            hasPassedEvent = false;
        }
    }

    /// <summary>One receiver is enough.</summary>
    protected virtual bool IsDone => false;
}

/// <summary>Passes taps and drags on, to certain nodes or to all.</summary>
public sealed class PointerEventPass : PassingOn, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    [Bind] readonly List<Node> targets = [];

    protected override bool Takes(Node node, int rank) => targets.Count == 0 || targets.Contains(node);

    public void OnPointerClick(PointerEvent pointer) => Pass<IPointerClick>(pointer, handler => handler.OnPointerClick(pointer));

    public void OnBeginDrag(PointerEvent pointer) => Pass<IBeginDrag>(pointer, handler => handler.OnBeginDrag(pointer));

    public void OnDrag(PointerEvent pointer) => Pass<IDrag>(pointer, handler => handler.OnDrag(pointer));

    public void OnEndDrag(PointerEvent pointer) => Pass<IEndDrag>(pointer, handler => handler.OnEndDrag(pointer));
}

/// <summary>Passes touches on to the next few things beneath it; −1 for all.</summary>
public class TouchIgnore : PassingOn, IPointerClick, IPointerDown, IPointerUp
{
    [Bind] readonly int raycastMax = 2;

    protected override bool Takes(Node node, int rank) => raycastMax < 0 || rank < raycastMax;

    public void OnPointerClick(PointerEvent pointer) => Pass<IPointerClick>(pointer, handler => handler.OnPointerClick(pointer));

    public virtual void OnPointerDown(PointerEvent pointer) => Pass<IPointerDown>(pointer, handler => handler.OnPointerDown(pointer));

    public virtual void OnPointerUp(PointerEvent pointer) => Pass<IPointerUp>(pointer, handler => handler.OnPointerUp(pointer));
}

/// <summary>Passes taps on to the one thing right beneath it.</summary>
public sealed class TouchOne : PassingOn, IPointerClick
{
    protected override bool IsDone => true;

    public void OnPointerClick(PointerEvent pointer) => Pass<IPointerClick>(pointer, handler => handler.OnPointerClick(pointer));
}

/// <summary>Tells when a finger is put on its node and taken off.</summary>
public sealed class TouchItemEvent : Component, IPointerDown, IPointerUp
{
    public Action? OnPointeDown { get; set; }

    public Action? OnPointeUp { get; set; }

    public void OnPointerDown(PointerEvent pointer) => OnPointeDown?.Invoke();

    public void OnPointerUp(PointerEvent pointer) => OnPointeUp?.Invoke();
}

/// <summary>Tells of each step of a drag on its node.</summary>
public sealed class DragEvent : Component, IBeginDrag, IDrag, IEndDrag
{
    public Action<PointerEvent>? onBeginDrag { get; set; }

    public Action<PointerEvent>? onDrag { get; set; }

    public Action<PointerEvent>? onEndDrag { get; set; }

    public void OnBeginDrag(PointerEvent pointer) => onBeginDrag?.Invoke(pointer);

    public void OnDrag(PointerEvent pointer) => onDrag?.Invoke(pointer);

    public void OnEndDrag(PointerEvent pointer) => onEndDrag?.Invoke(pointer);
}
