using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Who has which VIP level.</summary>
sealed class Vips(Accounts accounts)
{
    [Post(VornaSwaggerProtocal.AccountVipInfo)]
    public AccountVipModel Info(ApiCall call) => accounts.Find(call.PlayerId) is { VipLevel: > 0 } player
        ? new() { isVip = true, vipId = player.VipLevel, isReceived = true }
        : new() { isReceived = true };
}
