using VornaSwagger;

namespace Vorna;

public sealed partial class StoreLogic
{
    /// <summary>The player's royal level; nothing before it arrived.</summary>
    public AccountNobleModel? RoyalInfo { get => RoyalInfoCache.Value; set => RoyalInfoCache.Value = value; }

    readonly RoyalInfoData RoyalInfoCache = new();

    /// <param name="forceUpdate">Also when the server was asked a moment ago.</param>
    public void RequestRoyalInfo(bool forceUpdate)
    {
        if (RoyalInfoCache.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AccountNoble(null).Then(TakeRoyalInfo);
    }

    /// <summary>The player's own profile shows his level too.</summary>
    void TakeRoyalInfo(AccountNobleModel? reply)
    {
        var before = RoyalInfo?.level ?? 0;
        RoyalInfo = reply;
        if (reply != null && reply.level != before)
            LoginHttpRequest.Inst.RequestProfileInfo();
    }
}

sealed class RoyalInfoData : IUserData<AccountNobleModel>
{
    public override int RequestRate => 30;
}
