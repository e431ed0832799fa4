using System.Collections;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's own car, with the signs above it: a better one can be bought, or it wants mending.</summary>
public sealed class MeTravelPlayer : BaseTravelPlayer
{
    const float ClickTime = 0.7f, AttackedTime = 0.8f, BeforeHit = 0.3f, HitTime = 1.5f, BombedTime = 1.16f, BeforeShield = 0.8f, PlaceX = 425;
    const int FirstRider = 2_000_001;

    [Bind] readonly AlphaGroup popups = null!;
    [Bind] readonly Button btnUpgrade = null!;
    [Bind] readonly Button btnRepair = null!;
    [Bind] readonly TravelTalk travelTalk = null!;
    [Bind] readonly Node goAttackedEffect = null!;
    [Bind] readonly Node goCarLoading = null!;
    [Bind("popups/btnUpgrade/txt_level")] readonly Text txtNextCar = null!;
    [Bind("popups/btnUpgrade/price/Text")] readonly Text txtNextCarPrice = null!;
    [Bind("popups/btnRepair/price/Text")] readonly Text txtRepairPrice = null!;
    [Bind("btnRepair/qipao")] readonly Image _imgRepairBubble = null!;

    /// <summary>How the sign of the mending looks, while it can be paid and while it can't.</summary>
    [Bind] readonly string spRepair = "";

    [Bind] readonly string spRepairGrey = "";

    bool _isUpgradeAnim, _isRepairAnim;
    double bombLands;
    ScheduledCall? _coWaitUpgrade, _coWaitRepair, _coPlayAttackedEffect;
    Routine? _coPlayEmotion;

    /// <summary>Who sits in the own car, by his drawing; 0 on foot.</summary>
    public int Rider => IsDriving && Shape is { } car ? car.carType - FirstRider + 1 : 0;

    public bool IsUpgradeOrRepairAnim => _isUpgradeAnim || _isRepairAnim;

    static bool IsOnTheWay => Data.TravelState is TravelState.Traveling or TravelState.Arriving;

    protected override void OnCreated()
    {
        Bind(btnUpgrade, static () => Controller?.OnClickUpgrade(false));
        Bind(btnRepair, static () =>
        {
            if (Data.GetCanRepair())
                Controller?.OnClickRepair(false);
            else
                UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_gold_cash_not_enough"));
        });
    }

    protected override void OnEnabled()
    {
        Hear<TravelFunCarConfigResponse>(MessageTypeV2.TravelFunCarConfigCmd, _ => UpdateCarUpgrade());
        Hear<FlushCurrentTravelResponse>(MessageTypeV2.FlushCurrentTravel, news =>
        {
            if (Data.SpotConfigs.Count > 0)
                travelTalk.SetCurrentCountry(Data.SpotAt(news.currentSpotId)?.Country ?? -1);
        });
    }

    protected override void OnPreloadStart() => ShowLoading(true);

    protected override void OnPreloadSuccess() => ShowLoading(false);

    protected override void OnPreloadError() => ShowLoading(false);

    public void ShowLoading(bool flag)
    {
        if (IsInTravel)
            goCarLoading.SetActive(flag);
    }

    public void ShowPopups(bool flag) => popups.Alpha = flag ? 1 : 0;

    public void ResetPosition() => Node.LocalPosition = Node.LocalPosition with { X = PlaceX };

    // Hit by a bomb

    /// <summary>The server has told of the damage already; it is seen when the bomb is down.</summary>
    public bool IsAboutToBeHit => Clock.RealTime < bombLands;

