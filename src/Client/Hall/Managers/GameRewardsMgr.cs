using Vorna;
using Vorna.Engine;

namespace Game;

/// <summary>The pictures of rewards: heaps of coins and diamonds by their number, and whatever has a picture of its own.</summary>
public sealed class GameRewardsMgr : SingletonTemplate<GameRewardsMgr>
{
    /// <summary>From so many on there is a larger heap in the picture.</summary>
    static readonly (long From, string Picture)[] coins = [(100_000, "coins-4"), (3_000, "coins-3"), (1_000, "coins-2")];

    static readonly (long From, string Picture)[] diamonds = [(100, "gems-3")];

    /// <param name="loading">Seen as long as the picture is on its way.</param>
    /// <param name="url">Needed only for what has no picture in the game.</param>
    /// <param name="helper">Which one of those that help at bingo.</param>
    public void GetRewardSprite(Image icon, Node loading, string? url, LocalAssetType type, long count, int helper = 0)
    {
        if (PackagedPictureOf(type, count, helper) is { } picture)
        {
            icon.Show(picture);
            loading.SetActive(false);
            return;
        }
        loading.SetActive(true);
        icon.LoadRewardIcon(url, type, onFinished: _ => loading.SetActive(false));
    }

    static Sprite? PackagedPictureOf(LocalAssetType type, long count, int helper) =>
        type == LocalAssetType.Bingo ? OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, helper) : PictureOf(type, count) is { } heap ? Pictures.Load($"Textures/Look/{heap}") : null;

    /// <summary>The heap of so many; null for a few, which have the usual picture of their kind.</summary>
    public static string? PictureOf(LocalAssetType type, long count) => (type switch
    {
        LocalAssetType.Coin => coins,
        LocalAssetType.Diamond => diamonds,
        _ => [],
    }).FirstOrDefault(heap => count >= heap.From).Picture;
}
