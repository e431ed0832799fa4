using VornaSwagger;

namespace Vorna;

/// <summary>What each month of the VIP levels brings.</summary>
public sealed class VIPLogic : SingletonTemplate<VIPLogic>
{
    public readonly BindProperty<List<VipSubscriptionConfigModel>> VipSubscriptionConfig = new();

    public void RequestVipSubscriptionConfigs() => VornaSwaggerApi.VipSubscriptionConfigs().Then(reply => VipSubscriptionConfig.Value = reply);
}
