using Vorna;

namespace Game;

/// <summary>Matches the newer requests to the hall with their answers.</summary>
public sealed class GameProtoUtilsMgr : SingletonTemplate<GameProtoUtilsMgr>
{
    public new void Init()
    {
    }

    public void Uninit()
    {
    }

    public void Response(int protoId, int code, object? payload)
    {
    }

    public void ResponseConfig(int protoId, int code, object message)
    {
        if (code == 1)
            DynamicConfigFSMgr.Inst.InitConfigData(protoId, message);
    }
}
