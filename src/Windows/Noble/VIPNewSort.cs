using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What the player hasn't looked at yet comes first, with a sign.</summary>
public sealed class VIPNewSort : Component
{
    [Bind] readonly List<Node> newObjects = [];

    static bool IsSeen(Node item) => PlayerPrefsUtil.GetBoolWithID("vip_" + item.Name, false, "_");

    protected override void OnCreated() => After(0, Refresh);

    public void Look(string key)
    {
        PlayerPrefsUtil.SetBoolWithID("vip_" + key, true, "_");
        Refresh();
    }

    void Refresh()
    {
        foreach (var item in newObjects.Where(static item => !IsSeen(item)).Reverse())
        {
            item.SetAsFirstSibling();
            item.FindBelow("New")?.SetActive(true);
        }
        foreach (var item in newObjects.Where(IsSeen))
        {
            item.SetAsLastSibling();
            item.FindBelow("New")?.SetActive(false);
        }
    }
}
