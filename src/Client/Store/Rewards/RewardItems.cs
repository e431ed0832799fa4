using GameHall;
using VornaSwagger;
using MailItem = Vorna.RewardDetailData.ItemType;

namespace Vorna;

/// <summary>
/// What the records of all features say about rewards, in the one form in which cards show them. Each family of records numbers its kinds anew.
/// </summary>
public static class RewardItems
{
    const int BingoCapsule = 4, BingoProp = 3;

    const long SecondsOfDay = 86_400;

    /// <param name="rewards">A list of rewards or a single one, whoever gives it.</param>
    public static List<GetObjectItem> Of(object? rewards) => [.. All(rewards).Where(static item => item.assetType != LocalAssetType.None)];

    static IEnumerable<GetObjectItem> All(object? rewards) => rewards switch
    {
        IEnumerable<Reward> list => list.Select(static reward => FromHall(reward.Type, reward.Num, reward.Id)),
        IEnumerable<SettleReward> list => list.Select(static reward => FromHall(reward.Type, reward.Num, reward.Id)),
        IEnumerable<RewardDetail> list => list.Select(static reward => FromHall(reward.Type, reward.Num, reward.Id)),
        IEnumerable<ReceiveReward> list => list.Select(static reward => FromHall(reward.itemType, reward.Count, 0)),
        IEnumerable<Common.CommonReward> list => list.Select(static reward => FromTravel(reward)),
        IEnumerable<RewardDetailData> list => list.Select(FromMail),
        IEnumerable<TreasureInfoModel> list => list.Select(static reward =>
            FromWeb(reward.rewardType, reward.rewardId, reward.rewardCount, reward.rewardImgUrl, reward.rewardSkinFragmentImageUrl, reward.rewardValueQuality, reward.rewardValueType,
                reward.propType)),
        IEnumerable<RewardResultModel> list => list.Select(static reward =>
            FromWeb(reward.rewardType, reward.rewardId, reward.rewardCount, reward.rewardImgUrl, reward.rewardSkinFragmentImageUrl, reward.rewardValueQuality, reward.rewardValueType,
                reward.propType)),
        IEnumerable<TravelFunRewardResultModel> list => list.Select(static reward =>
            FromWeb(reward.rewardType, reward.rewardId, reward.rewardCount, reward.rewardImgUrl, reward.rewardSkinFragmentImageUrl, reward.rewardValueQuality, reward.rewardValueType,
                reward.propType)),
        IEnumerable<JsonRewardTypeModel> list => list.Select(static reward =>
            FromWeb(reward.rewardType, reward.rewardTypeValue, reward.rewardMinCount, reward.rewardImgUrl, reward.rewardFragmentImageUrl, 0, reward.propType)),
        IEnumerable<GiftPackReward> list => list.Select(static reward => FromBingo(reward.rewardType, reward.propType, reward.rewardValue, LocalAssetType.DoubleExp)),
        MiniGameRewardModel reward => [FromBingo(reward.rewardType, reward.propType, reward.rewardCount, LocalAssetType.Exp)],
        PrizeWheelExchangeSkinModel reward => [PartsOf(reward.skinId, reward.skinFragmentCount, reward.skinFragmentImageUrl, reward.skinQuality)],
        UIGetParas sums => new GetObjectItem[]
        {
            new() { assetType = LocalAssetType.Coin, num = sums.gold },
            new() { assetType = LocalAssetType.Diamond, num = sums.diamond },
            new() { assetType = LocalAssetType.Exp, num = sums.exp },
            new() { assetType = LocalAssetType.DoubleExp, num = sums.ExperienceCapsule },
        }.Where(static item => item.num != 0),
        _ => [],
    };

    /// <summary>The number of a frame is for how many seconds it is lent, as in letters.</summary>
    static GetObjectItem FromHall(ItemType type, long count, int id) => type switch
    {
        ItemType.Skin or ItemType.SkinFragment => PartsOf(id, count),
        ItemType.Prop => new() { assetType = LocalAssetType.HeadFrame, id = id, num = 1, text = count >= SecondsOfDay ? Loan(count) : null },
        _ => new()
        {
            num = count,
            id = id,
            assetType = type switch
            {
                ItemType.Coin => LocalAssetType.Coin,
                ItemType.Jewel => LocalAssetType.Diamond,
                ItemType.Vip => LocalAssetType.Vip,
                ItemType.Exp => LocalAssetType.Exp,
                ItemType.ExpCapsule => LocalAssetType.DoubleExp,
                ItemType.BingoProp => LocalAssetType.Bingo,
                _ => LocalAssetType.None,
            },
        },
    };

