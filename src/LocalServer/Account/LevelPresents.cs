using System.Text.Json;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What new levels bring, once to each player who has reached them.</summary>
sealed class LevelPresents(ServerOptions options, Gifts gifts, Presents presents, Purse purse, Claims claims, Accounts accounts)
{
    sealed record LevelPresent(int Level, IReadOnlyList<Gift> Gifts)
    {
        public string Name => $"level {Level}";
    }

    static readonly JsonSerializerOptions fields = new() { IncludeFields = true };

    readonly List<LevelPresent> all = DataFile.Read<List<LevelPresent>>(options, "Store/levels.json") ?? [];

    [Post(VornaSwaggerProtocal.LevelRewardModelsNew)]
    public List<LevelRewardModel> List(ApiCall call) => [.. all.Select(present => new LevelRewardModel
    {
        level = present.Level,
        isReceived = claims.CountOf(call.PlayerId, present.Name) > 0,
        rewards = gifts.Prizes(gifts.For(call.PlayerId, present.Gifts)),
        rewardsJsonString = JsonSerializer.Serialize(gifts.Treasures(Inside(call.PlayerId, present)), fields),
    })];

    /// <summary>What lies in the chest of a level is the same whenever it is asked for.</summary>
    List<Gift> Inside(int player, LevelPresent present) => presents.Open(player, present.Gifts, present.Level, new Random(player * 1000 + present.Level));

    [Post(VornaSwaggerProtocal.LevelRewardReceive)]
    public Answer<bool> Receive(ApiCall call, LevelRewardGetV2ParamModel request)
    {
        if (all.Find(present => present.Level == request.level) is not { } present || accounts.Find(call.PlayerId)!.Level < present.Level
            || !purse.Give(call.PlayerId, present.Name, Reason.Level, Inside(call.PlayerId, present).Select(static gift => gift.Amount)))
            return Refusal.NotNow;
        claims.Add(call.PlayerId, present.Name);
        return true;
    }
}
