using Game;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A traveller in a contest, with what his place would bring.</summary>
public sealed class TravelActivityRankItem : BaseBehaviour
{
    const int Side = 60, PrizeWidth = 100, LongestName = 16;
    const float Room = 466, Smallest = 0.63f;

    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind("txtName")] readonly EmojiText.EmojiText txtName = null!;
    [Bind("rtContainer/*")] readonly TravelRewardItem[] items = null!;
    [Bind] readonly RawImage imgMedal = null!;
    [Bind] readonly Text txtMedal = null!;

    public void LoadData(ChampionShipRankInfoModel line, ChampionShipConfigModel config, long total)
    {
        mark.Show(line.rankNo);
        if (line.accountId == PlayerData.Inst.id)
            head.ShowMe();
        else
            head.Show((int)line.accountId, line.headerUrl, 0);
        imgMedal.LoadUrl(config.propUrl, true, Side);
        txtMedal.Content = KestroHelper.ShortSum(total);
        var rewards = GetRewards(config, line.rankNo);
        // Up to the first prize; a long name is written smaller before it is cut.
        var room = Room - Math.Min(items.Length, rewards.Count) * PrizeWidth;
        txtName.Node.Parent!.Size = txtName.Node.Parent.Size with { X = room };
        txtName.OptimizeName(line.name ?? "", LongestName, maxWidth: room / Smallest);
        foreach (var (index, item) in items.Index())
            item.LoadData(rewards.ElementAtOrDefault(index));
    }

    static List<ChampionShipRewardModel> GetRewards(ChampionShipConfigModel config, int rank) =>
        config.rankRewardModels?.Find(prize => prize.minRank <= rank && rank <= prize.maxRank)?.rewards ?? [];
}

/// <summary>A thing that a place or a chest brings. A closed box tells what is in it.</summary>
public sealed class TravelRewardItem : BaseBehaviour
{
    [Bind] readonly Image imgIcon = null!;
    [Bind] readonly RawImage imgCorner = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text txtNum = null!;

    const int CornerSide = 40, SecondsOfDay = 86_400;

    ChampionShipRewardModel? shown;

    protected override void OnCreated() => Bind(GetComponent<Button>(), () =>
    {
        if (shown?.giftBoxRewards is { Count: > 0 } inside)
        {
            ShowContent(Node, [.. inside.Select(static thing => new ChampionShipRewardModel { rewardType = thing.propType, rewardUrl = thing.imageUrl, rewardValue = thing.rewardValue, count = thing.count, limitTime = thing.limitTime })]);
            TravelSellingPoints.ClickChampionshipBox();
        }
    });

    public void LoadData(ChampionShipRewardModel? reward)
    {
        shown = reward;
        Node.SetActive(reward != null);
        if (reward == null)
            return;
        var type = (LocalAssetType)reward.rewardType;
        // Also without one: the row was somebody else's, whose mark may still be on its way.
        imgCorner.LoadUrl(reward.tagImageUrl, true, CornerSide);
        GetComponent<Button>()!.Enabled = reward.giftBoxRewards is { Count: > 0 };
        GameRewardsMgr.Inst.GetRewardSprite(imgIcon, loading, reward.rewardUrl, type, reward.count);
        txtNum.Content = reward.giftBoxRewards is { Count: > 0 } ? ""
            : reward.limitTime > 0 ? TimeHelper.GetShortDurationString((double)reward.limitTime * reward.count)
            : type is LocalAssetType.HeadFrame or LocalAssetType.ChatEmotions or LocalAssetType.Medal ? "" : KestroHelper.OptimizeMoney(reward.count).Replace(".0", "");
    }

    /// <summary>A frame that is only lent says for how many days.</summary>
    static int ValueOf(ChampionShipRewardModel reward) =>
        reward.rewardType == (int)LocalAssetType.HeadFrame && reward.limitTime > 0 ? (int)(reward.limitTime / SecondsOfDay) : reward.rewardValue;

    /// <summary>A bubble with things, above what was tapped.</summary>
    public static void ShowContent(Node at, List<ChampionShipRewardModel>? rewards) => UIManager.Inst.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo
    {
        anchored = at.LocalToWorld(at.Rect.Centre),
        size = at.Size,
        rewards = [.. (rewards ?? []).Select(static reward => new RewardConfig { type = reward.rewardType, imgUrl = reward.rewardUrl, value = ValueOf(reward), count = (int)reward.count })],
    });
}