    /// <param name="perfect">No shield has stopped it.</param>
    public void PlayBombAttackedByOther(bool perfect, Action done)
    {
        if (UITravel.Current is not { Controller.pvpState: TravelPvpState.None, Effects: { } effects } screen)
        {
            UITravel.Current?.Shields.OnRefreshShield();
            done();
            return;
        }
        bombLands = Clock.RealTime + BombedTime;
        ShowTalk(false);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOMB_COMMING);
        After(BeforeShield, static () => MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_DEFEND), "shield sounds");
        After(BeforeShield - TravelEffects.Meets, () => effects.ShowShieldFX(!perfect, Node.LocalToWorld(Mark), Node), "shield");
        effects.Play("Bombed", BombedTime, Mark + new Vector2(0, -400) + (perfect ? Vector2.Zero : TravelEffects.ShieldTop), () =>
        {
            ShowTalk(true);
            done();
            ShakeMeLayer(null);
            if (perfect && screen.Controller.pvpState == TravelPvpState.None)
            {
                MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOOM);
                PlayAttackedEffect();
            }
            screen.Shields.OnRefreshShield();
        }, parent: Node);
    }

    /// <summary>With the road on which he is.</summary>
    public void ShakeMeLayer(Action? done) => TravelEffects.Shake(Node.Parent!, done);

    public void PlayAttackedEffect()
    {
        _coPlayAttackedEffect?.Cancel();
        goAttackedEffect.SetActive(false);
        goAttackedEffect.SetActive(true);
        _coPlayAttackedEffect = After(AttackedTime, () => goAttackedEffect.SetActive(false));
        _coPlayEmotion?.Stop();
        _coPlayEmotion = StartRoutine(PlayEmotion());
    }

    IEnumerator PlayEmotion()
    {
        if (!IsDriving || loadState == TravelResLoadState.Error)
            yield break;
        var car = carShowLevel;
        yield return Wait.Seconds(BeforeHit);
        if (car != carShowLevel)
            yield break;
        SetFaultLv(OwnLevel);
        if (IsOnTheWay)
        {
            PlayAnimation(TravelPlayerAnimationEnum.Run);
            PlayHuman(TravelPlayerAnimationEnum.Hit);
        }
        yield return Wait.Seconds(HitTime);
        if (car != carShowLevel)
            yield break;
        SetFaultLv(OwnLevel);
        if (IsOnTheWay)
            PlayAnimation(TravelPlayerAnimationEnum.Run);
    }

    public void StopEmotion()
    {
        if (_coPlayEmotion is not { IsOver: false } running)
            return;
        running.Stop();
        if (IsDriving && IsOnTheWay)
            PlayHuman(TravelPlayerAnimationEnum.Run);
    }

    // A better car, and mending

    public void PlayClickUpgradeAnim() => (_isUpgradeAnim, _coWaitUpgrade) = (true, Leave(btnUpgrade));

    public void FinishUpgradeAnim()
    {
        _isUpgradeAnim = false;
        UpdateCarState();
    }

    public void PlayClickRepairAnim() => (_isRepairAnim, _coWaitRepair) = (true, Leave(btnRepair));

    public void FinishRepairAnim()
    {
        _isRepairAnim = false;
        UpdateCarState();
    }

    ScheduledCall Leave(Button sign)
    {
        sign.Node.GetComponentInChildren<Animator>()?.SetTrigger("Click");
        // It takes no more taps, and goes in its colours.
        sign.Node.GetOrAddComponent<AlphaGroup>().BlocksTouches = false;
        return After(ClickTime, () => sign.Node.SetActive(false), sign.Node.Name);
    }

    public void UpdateCarState()
    {
        if (!IsInTravel || IsAboutToBeHit || Controller is not { pvpState: TravelPvpState.None } controller)
            return;
        ShowOffers();
        UpdateCarRepair();
        UpdateCarUpgrade();
        UITravel.Current?.Cars.UpdateCarList();
        UITravel.Current?.Progress.UpdateSpeed(false);
        controller.MoveSpeedChange();
    }

    /// <summary>What the signs cost. One that was tapped goes as it was.</summary>
    void ShowOffers()
    {
        if (IsUpgradeOrRepairAnim)
            return;
        if (Data.NextCarConfig is { } next)
        {
            btnUpgrade.About = next.carConfigId;
            txtNextCar.Content = TravelPart.Level(next.carConfigId);
            txtNextCarPrice.Content = RewardPicture.Short(next.needCrystalNum);
        }
        if (Data.IsNeedRepair)
            btnRepair.About = txtRepairPrice.Content = RewardPicture.Short(Data.GetRepairCrystalNum());
    }

    public void UpdateCarUpgrade()
    {
        if (IsUpgradeOrRepairAnim || Controller is not { pvpState: TravelPvpState.None })
            return;
        var can = Data.GetCanUpgrade(out _);
        Offer(btnUpgrade, can, ref _coWaitUpgrade);
        // One that is running would end for it.
        if (can && btnUpgrade.Node.ActiveInHierarchy && UITravel.Current is { CheckIn.IsOpen: false } && !TutorialController.Inst.InTheTutorial)
            TutorialController.Inst.StartTutorial(TutorialEnum.TravelUpgradeCar);
    }

    public void UpdateCarRepair()
    {
        if (IsUpgradeOrRepairAnim)
            return;
        _imgRepairBubble.Style = Data.GetCanRepair() ? spRepair : spRepairGrey;
        Offer(btnRepair, Data.IsNeedRepair, ref _coWaitRepair);
    }

    static void Offer(Button sign, bool isThere, ref ScheduledCall? leaving)
    {
        if (isThere)
        {
            leaving?.Cancel();
            leaving = null;
        }
        WindowMotion.Show(sign.Node, isThere, sign.Node);
    }

    public Node UpgradeButton => btnUpgrade.Node;

    /// <summary>Where the crystals fly that are paid.</summary>
    public Vector2 GetUpgradeBtnPos => btnUpgrade.Node.Position;

    public Vector2 GetRepairBtnPos => btnRepair.Node.Position;

    protected override void OnActualLoadedRes()
    {
        if (!IsInTravel || Shape is not { } config)
            return;
        // A lesson holds the sign in its hand.
        if (!UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            btnUpgrade.Node.AnchoredPosition = TravelCarConfig.Point(config.upgradeOffset);
        btnRepair.Node.AnchoredPosition = TravelCarConfig.Point(config.upgradeOffset);
        travelTalk.Node.AnchoredPosition = TravelCarConfig.Point(config.talkPos);
    }

    // What the rider says

    public void ShowTalk(bool show)
    {
        if (!Data.IsCompleteBeginner)
            return;
        if (show)
            travelTalk.OpenText();
        else
            travelTalk.CloseText();
    }

    public void ShowEmoji(bool show) => travelTalk.ShowEmoji(show);

    public void CloseAllTalk() => travelTalk.CloseAll();

    // How he is seen

    public void InitMePlayerSkeleton()
    {
        // Before the server has told what he drives nobody knows whether he walks.
        if (Data.TravelCarLv >= 0)
            PlayAnimation(IsOnTheWay && !Data.TravelInfo.IsReachTop ? TravelPlayerAnimationEnum.Run : TravelPlayerAnimationEnum.Idle);
    }

    public void CheckCarResFirstTime()
    {
        SetAnimationCarLv(OwnLevel);
        PreloadCarBundle(Data.TravelCarLv, () =>
        {
            if (!IsDestroyed)
                ShowOwnCar();
        });
    }

    public void ShowOwnCar()
    {
        SetAnimationCarLv(OwnLevel);
        ShowDamage();
    }

    public void ShowDamage()
    {
        SetFaultLv(OwnLevel);
        InitMePlayerSkeleton();
    }

    // Beginning anew

    public void SetDefaultCarState()
    {
        _isUpgradeAnim = _isRepairAnim = false;
        btnUpgrade.Node.SetActive(false);
        btnRepair.Node.SetActive(false);
        _coPlayAttackedEffect?.Cancel();
        goAttackedEffect.SetActive(false);
        StopEmotion();
        travelTalk.Reset();
        goCarLoading.SetActive(false);
    }

    /// <summary>The server has not answered: the signs come back.</summary>
    public void ResetWebsocketTimeout()
    {
        SetDefaultCarState();
        UpdateCarState();
    }
}
