namespace Vorna;

/// <summary>Offers that last for some days.</summary>
public sealed class TimeLimitedActivitiesLogic : SingletonTemplate<TimeLimitedActivitiesLogic>
{
    public void SendSkinGiftPackConfing()
    {
    }
}
