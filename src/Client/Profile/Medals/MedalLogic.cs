using GameHall;
using Vorna.Engine;

namespace Vorna;

public sealed class MedalLogicData
{
    public Dictionary<int, List<MedalConfig>> MedalTypeConfigDic { get; } = [];

    public Dictionary<int, MedalConfig> MedalConfigDic { get; } = [];

    public Dictionary<int, WearedMedals> PlayerWearedDic { get; } = [];

    public Dictionary<int, MedalList> PlayerMedalDic { get; } = [];

    public MedalRanking Ranking { get; } = new();

    /// <summary>Medals of which the player has not been told yet.</summary>
    public List<int> MedalRedDotQueue { get; } = [];

    /// <summary>Those that came before the catalogue: nobody could say yet what they are called.</summary>
    public List<MedalReddotResponse> Unnamed { get; } = [];
}

/// <summary>The medals of all players, as far as they are known, and what the player does with his own.</summary>
public sealed class MedalLogic : SingletonLogic<MedalLogic, MedalLogicData>
{
    /// <summary>For so many seconds what is known is fresh.</summary>
    const double WEARED_MEDAL_THRESHOLD = 10, RANKING_THRESHOLD = 10;

    static int OwnId => PlayerData.Inst.id;

    MedalList? Own => GetMedalList(OwnId);

    // The catalogue

    /// <summary>Each month has medals of its own.</summary>
    public void SendMedalConfigRequestIfNotExist()
    {
        if (!LogicData.MedalConfigDic.Values.Any(static medal => medal.IsEventOpen))
            HallNet.Inst.SendMedalConfigRequest();
    }

    /// <summary>Those of the last month leave the lists, but may still be worn by somebody.</summary>
    public void OnResMedalConfigList(MedalConfigResponse reply)
    {
        LogicData.MedalTypeConfigDic.Clear();
        foreach (var config in reply.medalConfigs)
        {
            if (!LogicData.MedalTypeConfigDic.TryGetValue(config.medalType, out var known))
                LogicData.MedalTypeConfigDic[config.medalType] = known = [];
            LogicData.MedalConfigDic.TryAdd(config.medalConfigId, config);
            known.Add(config);
        }
        var unnamed = LogicData.Unnamed.ToArray();
        LogicData.Unnamed.Clear();
        foreach (var medal in unnamed)
            OnMedalReddotRes(medal);
    }

    public MedalConfig? GetMedalConfig(int medalId) => LogicData.MedalConfigDic.GetValueOrDefault(medalId);

    // What somebody has

    public void RequestMedalList(int playerId) => HallNet.Inst.SendMedalListRequest(playerId);

    public MedalList? GetMedalList(int playerId) => LogicData.PlayerMedalDic.GetValueOrDefault(playerId);

    /// <summary>Every medal of the catalogue has its place, also those that the player has not begun yet.</summary>
    public void OnResMedalList(MedalListResponse reply)
    {
        var list = ListOf(reply.Idx);
        list.Clear();
        (list.Star, list.IsWhole) = (reply.totalHonorValue, true);
        var values = new Dictionary<int, MedalCurrentValue>();
        foreach (var value in reply.medalCurrentValues)
            values[value.medalConfigId] = value;
        foreach (var (type, configs) in LogicData.MedalTypeConfigDic)
            foreach (var config in configs)
                list.Add(type, values.GetValueOrDefault(config.medalConfigId) ?? new MedalCurrentValue { medalConfigId = config.medalConfigId });
    }

    MedalList ListOf(int playerId)
    {
        if (!LogicData.PlayerMedalDic.TryGetValue(playerId, out var list))
            LogicData.PlayerMedalDic[playerId] = list = new MedalList();
        return list;
    }

    public MedalCurrentValue? GetSelfMedalValue(int medalId) => Own?.GetValue(medalId);

    public int GetSelfMedalStar() => Own?.Star ?? 0;

    // New medals

    public int GetAllAvailable() => Own?.AllValues.Count(static medal => medal.Available) ?? 0;

    public int GetTypeAvailable(int type) => Own?.GetTypeList(type).Count(static medal => medal.Available) ?? 0;

    /// <summary>The medals of events that run now.</summary>
    public List<MedalCurrentValue> GetActivityMedalAvailable() => Own?.GetTypeList(MedalRules.OfEvents).FindAll(static medal => medal.config.IsEventOpen) ?? [];

