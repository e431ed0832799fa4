using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

public enum TravelResLoadState
{
    None = 0,
    Loading = 1,
    Success = 2,
    Error = 3,
}

public enum TravelPlayerAnimationEnum
{
    Idle = 0,
    Run = 1,
    Hit = 2,
}

/// <summary>Figures that are fetched before they are shown.</summary>
public sealed class TravelPreloadResHandle
{
    public TravelResLoadState State;
    public int CarLv;
}

/// <summary>
/// Somebody on the road: a rider, and from some level on the car under him. What can't be loaded is never a gap; whoever has no picture of his car walks.
/// </summary>
public abstract class BaseTravelPlayer : BaseBehaviour
{
    protected const int OwnLevel = -1, WorstFault = 3;
    const string Walker = "Blueprints/Travel/Vorna/2000000/xiaoma_SkeletonData";

    [Bind] protected readonly Skeleton vornaSkeleton = null!;
    [Bind] protected readonly Skeleton carSkeleton = null!;

    TravelPlayerAnimationEnum _lastAni;
    TravelPreloadResHandle? _preloadResHandle;
    int preLoadLv = -1, wish;

    protected TravelCarConfig? CarConfig { get; private set; }

    protected int carShowLevel { get; private set; }

    protected int faultLv { get; private set; }

    protected TravelResLoadState loadState { get; private set; }

    protected TravelResLoadState preloadState { get; private set; }

    protected static bool IsInTravel => VornaTravelLogic.Inst.IsInTravel;

    protected static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    protected static TravelController? Controller => UITravel.Current?.Controller;

    protected bool IsDriving => Controller?.GetIsDriveCar(carShowLevel) == true;

    /// <summary>Where things sit on what is shown.</summary>
    protected TravelCarConfig? Shape => IsDriving && CarConfig is { } car ? car : Controller?.noCarConfig;

    /// <summary>Where a bomb meets what he drives, from the middle of it.</summary>
    public System.Numerics.Vector2 Mark => TravelCarConfig.Point(Shape?.bombCrosshairPos);

    protected virtual void OnPreloadStart()
    {
    }

    protected virtual void OnPreloadSuccess()
    {
    }

    protected virtual void OnPreloadError()
    {
    }

    /// <summary>A figure stands, with everything that belongs to it.</summary>
    protected virtual void OnActualLoadedRes()
    {
    }

    protected override void OnDestroyed()
    {
        (carShowLevel, preLoadLv) = (0, -1);
        CarConfig = null;
    }

    public int GetShowCarLv => carShowLevel;

    /// <param name="lv">−1 for that of the player.</param>
    public void SetAnimationCarLv(int lv) => carShowLevel = Math.Max(0, lv == OwnLevel ? Data.TravelCarLv : lv);

    /// <param name="faultLevel">−1 for that of the player.</param>
    public void SetFaultLv(int faultLevel) => faultLv = faultLevel == OwnLevel ? Data.carFaultLevel : faultLevel;

    // Fetching

    /// <returns>Null for somebody who walks: his figure is always there.</returns>
    public TravelPreloadResHandle? PreloadCarBundle(int lv, Action? callback)
    {
        if (!IsInTravel || Controller?.GetIsDriveCar(lv) != true)
        {
            callback?.Invoke();
            return null;
        }
        var former = _preloadResHandle;
        (preLoadLv, preloadState) = (lv, TravelResLoadState.Loading);
        if (former != null)
        {
            former.State = TravelResLoadState.Error;
            OnPreloadError();
        }
        var handle = _preloadResHandle = new TravelPreloadResHandle { State = TravelResLoadState.Loading, CarLv = lv };
        OnPreloadStart();
        AssetBundleManager.Inst.LoadAssetBundle<TravelCarBundle>(Data.GetTargetCarResId(lv), Node,
            car => AssetBundleManager.Inst.LoadAssetBundle<TravelVornaBundle>(ConfigOf(car.config).carType, Node, _ => Finish(TravelResLoadState.Success), _ => Finish(TravelResLoadState.Error)),
            _ => Finish(TravelResLoadState.Error));
        return handle;

        void Finish(TravelResLoadState state)
        {
            if (handle == _preloadResHandle)
            {
                (preloadState, _preloadResHandle) = (state, null);
                handle.State = state;
                if (state == TravelResLoadState.Success)
                    OnPreloadSuccess();
                else
                    OnPreloadError();
            }
            callback?.Invoke();
        }
    }

    static TravelCarConfig ConfigOf(JsonNode config) => config.Deserialize<TravelCarConfig>(Utils.JsonSerializerOptions) ?? new();

    // Showing

