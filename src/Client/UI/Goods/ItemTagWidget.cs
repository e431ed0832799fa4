using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A moving tag on goods: hot, new, for a short time only.</summary>
public sealed class ItemTagWidget : Component
{
    Skeleton Tag => field ??= Node.GetOrAddComponent<Skeleton>();

    /// <param name="tag">Null for none.</param>
    public void UpdateTag(GoodsTagType? tag)
    {
        if (tag == null)
        {
            AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
            Node.SetActive(false);
            return;
        }
        AssetBundleManager.Inst.LoadAssetBundle<TagBundle>((int)tag, Node, bundle =>
        {
            (Tag.Data, Tag.Rests) = (bundle.dataAsset ?? "", true);
            Tag.Play(bundle.GetTagAnimation() ?? "", loop: true);
            Node.SetActive(true);
        });
    }
}
