using VornaSwagger;

namespace Vorna;

/// <summary>What the box for prizes of invitations shows.</summary>
public sealed class UIPullNewUsersAwardData
{
    public TitleType titleType;
    public string content = "";
    public bool isShowEffect = true;

    /// <summary>Seconds until the box comes.</summary>
    public float delayShowUI;

    public Action? onCloseAction;

    /// <summary>Says whether the box may close. With it, the button is the only way out.</summary>
    public Func<bool>? onConfirmAction;

    /// <summary>Points that have just come.</summary>
    public double rewardAddAmount;

    public List<PullNewCommonAwardItem> rewardList = [];

    public UIPullNewUsersAwardData()
    {
    }

    public UIPullNewUsersAwardData(IEnumerable<RewardInfo>? rewards) => rewardList =
        [.. (rewards ?? []).Select(static reward => new PullNewCommonAwardItem(reward.rewardImage ?? "", reward.rewardCount, reward.isPhysicalReward, reward.priceDisplay))];

    public UIPullNewUsersAwardData(string? rewardImage, int count, bool isPhysicalReward, double priceDisplay) =>
        rewardList = [new PullNewCommonAwardItem(rewardImage ?? "", count, isPhysicalReward, priceDisplay)];

    public enum TitleType
    {
        Congratulations = 0,
        Welcome = 1,
    }
}

/// <param name="isPhysicalReward">It is play money for the shop.</param>
public sealed record PullNewCommonAwardItem(string rewardImage, int rewardCount, bool isPhysicalReward, double priceDisplay);