    public void PlayAnimation(TravelPlayerAnimationEnum action)
    {
        if (!IsInTravel || Controller == null)
            return;
        loadState = TravelResLoadState.Loading;
        // A car that nobody waits for any longer is no car, though it may still come.
        switch (preLoadLv == carShowLevel ? _preloadResHandle?.State ?? preloadState : TravelResLoadState.None)
        {
            case TravelResLoadState.Loading:
                return;
            case TravelResLoadState.Error:
                PlayFaultAnimation(action);
                return;
        }
        if (!IsDriving)
        {
            Walk(action);
            loadState = TravelResLoadState.Success;
            return;
        }
        var asked = ++wish;
        AssetBundleManager.Inst.LoadAssetBundle<TravelCarBundle>(Data.GetTargetCarResId(carShowLevel), carSkeleton.Node, car =>
        {
            var config = ConfigOf(car.config);
            AssetBundleManager.Inst.LoadAssetBundle<TravelVornaBundle>(config.carType, vornaSkeleton.Node, rider =>
            {
                if (asked == wish && !IsDestroyed && Controller != null)
                    Drive(action, config, car.skeData, rider.skeData);
            }, _ => Fail());
        }, _ => Fail());

        void Fail()
        {
            if (asked == wish && !IsDestroyed)
                PlayFaultAnimation(action);
        }
    }

    void Drive(TravelPlayerAnimationEnum action, TravelCarConfig config, string car, string rider)
    {
        CarConfig = config;
        (carSkeleton.Data, vornaSkeleton.Data) = (car, rider);
        WindowMotion.Show(vornaSkeleton.Node, true);
        WindowMotion.Show(carSkeleton.Node, true);
        Play(carSkeleton, GetAnimName(action, config, false));
        if (config.vornaIndex == 0)
            vornaSkeleton.Node.SetAsFirstSibling();
        else
            carSkeleton.Node.SetAsFirstSibling();
        vornaSkeleton.Node.AnchoredPosition = TravelCarConfig.Point(config.offset, 0);
        carSkeleton.Node.AnchoredPosition = TravelCarConfig.Point(config.offset, 1);
        Play(vornaSkeleton, GetAnimName(action, config, true));
        (loadState, _lastAni) = (TravelResLoadState.Success, action);
        OnActualLoadedRes();
    }

    void Walk(TravelPlayerAnimationEnum action)
    {
        wish++;
        CarConfig = null;
        vornaSkeleton.Data = Walker;
        WindowMotion.Show(vornaSkeleton.Node, true);
        carSkeleton.Node.SetActive(false);
        vornaSkeleton.Node.AnchoredPosition = System.Numerics.Vector2.Zero;
        Play(vornaSkeleton, GetAnimName(action, Controller!.noCarConfig, true));
        _lastAni = action;
        OnActualLoadedRes();
    }

    /// <summary>The car could not be loaded.</summary>
    void PlayFaultAnimation(TravelPlayerAnimationEnum action)
    {
        if (!IsInTravel || Controller == null)
            return;
        SetAnimationCarLv(0);
        Walk(action);
    }

    /// <summary>Only the rider moves in another way.</summary>
    protected void PlayHuman(TravelPlayerAnimationEnum action)
    {
        if (IsInTravel && loadState == TravelResLoadState.Success && Shape is { } config)
            Play(vornaSkeleton, GetAnimName(action, config, true));
    }

    /// <summary>A step begun under another name goes on from where it was.</summary>
    static void Play(Skeleton figure, string animation)
    {
        if (animation.Length > 0 && (figure.Animation != animation || !figure.IsPlaying))
            figure.Play(animation, loop: true, figure.Time);
    }

    protected string GetAnimName(TravelPlayerAnimationEnum action, TravelCarConfig config, bool forRider)
    {
        faultLv = Math.Clamp(faultLv, 0, WorstFault);
        if (forRider)
        {
            if (IsDriving)
                return action switch { TravelPlayerAnimationEnum.Idle => "idle", TravelPlayerAnimationEnum.Run => "drive", _ => "hit" };
            var kind = Math.Max(0, Data.GetTargetCarResId(carShowLevel) - VornaTravelData.CarResourceBase);
            return string.Create(CultureInfo.InvariantCulture, $"{(action switch { TravelPlayerAnimationEnum.Idle => "idle", TravelPlayerAnimationEnum.Run => "run", _ => "hit" })}{kind}");
        }
        var stands = action == TravelPlayerAnimationEnum.Idle || action == TravelPlayerAnimationEnum.Hit && _lastAni == TravelPlayerAnimationEnum.Idle;
        var damaged = stands ? config.destoryLvIdles : config.destoryLvRuns;
        return faultLv > 0 && damaged.Length > 0 ? damaged[Math.Min(faultLv, damaged.Length) - 1] : stands ? "idle" : "drive";
    }

    public void PauseAnimation() => vornaSkeleton.Speed = carSkeleton.Speed = 0;

    /// <summary>The rider holds still until he is shown anew.</summary>
    public void ResumeAnimation() => carSkeleton.Speed = 1;
}
