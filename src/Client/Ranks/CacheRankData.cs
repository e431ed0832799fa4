using Game.Proto;
using Vorna;
using Vorna.Engine;

namespace Game.Hall;

/// <summary>What the rankings have answered, as long as it is fresh. A lost line makes all of it old.</summary>
public sealed class CacheRankData
{
    /// <summary>Whoever asks again so soon after an answer waits for the one that is on its way.</summary>
    const double Pause = 5;

    /// <summary>After so many seconds without an answer a window shows what it has.</summary>
    const float LongestWait = 12;

    readonly Dictionary<int, double> timeCount = [];
    readonly Dictionary<int, object?> rankData = [];
    readonly Dictionary<int, Vorna.Timer> requestQueue = [];

    public void Init() => EventManager.Inst.lostNet += LostNet;

    public void UnInit()
    {
        EventManager.Inst.lostNet -= LostNet;
        LostNet();
    }

    public void LostNet()
    {
        timeCount.Clear();
        rankData.Clear();
        foreach (var waiting in requestQueue.Values)
            waiting.Stop();
        requestQueue.Clear();
    }

    /// <param name="updateTime">For so many seconds an answer is fresh; 0 asks anew.</param>
    /// <param name="callBack">Gets nothing when there is no answer.</param>
    /// <param name="failCallBack">The same question is on its way for somebody else.</param>
    public void GetData(GameProto.Entry entry, long updateTime, Action<object?> callBack, Action? failCallBack = null)
    {
        var isKnown = timeCount.TryGetValue(entry.Id, out var time);
        if (entry.Id == 0 || requestQueue.ContainsKey(entry.Id) && isKnown && Clock.RealTime < time + Pause)
        {
            failCallBack?.Invoke();
            return;
        }
        if (isKnown && updateTime > 0 && Clock.RealTime < time + updateTime && rankData.TryGetValue(entry.Id, out var known))
        {
            callBack(known);
            return;
        }
        Wait(entry.Id, callBack);
        GameProtoUtilsMgr.Inst.RequestData(entry, null, (code, answer) =>
        {
            if (!End(entry.Id))
                return;
            if (code != 1)
                UIManager.Inst.ToastSocketError(code, ToastDelayType.ShortDelay);
            else if (answer != null)
                (timeCount[entry.Id], rankData[entry.Id]) = (Clock.RealTime, answer);
            callBack(code == 1 ? answer : null);
        }, check: false);
    }

    void Wait(int id, Action<object?> callBack)
    {
        End(id);
        requestQueue[id] = Vorna.Timer.AddTimer(LongestWait, $"ranking {id}", ignorTimescale: true).OnCompleted(() =>
        {
            if (End(id))
                callBack(null);
        });
    }

    bool End(int id)
    {
        if (!requestQueue.Remove(id, out var waiting))
            return false;
        waiting.Stop();
        return true;
    }

    /// <summary>Something has changed that was known.</summary>
    public void UpdateData(GameProto.Entry entry, object? msg)
    {
        if (!requestQueue.ContainsKey(entry.Id) && rankData.ContainsKey(entry.Id))
            rankData[entry.Id] = msg;
    }
}