    /// <summary>The player has reached a level of a medal.</summary>
    public void OnMedalReddotRes(MedalReddotResponse res)
    {
        if (LogicData.MedalConfigDic.Count == 0)
        {
            LogicData.Unnamed.Add(res);
            SendMedalConfigRequestIfNotExist();
            return;
        }
        ListOf(OwnId).Add(GetMedalConfig(res.medalConfigId)?.medalType ?? 0, new MedalCurrentValue
        {
            medalConfigId = res.medalConfigId,
            medalLevel = res.medalLevel,
            medalCurrentValue = res.medalCurrentValue,
            expireTime = res.expireTime,
        });
        if (!LogicData.MedalRedDotQueue.Contains(res.medalConfigId))
            LogicData.MedalRedDotQueue.Add(res.medalConfigId);
        EventManager.Inst.OnReceivedMedalRedDot.Invoke(res.medalConfigId);
    }

    /// <summary>The player has seen the new medals of one kind.</summary>
    public void ClearRedDot(int type) => TellSeen(Own?.GetTypeList(type) ?? []);

    public void ClearRedDotSingle(int medalId) => TellSeen(GetSelfMedalValue(medalId) is { } medal ? [medal] : []);

    static void TellSeen(IEnumerable<MedalCurrentValue> medals) => HallNet.Inst.SendClearMedalRedDotRequest(
        [.. medals.Where(static medal => medal.Available).Select(static medal => new PlayMedalAnimation { medalConfigId = medal.medalConfigId, medalLevel = medal.medalLevel })]);

    public void OnMedalAnimationPlay(PlayMedalAnimationResponse reply)
    {
        var seen = reply.playMedalAnimations.ConvertAll(static medal => medal.medalConfigId);
        foreach (var medal in reply.playMedalAnimations)
            ListOf(OwnId).Add(GetMedalConfig(medal.medalConfigId)?.medalType ?? 0, new MedalCurrentValue { medalConfigId = medal.medalConfigId, playedAnimationLevel = medal.medalLevel });
        LogicData.MedalRedDotQueue.RemoveAll(seen.Contains);
        EventManager.Inst.OnResMedalClearRedDot.Invoke(seen);
    }

    // What is worn

    public static void PutOn(int medalId, int site) => HallNet.Inst.SendWearMedalRequest(medalId, site);

    public static void TakeOff(int medalId) => HallNet.Inst.SendUnwearMedalRequest(medalId);

    /// <summary>What is known comes as an event at once, and again when the server has answered.</summary>
    public WearedMedals? GetWearedMedals(int playerId, bool autoRequest, bool forceRequest = false)
    {
        var known = LogicData.PlayerWearedDic.GetValueOrDefault(playerId);
        if (autoRequest && (forceRequest || known == null || known.UpdateTime < Clock.RealTime - WEARED_MEDAL_THRESHOLD))
            HallNet.Inst.SendWearedMedalRequest(playerId);
        if (known != null)
            EventManager.Inst.OnResWearedList.Invoke(known, playerId);
        return known;
    }

    public void OnResWearedMedal(WearedMedalResponse reply)
    {
        if (!LogicData.PlayerWearedDic.TryGetValue(reply.Idx, out var worn))
            LogicData.PlayerWearedDic[reply.Idx] = worn = new WearedMedals();
        worn.InitWearedList(reply.medalInfoes, Clock.RealTime);
        LogicData.Ranking.Dress(reply.Idx, reply.medalInfoes);
        EventManager.Inst.OnResWearedList.Invoke(worn, reply.Idx);
    }

    public WearedMedals? GetSelfWearedMedals() => LogicData.PlayerWearedDic.GetValueOrDefault(OwnId);

    public bool IsWearedMyself(int medalId) => GetSelfWearedMedals()?.IsWeared(medalId) == true;

    /// <summary>From 1 to 3; behind them for a medal that the player doesn't wear.</summary>
    public int WearedSite(int medalId) => GetSelfWearedMedals()?.Find(medal => medal.medalConfigId == medalId)?.Site ?? WearedMedals.Sites + 1;

    // The ranking

    public MedalRanking GetMedalRanking()
    {
        if (LogicData.Ranking.UpdateTime < Clock.RealTime - RANKING_THRESHOLD)
            HallNet.Inst.SendMedalRankingRequest();
        EventManager.Inst.OnResMedalRankList.Invoke(LogicData.Ranking);
        return LogicData.Ranking;
    }

    public void OnMedalRankingRes(MedalRankResponse reply)
    {
        LogicData.Ranking.InitRanking(reply.medalRankItems, Clock.RealTime);
        EventManager.Inst.OnResMedalRankList.Invoke(LogicData.Ranking);
    }
}