    /// <summary>What stops, cars and stages of the journey bring.</summary>
    static GetObjectItem FromTravel(Common.CommonReward reward)
    {
        var id = (int)reward.itemId;
        return reward.Type switch
        {
            Common.ItemType.SkinFragmentNew => PartsOf(id, reward.Num, reward.imgUrl),
            _ when FromHall((ItemType)reward.Type, reward.Num, id) is { assetType: not LocalAssetType.None } known => known,
            // The road has more than the hall knows, and a shield has only its picture.
            _ => new() { assetType = (LocalAssetType)reward.Type, id = id, num = reward.Num, url = reward.imgUrl },
        };
    }

    static GetObjectItem FromWeb(int type, int id, long count, string? picture, string? partPicture, int quality, int valueType, int days = 0)
    {
        var kind = (LocalAssetType)type;
        if (kind == LocalAssetType.Frag)
            return PartsOf(id, count, partPicture is { Length: > 0 } ? partPicture : picture, quality);
        var isLent = days > 0 && kind != LocalAssetType.Bingo && !RewardKind.Of(kind).IsTime;
        return new() { assetType = kind, id = kind == LocalAssetType.Bingo ? valueType : id, num = count, url = picture, quality = quality, text = isLent ? Loan(days * SecondsOfDay) : null };
    }

    /// <summary>Stands in the place of the amount, so that nobody thinks it is his for ever.</summary>
    static string Loan(long seconds) => TimeHelper.TimeSpan(seconds, false, false, "0");

    static GetObjectItem FromBingo(int type, int prop, long count, LocalAssetType capsule) => new()
    {
        assetType = type switch { BingoCapsule => capsule, BingoProp => LocalAssetType.Bingo, _ => (LocalAssetType)type },
        id = prop,
        num = count,
    };

    /// <summary>What the record doesn't say, the skin itself knows.</summary>
    static GetObjectItem PartsOf(int skin, long count, string? picture = null, int quality = 0)
    {
        var known = ThemeManager.Inst.GetSkinConfig(skin);
        return new()
        {
            assetType = LocalAssetType.Frag,
            id = skin,
            num = count,
            url = picture is { Length: > 0 } ? picture : known?.fragmentImageUrl,
            quality = quality > 0 ? quality : known?.skinQuality ?? 1,
        };
    }

    // Letters

    /// <summary>What a server of later knows besides is shown by its picture.</summary>
    public static LocalAssetType KindOf(MailItem type) => Enum.IsDefined(type) ? NamedKindOf(type) : LocalAssetType.URL;

    // Every name has its row; numbers without a name never come here.
#pragma warning disable CS8524
    static LocalAssetType NamedKindOf(MailItem type) => type switch
    {
        MailItem.Coin => LocalAssetType.Coin,
        MailItem.Diamond => LocalAssetType.Diamond,
        MailItem.Prop => LocalAssetType.HeadFrame,
        MailItem.VIP1 or MailItem.VIP2 or MailItem.VIP3 => LocalAssetType.Vip,
        MailItem.Exp => LocalAssetType.Exp,
        MailItem.ExpCapsule => LocalAssetType.DoubleExp,
        MailItem.Skin => LocalAssetType.Skin,
        MailItem.SkinParts => LocalAssetType.Frag,
        MailItem.Bingo => LocalAssetType.Bingo,
        MailItem.ChatRoomGift => LocalAssetType.ChatGift,
        MailItem.VipRoomTicket => LocalAssetType.VipRoomTicket,
        MailItem.Crystal => LocalAssetType.TravelCrystal,
        MailItem.Energy => LocalAssetType.TravelStrength,
        MailItem.Emoji => LocalAssetType.URL,
    };
#pragma warning restore CS8524

    static GetObjectItem FromMail(RewardDetailData reward)
    {
        var kind = KindOf(reward.Type);
        if (kind == LocalAssetType.Frag)
            return PartsOf(reward.Id, reward.Num, reward.Url, reward.Quality);
        return new()
        {
            assetType = kind,
            id = reward.Id,
            num = kind == LocalAssetType.HeadFrame ? 1 : reward.Num,
            url = reward.Url,
            quality = reward.Quality,
            text = kind != LocalAssetType.HeadFrame ? null : reward.Num == 0 ? "" : Loan(reward.Num),
        };
    }

    // What follows

    /// <summary>Asks the server anew for what the rewards have changed.</summary>
    public static void Refresh(IReadOnlyCollection<GetObjectItem> items)
    {
        foreach (var renew in items.SelectMany(static item => RewardKind.Of(item.assetType).Renew).Distinct())
            renew();
    }
}
