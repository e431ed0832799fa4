using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The tabs of some windows of the rooms, as their protocols number them: a <see cref="TabGroup"/> with other words.</summary>
public sealed class ActiveOneGroup : Component
{
    readonly Listeners<int> onIdxChange = new();
    int? told;

    TabGroup Tabs => field ??= GetComponent<TabGroup>()!;

    protected override void OnCreated() => Tabs.OnValueChanged.Add(chosen => Tell(chosen.Tab.index));

    /// <summary>A tap on the one that is on is no news.</summary>
    void Tell(int idx)
    {
        if (idx == told)
            return;
        told = idx;
        onIdxChange.Invoke(idx);
    }

    public int GetActiveIdx() => Tabs.index;

    /// <summary>The one that is on stays so.</summary>
    public void SetIdx(int idx)
    {
        if (Tabs.selectedTab == null || Tabs.index != idx)
            Tabs.index = idx;
    }

    /// <summary>Tells those who hear it also when it was on already.</summary>
    public void SetIdxForce(int idx)
    {
        told = null;
        Tabs.index = idx;
    }

    public void AddIdxChange(Action<int> action) => onIdxChange.Add(action);
}
