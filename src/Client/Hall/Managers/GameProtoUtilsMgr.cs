using Game.Proto;
using Vorna;
using Vorna.Engine;

namespace Game;

/// <summary>
/// Matches the newer requests to the hall with their answers: one of each kind is under way, and its answer goes to who waits for it.
/// What nobody waits for is dropped. A lost network ends all waiting.
/// </summary>
public sealed class GameProtoUtilsMgr : SingletonTemplate<GameProtoUtilsMgr>
{
    readonly Dictionary<int, GameProto.Entry> reqResp = [];
    readonly Dictionary<int, Action<int, object?>> reqCallBack = [];
    readonly Dictionary<int, ProtoMode> reqCallBackNew = [];

    public new void Init() => EventManager.Inst.lostNet += Forget;

    public void Uninit()
    {
        EventManager.Inst.lostNet -= Forget;
        Forget();
    }

    public void Forget()
    {
        reqResp.Clear();
        reqCallBack.Clear();
        reqCallBackNew.Clear();
    }

    /// <summary>On a new line to the hall no answer of the old one comes, but for what is asked there again.</summary>
    public void ForgetLine()
    {
        foreach (var entry in reqResp.Values)
        {
            if (!entry.OutlivesLine)
                RemoveData(entry);
        }
    }

    /// <param name="callback">Gets 1 and the value, or the code of a failure.</param>
    /// <param name="check">Nothing happens while the same question is under way; else the new one takes its place.</param>
    public void RequestData(GameProto.Entry entry, object? parameter, Action<int, object?>? callback, bool check)
    {
        if (!Begin(entry, check))
            return;
        if (callback != null)
            reqCallBack[entry.Id] = callback;
        entry.Request?.Invoke(parameter);
    }

    /// <summary>For a window, which may be gone when the answer comes. Without a parameter it only waits for the next answer that somebody else's question brings.</summary>
    public void RequestData(GameProto.Entry entry, object? parameter, Node target, Action<int, object?>? callback, bool check)
    {
        if (!Begin(entry, check))
            return;
        if (callback != null)
            reqCallBackNew[entry.Id] = new ProtoMode(target, callback);
        if (parameter != null)
            entry.Request?.Invoke(parameter);
    }

    bool Begin(GameProto.Entry entry, bool check)
    {
        if (reqResp.ContainsKey(entry.Id))
        {
            if (check)
                return false;
            RemoveData(entry);
        }
        reqResp[entry.Id] = entry;
        return true;
    }

    public void RemoveData(GameProto.Entry entry)
    {
        reqResp.Remove(entry.Id);
        reqCallBack.Remove(entry.Id);
        reqCallBackNew.Remove(entry.Id);
    }

    public void Response(int protoId, int code, object? payload)
    {
        if (!reqResp.Remove(protoId, out var entry))
            return;
        if (!reqCallBack.Remove(protoId, out var callback) && reqCallBackNew.Remove(protoId, out var bound))
        {
            if (bound.target.Alive() == null)
                return;
            callback = bound.callBack;
        }
        // Some answers also tell the player's own place, whoever asked.
        var value = code == 1 ? entry.Convert?.Invoke(payload) : null;
        callback?.Invoke(code, value);
    }

    public void ResponseConfig(int protoId, int code, object message)
    {
        if (code == 1)
            DynamicConfigFSMgr.Inst.InitConfigData(protoId, message);
    }

    sealed record ProtoMode(Node target, Action<int, object?> callBack);
}
