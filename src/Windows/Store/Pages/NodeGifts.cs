using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>The packs on the shelf, below those that cost less just now.</summary>
public sealed class NodeGifts : BaseBehaviour
{
    const int Draw = 1;
    const string Folder = "Blueprints/UI/Store/Packs/";

    [Bind("scroll/content")] readonly Node content = null!;

    readonly List<BasePackItem> items = [];

    protected override void OnEnabled()
    {
        Hear<List<AccountShopGiftPackModel>?>(VornaSwaggerProtocal.AccountShopGiftPackModels, _ => Show());
        Hear<AccountShopGiftPackRewardModel?>(VornaSwaggerProtocal.AccountShopGiftPackReceived, _ => Show());
        Hear<AccountShopGiftPackRewardModel?>(VornaSwaggerProtocal.AccountShopDailydraw, _ => Show());
    }

    protected override void Ask() => StoreLogic.Inst.RequestStoreGifts(false);

    public void Display()
    {
        Show();
        TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", "2");
    }

    void Show()
    {
        var packs = StoreLogic.Inst.Packs.Value ?? [];
        for (var place = 0; place < packs.Count; place++)
            ItemAt(place, packs[place].type == Draw).UpdateInfo(packs[place]);
        foreach (var left in items.Skip(packs.Count).ToArray())
            Remove(left);
    }

    BasePackItem ItemAt(int place, bool isDraw)
    {
        if (items.ElementAtOrDefault(place) is { } item)
        {
            if (item is DrawPackItem == isDraw)
                return item;
            Remove(item);
        }
        var made = Templates.Create(Folder + (isDraw ? "Draw" : "Normal"), content)!.GetComponent<BasePackItem>()!;
        made.Node.Name = isDraw ? "item_draw" : "item_normal";
        made.Node.SiblingIndex = place + 1;
        items.Insert(place, made);
        return made;
    }

    void Remove(BasePackItem item)
    {
        items.Remove(item);
        item.Node.DestroyNow();
    }
}
