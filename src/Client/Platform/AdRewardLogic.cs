namespace Vorna;

public sealed class AdRewardLogic : SingletonTemplate<AdRewardLogic>
{
    public void AdBannerSwitchRequest()
    {
    }
}
