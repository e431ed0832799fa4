using Common;
using Vorna;

namespace Game;

/// <summary>What the hall server has switched on and configured.</summary>
public sealed class DynamicConfigFSMgr : SingletonTemplate<DynamicConfigFSMgr>
{
    public new void Init()
    {
    }

    public void Uninit()
    {
    }

    public bool GetFunctionOpenType(FunctionOpenType type) => false;
}
