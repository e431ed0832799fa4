using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The energy that a spin takes, below the reels: how much there is, when more comes, and how what is won flies to it.</summary>
public sealed class SpinEnergy : TravelPart
{
    const float OnButton = -24.82f, AboveButton = 112, NearSide = 100, FarSide = 145, SmallIcon = 1, LargeIcon = 1.5f, AfterDrop = 0.4f, EnergyTime = 2.8f, ShieldTime = 3;
    public const float OtherEnergyTime = 2;
    const int MostEnergy = 10_000;
    const string PlusEnergy = nameof(PlusEnergy);

    [Bind("energy")] readonly Slider timeSlider = null!;
    [Bind("energy/fill")] readonly Image energyBar = null!;
    [Bind("energy/vfx")] readonly Node energyFlash = null!;
    [Bind("energy/text")] readonly Text txtEnergy = null!;
    [Bind("grow")] readonly Node goGrowEnergy = null!;
    [Bind("grow/num")] readonly Text txtGrowEnergyNum = null!;
    [Bind("grow/time")] readonly Text txtTime = null!;
    [Bind("auto")] readonly Node goRemindAuto = null!;
    [Bind("btn_spin/faces/cost/Img")] readonly Node imgPower = null!;
    [Bind("btn_spin/faces/words")] readonly AlphaGroup words = null!;
    [Bind("btn_spin/TextPlusNum")] readonly Text txtPlusNum = null!;
    [Bind("btn_spin/vfx")] readonly Node energyVfxInBtn = null!;

    long currentEnergy = -1;

    /// <summary>What he has, and how much of it still flies here: the reels may turn again meanwhile.</summary>
    long owned, coming;

    /// <summary>A newcomer sees it fill up when he is told of it, and before that he has none.</summary>
    public bool HasBeenShown { get; set; }

    protected override void OnEnabled()
    {
        Hear(EventEnum.GuideEnergyShow, ShowEnergyFirst);
        Hear<CancelMascotOrBombResponse>(MessageTypeV2.CancelMascotOrBombCmd, OnCancelMascotOrBombRes);
        Hear<CurrentCompletedConditionRateResponse>(MessageTypeV2.CurrentCompletedConditionRateCmd,
            news => txtGrowEnergyNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_energy_in"), news.addPower));
    }

    protected override void OnDisabled()
    {
        energyVfxInBtn.SetActive(false);
        coming = 0;
    }

    // How much there is

    public void UpdateEnergyUI(long current, long limit)
    {
        if (!HasBeenShown && !Tutorial.IsTutorialFinish(TutorialEnum.EnergyShow))
            current = 0;
        txtEnergy.Content = string.Create(CultureInfo.InvariantCulture, $"{(current >= MostEnergy ? "9,999+" : $"{current:N0}")} / {limit}");
        (timeSlider.Max, timeSlider.Value) = (Math.Max(1, limit), current);
        energyBar.Enabled = current > 0;
    }

    public void OnRefreshEnergy() => Refresh(Data.TravelEnergy.current);

    void Refresh(long energy)
    {
        owned = energy;
        var here = owned - coming;
        UpdateEnergyUI(here, Data.TravelEnergy.limit);
        if (currentEnergy != -1 && currentEnergy < here)
            FlashEnergy();
        currentEnergy = here;
        UpdateEnergyView();
    }

    /// <summary>Nothing is known yet.</summary>
    public void HideBar() => energyBar.Enabled = false;

    void FlashEnergy()
    {
        energyFlash.SetActive(false);
        energyFlash.SetActive(true);
    }

    /// <summary>Also once a second.</summary>
    public void UpdateEnergyView()
    {
        var energy = Data.TravelEnergy;
        var grows = energy.current < energy.limit;
        WindowMotion.Show(goGrowEnergy, grows);
        if (grows)
            txtTime.Content = TimeLeft(energy.nextRestore / 1000 - TimeHelper.ServerSeconds);
        WindowMotion.Show(goRemindAuto, !grows && TravelMachine.CanHold && Data.IsCompleteBeginner && Rules.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState);
    }

    static string TimeLeft(long seconds)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
        return left.ToString(left.TotalHours >= 1 ? @"hh\:mm\:ss" : @"mm\:ss", CultureInfo.InvariantCulture);
    }

    /// <summary>What will be left when the spin is paid.</summary>
    public void ShowFakeEnergy()
    {
        owned = Data.TravelEnergy.current - Data.CurrentRate * Data.basePower;
        UpdateEnergyUI(owned - coming, Data.TravelEnergy.limit);
    }

