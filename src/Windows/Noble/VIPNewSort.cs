using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What the player hasn't looked at yet comes first, with a sign.</summary>
public sealed class VIPNewSort : Component
{
    [Bind] readonly List<Node> newObjects = [];

    static bool IsSeen(Node item) => PlayerPrefsUtil.GetBoolWithID("vip_" + item.Name, false, "_");

    static BindProperty<List<VornaSwagger.VipSubscriptionConfigModel>> Offers => VIPLogic.Inst.VipSubscriptionConfig;

    protected override void OnCreated() => After(0, Refresh);

    protected override void OnEnabled()
    {
        Hear(Offers, CheckVersions);
        CheckVersions(Offers.Value);
    }

    /// <summary>Some of them belong to newer offers only.</summary>
    void CheckVersions(List<VornaSwagger.VipSubscriptionConfigModel>? configs) => newObjects.ForEach(static item => item.GetComponent<ActiveSceneNodeByVIPVersion>()?.Execute());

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
