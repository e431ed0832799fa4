using System.Globalization;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// What the player has, and how what he wins flies to it.
public sealed partial class UITravel
{
    const float OnButton = -24.82f, AboveButton = 112;
    const float AfterDrop = 0.4f, EnergyTime = 2.8f, OtherEnergyTime = 2, CrystalTime = 2, CountCrystals = 1, StarTime = 1.37f, StarRests = 1.03f, StarFlies = 0.33f, MedalTime = 0.55f, MedalEndTime = 1.5f,
        SmallIcon = 1, LargeIcon = 1.5f, TipTime = 3;

    const int MostEnergy = 10_000, CrystalDrops = 3;
    const string PlusEnergy = nameof(PlusEnergy);

    [Bind("Layout/Top/crystals")] readonly TravelCoinCustomDisplay coinCustomDisplay = null!;
    [Bind("Layout/Top/crystals/btn_add")] readonly Button btnCrystal = null!;
    [Bind("Layout/Top/node_base/star_entry/node_travel/text")] readonly Text txtTravelCoin = null!;
    [Bind("Layout/Top/node_base/star_entry/node_travel/star")] readonly Node rtStar = null!;
    [Bind("Layout/Top/node_base/star_entry/node_travel/star")] readonly Animator aniStar = null!;
    [Bind("Layout/Top/node_base/top_entry/shields")] readonly UITravelShields travelShields = null!;
    [Bind("Layout/Top/node_base/left_entry/store")] readonly Button btnStore = null!;
    [Bind("Layout/Top/node_base/left_entry/store/Tip")] readonly Node storeTip = null!;
    [Bind("Layout/Top/node_base/left_entry/store/Tip/txt_extra")] readonly Text txtExtraEnergy = null!;
    [Bind("Layout/SlotMachine/energy")] readonly Slider timeSlider = null!;
    [Bind("Layout/SlotMachine/energy/fill")] readonly Image energyBar = null!;
    [Bind("Layout/SlotMachine/energy/vfx")] readonly Node energyFlash = null!;
    [Bind("Layout/SlotMachine/energy/text")] readonly Text txtEnergy = null!;
    [Bind("Layout/SlotMachine/grow")] readonly Node goGrowEnergy = null!;
    [Bind("Layout/SlotMachine/grow/num")] readonly Text txtGrowEnergyNum = null!;
    [Bind("Layout/SlotMachine/grow/time")] readonly Text txtTime = null!;
    [Bind("Layout/SlotMachine/auto")] readonly Node goRemindAuto = null!;
    [Bind("Layout/SlotMachine/btn_spin/faces/cost/Img")] readonly Node imgPower = null!;
    [Bind("Layout/SlotMachine/btn_spin/TextPlusNum")] readonly Text txtPlusNum = null!;
    [Bind("Layout/SlotMachine/btn_spin/vfx")] readonly Node energyVfxInBtn = null!;

    public Vector2 StarPlace => rtStar.Position;

    bool hasSeenEnergy;
    long currentEnergy = -1;

    void InitCounters()
    {
        Bind(btnStore, static () =>
        {
            OpenStore(TravelStoreType.Energy);
            TravelSellingPoints.ClickSidePack(1, 0);
        });
        Bind(btnCrystal, static () => OpenStore(TravelStoreType.Crystal));
    }