    // More of it

    public void PlayPlusEnergy(long old, long now, float delay)
    {
        (owned, coming) = (now, now - Math.Max(0, old));
        FlyIn(coming, delay);
    }

    void FlyIn(long won, float delay)
    {
        Tweens.Kill(PlusEnergy);
        var plus = txtPlusNum.Node;
        // While the reels turn by themselves another button lies over this one, and above that there is little room beside the time.
        var (side, height) = Rules.slotAutoStateMachine.GetCurrentState() is SlotAutoState or SlotAutoPauseState ? (NearSide, AboveButton) : (FarSide, OnButton);
        (imgPower.Scale, plus.Scale, plus.AnchoredPosition) = (new(SmallIcon), new(0.6f), new(side, height));
        txtPlusNum.Content = string.Create(CultureInfo.InvariantCulture, $"+{won}");
        plus.SetActive(false);
        words.Alpha = 1;
        var sequence = Tweens.Sequence();
        sequence.Pause(delay)
            .Append(imgPower.ScaleTo(LargeIcon, 0.3f).With(Eases.InOutBack)).Call(() =>
            {
                plus.SetActive(true);
                WindowMotion.Fade(words, 1, 0, WindowMotion.LeaveTime);
            })
            .Append(plus.ScaleTo(2, 0.366f).With(Eases.OutBack)).Call(() => plus.ScaleTo(1, 0.2f).Named(PlusEnergy))
            .Append(plus.MoveTo(new(5, height), 0.3f)).Call(() =>
            {
                plus.SetActive(false);
                WindowMotion.Fade(words, 0, 1, WindowMotion.DimTime);
                imgPower.ScaleTo(SmallIcon, 0.15f).Named(PlusEnergy);
            })
            .Append(Tweens.Value(0, 1, 0.2f, part => UpdateEnergyUI(owned - won + (long)(won * (double)part), Data.TravelEnergy.limit)))
            .Call(Land)
            .Named(PlusEnergy).On(Node);
    }

    /// <summary>Of a spin under way only the price counts yet.</summary>
    void Land()
    {
        coming = 0;
        Refresh(Rules.slotStateMachine.GetCurrentState() is SlotRequestState or SlotStopState ? owned : Data.TravelEnergy.current);
    }

    public void PlayPlusEnergyFrom(long start, float delay) => PlayPlusEnergy(start, Data.TravelEnergy.current, delay);

    /// <summary>It came with something else, like a new car.</summary>
    public void ShowWonEnergy(float delay)
    {
        if (currentEnergy >= 0 && currentEnergy < Data.TravelEnergy.current)
            PlayPlusEnergyFrom(currentEnergy, delay);
    }

    public void ShowEnergyFirst()
    {
        HasBeenShown = true;
        UpdateEnergyUI(0, Data.TravelEnergy.limit);
        PlayPlusEnergyFrom(0, 0);
    }

    public void ShowEnergyEffect(long old, long now, Action done) => ShowEnergyEffect("Energy", EnergyTime, old, now, done);

    /// <summary>Won at the board game or at bingo.</summary>
    public void ShowOtherEnergyEffect(long old, long now, Action done) => ShowEnergyEffect("OtherEnergy", OtherEnergyTime, old, now, done);

    void ShowEnergyEffect(string effect, float seconds, long old, long now, Action done)
    {
        Screen.Effects.Play(effect, seconds, Screen.Effects.MachineVfxPos, () =>
        {
            energyVfxInBtn.SetActive(false);
            done();
        });
        energyVfxInBtn.SetActive(true);
        PlayPlusEnergy(old, now, AfterDrop);
    }

    /// <summary>There is no room for another shield: it breaks, and energy comes of it.</summary>
    public void ShowFullShieldEffect(long old, long now, Action done)
    {
        (owned, coming) = (now, now - old);
        // A new login can end what is seen of the shield.
        Tweens.Sequence().Pause(ShieldTime).Call(Land).Named(PlusEnergy).On(Node);
        Screen.Shields.ShowShieldEffect(Data.shieldMax, Data.shieldMax, () =>
        {
            done();
            FlashEnergy();
            FlyIn(now - old, 0);
        });
    }

    /// <summary>A raid was given up.</summary>
    void OnCancelMascotOrBombRes(CancelMascotOrBombResponse reply)
    {
        if (reply.Result == Common.OperateResult.Success)
            PlayPlusEnergy(Data.TravelEnergy.current - reply.Power, Data.TravelEnergy.current, AfterDrop);
    }
}
