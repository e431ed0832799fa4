namespace Vorna;

/// <summary>A car that stands still, as on a photo.</summary>
public sealed class DisplayTravelPlayer : BaseTravelPlayer
{
    public void Load(int carLv, Action<bool>? callback) => PreloadCarBundle(carLv, () =>
    {
        if (IsDestroyed)
            return;
        SetAnimationCarLv(carLv);
        SetFaultLv(0);
        PlayAnimation(TravelPlayerAnimationEnum.Idle);
        PauseAnimation();
        callback?.Invoke(true);
    });
}