    static void OpenStore(TravelStoreType page) => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStore, page);

    // Crystals, stars and shields

    public void OnRefreshCoin() => OnRefreshCoin(Data.GetProp(SlotMachineItemType.Crystal));

    public void OnRefreshCoin(long crystals)
    {
        coinCustomDisplay.PlayAnimation(crystals);
        meTravelPlayer.UpdateCarState();
        RedDotManager.Inst.NotifyAll(RedDotType.TravelCarCanUpdate);
    }

    public void OnRefreshStar() => txtTravelCoin.Content = TravelPart.Number(Data.GetProp(SlotMachineItemType.Star));

    public void OnRefreshShield() => travelShields.OnRefreshShield();

    void RefreshStepRewardRes()
    {
        OnRefreshCoin();
        OnRefreshShield();
        OnRefreshStar();
        Data.CheckUpLocalTopRate();
        OnRefreshEnergy();
    }

    // Energy

    public void UpdateEnergyUI(long current, long limit)
    {
        if (!hasSeenEnergy && !Tutorial.IsTutorialFinish(TutorialEnum.EnergyShow))
            current = 0;
        txtEnergy.Content = string.Create(CultureInfo.InvariantCulture, $"{(current >= MostEnergy ? "9,999+" : $"{current:N0}")} / {limit}");
        (timeSlider.Max, timeSlider.Value) = (Math.Max(1, limit), current);
        energyBar.Enabled = current > 0;
    }

    public void OnRefreshEnergy() => OnRefreshEnergy(Data.TravelEnergy);

    public void OnRefreshEnergy(TravelEnergy energy)
    {
        UpdateEnergyUI(energy.current, energy.limit);
        if (currentEnergy != -1 && currentEnergy < energy.current)
            FlashEnergy();
        currentEnergy = energy.current;
    }

    void FlashEnergy()
    {
        energyFlash.SetActive(false);
        energyFlash.SetActive(true);
    }

    public void UpdateEnergyView()
    {
        var energy = Data.TravelEnergy;
        var grows = energy.current < energy.limit;
        goGrowEnergy.SetActive(grows);
        if (grows)
            txtTime.Content = TimeLeft(energy.nextRestore / 1000 - TimeHelper.ServerSeconds);
        goRemindAuto.SetActive(!grows && TravelMachine.CanHold && Data.IsCompleteBeginner && travelController.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState);
    }

    static string TimeLeft(long seconds)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
        return left.ToString(left.TotalHours >= 1 ? @"hh\:mm\:ss" : @"mm\:ss", CultureInfo.InvariantCulture);
    }

    void ShowGrowEnergy(int add) => txtGrowEnergyNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_energy_in"), add);

    /// <summary>What will be left when the spin is paid.</summary>
    public void ShowFakeEnergy() => UpdateEnergyUI(Data.TravelEnergy.current - Data.CurrentRate * Data.basePower, Data.TravelEnergy.limit);

    public void PlayPlusEnergy(long old, long now, float delay, Action? done)
    {
        Tweens.Kill(PlusEnergy);
        var plus = txtPlusNum.Node;
        // While the reels turn by themselves another button lies over this one.
        var height = btnAutoTurnSlotMask.Node.ActiveSelf ? AboveButton : OnButton;
        (imgPower.Scale, plus.Scale, plus.AnchoredPosition) = (new(SmallIcon), new(0.6f), new(200, height));
        txtPlusNum.Content = string.Create(CultureInfo.InvariantCulture, $"+{now - old}");
        plus.SetActive(false);
        var from = Math.Max(0, old);
        var sequence = Tweens.Sequence();
        sequence.Pause(delay)
            .Append(imgPower.ScaleTo(LargeIcon, 0.3f).With(Eases.InOutBack)).Call(() => plus.SetActive(true))
            .Append(plus.ScaleTo(2, 0.366f).With(Eases.OutBack)).Call(() => plus.ScaleTo(1, 0.2f).Named(PlusEnergy))
            .Append(plus.MoveTo(new(5, height), 0.3f)).Call(() =>
            {
                plus.SetActive(false);
                imgPower.ScaleTo(SmallIcon, 0.15f).Named(PlusEnergy);
            })
            .Append(Tweens.Value(0, 1, 0.2f, part => UpdateEnergyUI(from + (long)((now - from) * (double)part), Data.TravelEnergy.limit)))
            .Call(() =>
            {
                OnRefreshEnergy();
                done?.Invoke();
            })
            .Named(PlusEnergy).On(Node);
    }

    public void PlayPlusEnergyFrom(long start, float delay) => PlayPlusEnergy(start, Data.TravelEnergy.current, delay, null);

    /// <summary>It came with something else, like a new car.</summary>
    void ShowWonEnergy()
    {
        if (currentEnergy >= 0 && currentEnergy < Data.TravelEnergy.current)
            PlayPlusEnergyFrom(currentEnergy, 0);
    }

    /// <summary>A newcomer sees it fill up when he is told of it.</summary>
    public void ShowEnergyFirst()
    {
        hasSeenEnergy = true;
        UpdateEnergyUI(0, Data.TravelEnergy.limit);
        PlayPlusEnergyFrom(0, 0);
    }

    public void ShowEnergyEffect(long old, long now, Action done) => ShowEnergyEffect("Energy", EnergyTime, old, now, done);

    /// <summary>Won at the board game or at bingo.</summary>
    public void ShowOtherEnergyEffect(long old, long now, Action done) => ShowEnergyEffect("OtherEnergy", OtherEnergyTime, old, now, done);

    void ShowEnergyEffect(string effect, float seconds, long old, long now, Action done)
    {
        effects.Play(effect, seconds, effects.MachineVfxPos, () =>
        {
            energyVfxInBtn.SetActive(false);
            done();
        });
        energyVfxInBtn.SetActive(true);
        PlayPlusEnergy(old, now, AfterDrop, null);
    }

    /// <summary>A raid was given up.</summary>
    void OnCancelMascotOrBombRes(CancelMascotOrBombResponse reply)
    {
        if (reply.Result == Common.OperateResult.Success)
            PlayPlusEnergy(Data.TravelEnergy.current - reply.Power, Data.TravelEnergy.current, AfterDrop, null);
    }

    void PopEnergyTip()
    {
        if (!TravelPayLogic.Inst.HasPayExtra(TravelStoreType.Energy, out var goods))
            return;
        txtExtraEnergy.Content = $"+{RewardPicture.Short(goods.firstCount)}";
        storeTip.SetActive(true);
        CancelScheduled(nameof(storeTip));
        After(TipTime, () => storeTip.SetActive(false), nameof(storeTip));
    }

    /// <summary>A pack that helps, and for whoever doesn't buy it at least a word.</summary>
    public void NotEnoughEnergy(Action done)
    {
        travelController.StopLoopSlotDirect();
        if (!TravelPayLogic.Inst.OutOfEnergyAction(GoOn))
            GoOn();

        void GoOn()
        {
            var sales = TravelPayLogic.Inst;
            if (!sales.IsEnergyOutBuy && sales.CheckHasActivePack())
                UIManager.Inst.ToastByID("ids_toast_travel_power_lack");
            else if (!sales.IsEnergyOutBuy)
                UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPowerLackJump);
            done();
        }
    }

    // What the reels drop

    public void ShowShieldEffect(long old, long now, Action? done) => travelShields.AniToNum(effects.Node, effects.Source.Position, (int)now, old == now, () =>
    {
        done?.Invoke();
        OnRefreshShield();
    });

    /// <summary>There is no room for another shield: it breaks, and energy comes of it.</summary>
    public void ShowFullShieldEffect(long old, long now, Action done) => ShowShieldEffect(Data.shieldMax, Data.shieldMax, () =>
    {
        done();
        FlashEnergy();
        PlayPlusEnergy(old, now, 0, null);
    });

    public void ShowCrystalDrop(int level, Action done)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        effects.Play($"Crystals{Math.Clamp(level, 0, CrystalDrops - 1) + 1}", CrystalTime, effects.MachineVfxPos, done, effect =>
        {
            effect.GetComponentInChildren<Particles>()?.Target = btnCrystal.Node;
            MusicManager.Inst.PlaySoundClip(level > 1 ? SoundDefine.TRAVEL_CRYSTAL_BIG : SoundDefine.TRAVEL_CRYSTAL_SMALL);
            After(CountCrystals, () => OnRefreshCoin(crystals), "crystals");
        });
    }

    public void ShowStarEffect(Vector2 start, bool isLong, Action? done)
    {
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STAR_POP);
        effects.Play("Star", StarTime, effects.Node.WorldToLocal(start), () =>
        {
            OnRefreshStar();
            aniStar.SetTrigger("Shake");
            done?.Invoke();
        }, star =>
        {
            star.GetComponentInChildren<Animator>()?.SetBool("IsLong", isLong);
            star.KillTweens();
            star.MoveWorldTo(rtStar.Position, StarFlies).After(StarRests);
        });
    }

    /// <summary>What a contest collects flies to its door.</summary>
    public void PlayActivityMedalGrow(string? url, Vector2 end) => PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Node, picture =>
        effects.Play("Medal", MedalTime, effects.MachineVfxPos, () => effects.Play("MedalGot", MedalEndTime, effects.Node.WorldToLocal(end)), medal =>
        {
            medal.GetComponent<VfxTravelActivityMedal>()!.Load(url, effects.Source.Position, end);
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_GATHER_CHAMPION_PROP);
        }));
}
