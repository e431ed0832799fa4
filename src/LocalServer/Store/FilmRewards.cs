using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What films are watched for: a ladder of rewards on each day, coins after a game, undos at the table, and parts of skins.</summary>
sealed class FilmRewards(Films films, Offers offers, HallPlans halls, Gifts gifts, Claims claims, Purse purse, ServerClock clock)
{
    const int ThisPlatform = 1;

    /// <summary>There are no banners here.</summary>
    static readonly AdType[] offered = [.. Enum.GetValues<AdType>().Except([AdType.None, AdType.Interstitial, AdType.Banner, AdType.Max])];

    int Multiple => Math.Max(1, halls.Current.Films?.Multiple ?? 1);

    string Ladder => $"film rewards {clock.Today}";

    string Coins => $"film coins {clock.Today}";

    string Undos => $"film undos {clock.Today}";

    string Parts => $"film parts {clock.Today}";

    [Post(VornaSwaggerProtocal.AdConfigNew)]
    public static AdConfigNewModel TellFilms() => new()
    {
        adIdConfig = [.. offered.Select(static type => new AdIdConfigNewModel { type = ThisPlatform, adType = (int)type, name = $"{type}", adId = $"vorna.film.{(int)type}" })],
    };

    // The ladder

    [Post(VornaSwaggerProtocal.AccountAdShopV2)]
    public AccountAdShopNewModel TellLadder(ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Ladder);
        var ladder = offers.Films.Ladder;
        return new()
        {
            canReceive = taken < ladder.Count,
            homeSwitch = halls.Current.Films != null && ladder.Count > 0,
            homeLevelLimit = halls.Current.Films?.Level ?? 0,
            isDouble = Multiple > 1,
            doubleRewardMultiple = Multiple,
            configModels = [.. ladder.Select((step, place) => new AdShopConfigNewModel
            {
                id = place + 1,
                level = place + 1,
                isReceived = place < taken,
                rewardModels = [.. step.Select(gift => new AdShopRewardConfigModel
                {
                    rewardType = (int)Gifts.TypeOf(gift),
                    rewardKey = gift.Id,
                    rewardUrl = gifts.PictureOf(gift),
                    rewardCount = gift.Count,
                })],
            })],
        };
    }

    [Post(VornaSwaggerProtocal.AdMobReceiveRewardV2)]
    public Answer<List<TreasureInfoModel>> Climb(AdShopReceiveRewardParamModel request, ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Ladder);
        if (taken >= offers.Films.Ladder.Count)
            return Refusal.SoldOut;
        if (!films.Take(call.PlayerId, request.uuId, AdType.AdMall))
            return Refusal.FilmNotWatched;
        return Give(call.PlayerId, Ladder, [.. offers.Films.Ladder[taken].Select(gift => gift with { Count = gift.Count * Multiple })]) is { } given ? given : Refusal.SoldOut;
    }

    List<TreasureInfoModel>? Give(int player, string what, IReadOnlyList<Gift> rewards) =>
        purse.Give(player, $"{what} {claims.Add(player, what)}", Reason.Film, rewards.Select(static gift => gift.Amount)) ? gifts.Treasures(rewards) : null;

    // Coins after a game

    [Post(VornaSwaggerProtocal.AccountAdGoldPopup)]
    public AccountAdGoldPopupModel OfferCoins(ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Coins);
        return new()
        {
            id = taken + 1,
            golds = offers.Films.Coins,
            isShow = halls.Current.Films != null && taken < offers.Films.Times && purse.BalanceOf(call.PlayerId).Coins < offers.Films.PoorBelow,
        };
    }

    [Post(VornaSwaggerProtocal.AdGoldPopupReceiveReward)]
    public Answer<List<TreasureInfoModel>> GiveCoins(AdGoldPopupRewardParamModel request, ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Coins);
        if (taken >= offers.Films.Times)
            return Refusal.SoldOut;
        if (!films.Take(call.PlayerId, request.uuId, AdType.Settle))
            return Refusal.FilmNotWatched;
        return Give(call.PlayerId, Coins, [new Gift { Kind = GoodsKind.Coins, Count = offers.Films.Coins }]) is { } given ? given : Refusal.SoldOut;
    }

    // Parts of skins

    [Post(VornaSwaggerProtocal.AccountAdFragmentReward)]
    public AccountAdFragmentRewardModel TellParts(ApiCall call) => new()
    {
        receiveNum = claims.CountOf(call.PlayerId, Parts),
        dailyNum = offers.Films.Parts.Count,
        isShow = halls.Current.Films != null,
    };

    [Post(VornaSwaggerProtocal.AddAdFragmentReward)]
    public Answer<AccountAdFragmentRewardModel> GiveParts(AddAdFragmentRewardParamModel request, ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Parts);
        if (taken >= offers.Films.Parts.Count)
            return Refusal.SoldOut;
        if (!films.Take(call.PlayerId, request.uuId, AdType.Fragment))
            return Refusal.FilmNotWatched;
        if (Give(call.PlayerId, Parts, [offers.Films.Parts[taken]]) is not { } rewards)
            return Refusal.SoldOut;
        var answer = TellParts(call);
        answer.rewardModels = rewards;
        return answer;
    }

    // Undos

    [Post(VornaSwaggerProtocal.AccountAdUndo)]
    public AccountAdUndoModel TellUndos(ApiCall call) => new()
    {
        adUndoNum = (int)purse.CountOf(call.PlayerId, GoodsKind.FilmUndos),
        isShow = halls.Current.Films != null && claims.CountOf(call.PlayerId, Undos) < offers.Films.Undos,
    };

    [Post(VornaSwaggerProtocal.AddAdUndo)]
    public Answer<AccountAdUndoModel> GiveUndo(AddAdUndoParamModel request, ApiCall call)
    {
        var taken = claims.CountOf(call.PlayerId, Undos);
        if (taken >= offers.Films.Undos)
            return new AccountAdUndoModel { adUndoNum = offers.Films.Undos, isDailyLimit = true };
        if (!films.Take(call.PlayerId, request.uuId, AdType.Undo))
            return Refusal.FilmNotWatched;
        return Give(call.PlayerId, Undos, [new Gift { Kind = GoodsKind.FilmUndos }]) == null ? Refusal.SoldOut : TellUndos(call);
    }
}
