using Vorna.Engine;

namespace Vorna;

public sealed record PerFrameInstantiateData(Node blueprint, Node parent, Action<Node>? OnInstantiateSuccess = null);

/// <summary>Makes one copy in each frame, so that a long page appears without a stutter.</summary>
public sealed class PerFrameInstantiate : Component
{
    readonly Queue<PerFrameInstantiateData> queue = [];

    public void Add(PerFrameInstantiateData data) => queue.Enqueue(data);

    protected override void OnUpdate()
    {
        if (!queue.TryDequeue(out var data) || data.blueprint.IsDestroyed || data.parent.IsDestroyed)
            return;
        var copy = data.blueprint.Copy(data.parent);
        data.OnInstantiateSuccess?.Invoke(copy);
    }
}

public interface ICheckLoadedItem
{
    bool canCheck { get; set; }

    bool isLoaded { get; set; }
}

/// <summary>Tells when everything below its node has loaded.</summary>
public sealed class CheckLoadedAll : Component
{
    [Bind] Node? Loading = null;
    bool doing;

    public Action? OnLoadedCheckAll { get; set; }

    public void DoCheck()
    {
        if (doing)
            return;
        doing = true;
        Every(0.5f, 1, CheckAll, inTheDark: true);
        Loading?.SetActive(true);
    }

    public void CheckAll()
    {
        if (Node.GetComponentsInChildren<ICheckLoadedItem>().Any(item => item is { canCheck: true, isLoaded: false }))
            return;
        OnLoadedCheckAll?.Invoke();
        CloseCheck();
    }

    public void CloseCheck()
    {
        Loading?.SetActive(false);
        CancelScheduled();
        doing = false;
    }
}
