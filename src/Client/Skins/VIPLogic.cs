namespace Vorna;

/// <summary>What the VIP levels bring.</summary>
public sealed class VIPLogic : SingletonTemplate<VIPLogic>
{
    public void RequestVipSubscriptionConfigs()
    {
    }
}
