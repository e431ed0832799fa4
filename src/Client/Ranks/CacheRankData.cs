using Game.Proto;
using Vorna;
using Vorna.Engine;

namespace Game.Hall;

/// <summary>What the rankings have answered, as long as it is fresh. A lost line makes all of it old, and so does a new day or another player.</summary>
public sealed class CacheRankData
{
    /// <summary>After so many seconds without an answer a window shows what it has.</summary>
    const float LongestWait = 12;

    readonly Dictionary<int, (double Time, GameDay Day)> timeCount = [];
    readonly Dictionary<int, object?> rankData = [];

    /// <summary>Who waits for an answer that is on its way. A question is not asked twice: some prizes are told only once.</summary>
    readonly Dictionary<int, (Vorna.Timer Limit, Action<object?> CallBack)> requestQueue = [];

    public void Init()
    {
        EventManager.Inst.lostNet += Forget;
        EventManager.Inst.OnSwitchAccount += Forget;
    }

    public void UnInit()
    {
        EventManager.Inst.lostNet -= Forget;
        EventManager.Inst.OnSwitchAccount -= Forget;
        Forget();
    }

    void Forget()
    {
        timeCount.Clear();
        rankData.Clear();
        foreach (var waiting in requestQueue.Values)
            waiting.Limit.Stop();
        requestQueue.Clear();
    }

    /// <param name="updateTime">For so many seconds an answer is fresh; 0 asks anew.</param>
    /// <param name="callBack">Gets nothing when there is no answer.</param>
    public void GetData(GameProto.Entry entry, long updateTime, Action<object?> callBack)
    {
        if (requestQueue.TryGetValue(entry.Id, out var awaited))
        {
            requestQueue[entry.Id] = awaited with { CallBack = awaited.CallBack + callBack };
            return;
        }
        if (updateTime > 0 && timeCount.TryGetValue(entry.Id, out var told) && Clock.RealTime < told.Time + updateTime && told.Day == TimeHelper.Today && rankData.TryGetValue(entry.Id, out var known))
        {
            callBack(known);
            return;
        }
        var limit = Vorna.Timer.AddTimer(LongestWait, $"ranking {entry.Id}", ignorTimescale: true).OnCompleted(() => End(entry.Id, null));
        requestQueue[entry.Id] = (limit, callBack);
        GameProtoUtilsMgr.Inst.RequestData(entry, null, (code, answer) =>
        {
            if (!requestQueue.ContainsKey(entry.Id))
                return;
            if (code != 1)
                UIManager.Inst.ToastSocketError(code, ToastDelayType.ShortDelay);
            else if (answer != null)
                (timeCount[entry.Id], rankData[entry.Id]) = ((Clock.RealTime, TimeHelper.Today), answer);
            End(entry.Id, code == 1 ? answer : null);
        }, check: false);
    }

    void End(int id, object? answer)
    {
        if (!requestQueue.Remove(id, out var awaited))
            return;
        awaited.Limit.Stop();
        awaited.CallBack(answer);
    }

    /// <summary>Something has changed that was known.</summary>
    public void UpdateData(GameProto.Entry entry, object? msg)
    {
        if (!requestQueue.ContainsKey(entry.Id) && rankData.ContainsKey(entry.Id))
            rankData[entry.Id] = msg;
    }
}
