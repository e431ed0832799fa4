using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What new levels bring, once to each player who has reached them.</summary>
sealed class LevelPresents(ServerOptions options, Gifts gifts, Purse purse, Claims claims, Accounts accounts)
{
    sealed record LevelPresent(int Level, IReadOnlyList<Gift> Gifts)
    {
        public string Name => $"level {Level}";
    }

    readonly List<LevelPresent> all = StoreFile.Read<List<LevelPresent>>(options, "levels.json") ?? [];

    [Post(VornaSwaggerProtocal.LevelRewardModelsNew)]
    public List<LevelRewardModel> List(ApiCall call) => [.. all.Select(present => new LevelRewardModel
    {
        level = present.Level,
        isReceived = claims.CountOf(call.PlayerId, present.Name) > 0,
        rewards = [.. gifts.Results(present.Gifts).Select(static gift => new JsonRewardTypeModel
        {
            rewardType = gift.rewardType,
            rewardTypeValue = gift.rewardId,
            rewardImgUrl = gift.rewardImgUrl,
            rewardFragmentImageUrl = gift.rewardSkinFragmentImageUrl,
            rewardMinCount = gift.rewardCount,
            rewardMaxCount = gift.rewardCount,
        })],
    })];

    [Post(VornaSwaggerProtocal.LevelRewardReceive)]
    public Answer<bool> Receive(ApiCall call, LevelRewardGetV2ParamModel request)
    {
        if (all.Find(present => present.Level == request.level) is not { } present || accounts.Find(call.PlayerId)!.Level < present.Level
            || !purse.Give(call.PlayerId, present.Name, Reason.Level, present.Gifts.Select(static gift => gift.Amount)))
            return Refusal.NotNow;
        claims.Add(call.PlayerId, present.Name);
        return true;
    }
}
