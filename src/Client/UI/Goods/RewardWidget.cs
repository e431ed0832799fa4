using Game;
using Vorna.Engine;

namespace Vorna;

/// <summary>A thing that is given, won or sold, with its amount. It belongs to the template "Widgets/Reward".</summary>
public sealed class RewardWidget : Component
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node loading = null!;

    /// <param name="url">Needed only for what has no picture in the game.</param>
    /// <param name="assetId">Of a frame: for how many days it is lent; 0 for ever. Of a helper at bingo: which one it is.</param>
    public void Load(string? url, LocalAssetType assetType, int assetId, long count)
    {
        GameRewardsMgr.Inst.GetRewardSprite(icon, loading, url, assetType, count, assetId);
        txtNum.Content = RewardKind.Of(assetType).AmountOf(assetId, count);
    }

    /// <summary>For something that is sold: a tap on a skin, or on parts of one, shows what he would get.</summary>
    /// <param name="id">Which one of its kind.</param>
    public void Offer(string? url, LocalAssetType assetType, int id, int assetId, long count)
    {
        Load(url, assetType, assetId, count);
        GetComponent<Button>().AddClick(() => RewardWays.Look(assetType, id), true);
    }
}

/// <summary>Words for some rewards, and for short sums.</summary>
public static class RewardPicture
{
    /// <summary>The key of a chest's name.</summary>
    public static string ChestName(LocalAssetType type) => type switch
    {
        LocalAssetType.Chest1 => "chest_wood",
        LocalAssetType.Chest2 => "chest_silver",
        LocalAssetType.Chest3 => "chest_gold",
        _ => "chest_royal",
    };

    /// <summary>Whole thousands have no decimals.</summary>
    public static string Short(long count) => KestroHelper.ShortSum(count).Replace(".0", "", StringComparison.Ordinal);
}
