using PelmarStore;
using VornaSwagger;

namespace Vorna;

/// <summary>The VIP subscription, and the skins that its higher levels bring.</summary>
public sealed class SkinScribeVIPModel : SingletonTemplate<SkinScribeVIPModel>
{
    public readonly AccountVIPInfo vipInfo = new();

    public readonly SubscribedSkins vip2 = new(), vip3 = new();

    /// <summary>The level of which the server told last.</summary>
    public VipType vipType { get; private set; }

    /// <param name="config">Null when the level brings no skins.</param>
    /// <param name="level">2 or 3; the first one brings none.</param>
    public void Take(SkinSubscribeConfigModel? config, VipType level)
    {
        if (level is not (VipType.Vip2 or VipType.Vip3))
            return;
        (level == VipType.Vip2 ? vip2 : vip3).Take(config);
        if (config != null)
            vipType = level;
        EventManager.Inst.UpdateVIPSkinSubscribeConfigs.Invoke();
    }
}
