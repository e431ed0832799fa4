using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The prizes for codes: one for the newcomer, one for each friend, and more for some of them together.</summary>
sealed class CodePrizes(InvitedFriends friends, Presents presents, Claims claims, Gifts gifts, HallPlans plans, ServerClock clock)
{
    /// <summary>How the client tells the prizes apart.</summary>
    const int Newcomer = 1, Each = 2, Together = 3;

    const int ToCome = 0, Waiting = 1, Taken = 2, Programme = 1;

    const string Welcomed = "invited";

    InvitationPlan Plan => friends.Plan;

    string Paid => $"friends in season {Plan.Season.At(clock.Today)?.Number}";

    static string Reached(int count) => $"{count} friends";

    /// <summary>Friends whose prize nobody has taken. What is too many for a season waits for the next one.</summary>
    int UnpaidOf(int player, int count) => Math.Max(0, Math.Min(count - claims.CountOf(player, "friends"), Plan.MostInSeason - claims.CountOf(player, Paid)));

    [Post(VornaSwaggerProtocal.AccountAcquisitionInfo)]
    public AccountAcquisitionInfoModel? Tell(ApiCall call)
    {
        if (!plans.Current.Invitation)
            return null;
        var (player, link, count) = (call.PlayerId, friends.InviterOf(call.PlayerId), friends.FriendsOf(call.PlayerId).Count);
        var isWelcomed = claims.CountOf(player, Welcomed) > 0;
        var unpaid = UnpaidOf(player, count);
        return new()
        {
            id = Programme,
            isShowInvite = true,
            isShowNew = !isWelcomed && (link != null || friends.IsNew(player)),
            inviteCode = friends.CodeOf(player),
            commitCode = link?.Code ?? "",
            inviteNum = count,
            endTimeSpan = uint.MaxValue,
            showEndTimeSpan = link != null ? uint.MaxValue : friends.EndOfNewness(player).ToUnixTimeSeconds(),
            giftPackModels =
            [
                ToModel(Newcomer, 0, 1, isWelcomed ? Taken : link?.Counts > 0 ? Waiting : ToCome, Plan.Newcomer),
                ToModel(Each, 0, unpaid, unpaid > 0 ? Waiting : ToCome, Plan.Each),
                .. Plan.Friends.Select(prize => claims.CountOf(player, Reached(prize.Key)) > 0 ? ToModel(Together, prize.Key, 1, Taken, prize.Value)
                    : ToModel(Together, prize.Key, 1, count >= prize.Key ? Waiting : ToCome, gifts.For(player, prize.Value))),
            ],
        };
    }

    AcquisitionGiftPackModel ToModel(int type, int node, int count, int status, List<Gift> prizes) => new()
    {
        type = type,
        nodeNum = node,
        giftPackNum = count,
        status = status,
        imageUrl = gifts.PictureOf(prizes[0]) ?? "",
        rewardModels = [.. gifts.Prizes(prizes).Select(static (prize, place) => new AcquisitionGiftPackRewardModel
        {
            rewardType = prize.rewardType,
            rewardValue = prize.rewardTypeValue,
            rewardCount = prize.rewardMinCount,
            rewardUrl = prize.rewardImgUrl,
            propType = prize.propType,
            rewardSort = place,
        })],
    };

    [Post(VornaSwaggerProtocal.InviteCodeCommit)]
    public Answer<bool> Enter(ApiCall call, InviteCodeCommitParamModel request) =>
        friends.Enter(call.PlayerId, request.inviteCode, request.boxId, call.Address) is { } refusal ? refusal : true;

    [Post(VornaSwaggerProtocal.AcquisitionReceiveReward)]
    public Answer<List<TreasureInfoModel>> Take(ApiCall call, AcquisitionReceiveRewardParamModel request)
    {
        var player = call.PlayerId;
        var count = friends.FriendsOf(player).Count;
        return request.type switch
        {
            Newcomer when friends.InviterOf(player) is { Counts: > 0 } => Give(player, Welcomed, 1, Plan.Newcomer),
            Each when UnpaidOf(player, count) is > 0 and var unpaid => GiveEach(player, unpaid),
            Together when count >= request.nodeNum && Plan.Friends.TryGetValue(request.nodeNum, out var prizes) => Give(player, Reached(request.nodeNum), 1, prizes),
            _ => Refusal.NotNow,
        };
    }

    /// <summary>The newcomer's prize, also by the other door.</summary>
    public Answer<List<TreasureInfoModel>> Welcome(int player) => Give(player, Welcomed, 1, Plan.Newcomer);

    Answer<List<TreasureInfoModel>> GiveEach(int player, int unpaid)
    {
        var (season, before) = (Paid, claims.CountOf(player, "friends"));
        if (!presents.Give(player, $"friends {before + 1} to {before + unpaid}", Reason.Invitation, Plan.Each.Select(gift => gift with { Count = gift.Count * unpaid }), out var got))
            return Refusal.NotNow;
        claims.Add(player, "friends", unpaid);
        claims.Add(player, season, unpaid);
        return got;
    }

    Answer<List<TreasureInfoModel>> Give(int player, string claim, int count, List<Gift> prizes)
    {
        if (!presents.Give(player, claim, Reason.Invitation, prizes, out var got))
            return Refusal.NotNow;
        claims.Add(player, claim, count);
        return got;
    }
}
