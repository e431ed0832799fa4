using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The tabs of some windows of the rooms, as their protocols number them: a <see cref="TabGroup"/> with other words.</summary>
public sealed class ActiveOneGroup : Component
{
    TabGroup Tabs => field ??= GetComponent<TabGroup>()!;

    public int GetActiveIdx() => Tabs.index;

    /// <summary>The one that is on stays so.</summary>
    public void SetIdx(int idx)
    {
        if (Tabs.selectedTab == null || Tabs.index != idx)
            Tabs.index = idx;
    }

    /// <summary>Tells those who hear it also when it was on already.</summary>
    public void SetIdxForce(int idx) => Tabs.index = idx;

    public void AddIdxChange(Action<int> action) => Tabs.OnValueChanged.Add(chosen => action(chosen.Tab.index));
}
