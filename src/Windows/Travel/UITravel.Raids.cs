/*
 * Carries out the player's bombs and thefts on another player's road, and shows the bombs that
 * others throw at the player. A raid starts in StartBoomPlayer or StartSteal, moves behind a
 * curtain to the other view, and runs against a countdown. Its gain is counted in the reward toast
 * and shown in a result window, which leads home through SwitchToMyself and PvpFinish.
 * travelController.pvpState is the shared mark of a raid under way: waiting routines check it
 * again after each pause, and PvpFinish sets it back to None. The target must be set on
 * travelController before the view is switched, because the view is filled from it.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// Bombs and thefts: the road of the other one, what is thrown at him, and what others throw.
public sealed partial class UITravel
{
    /// <summary>
    /// Seconds, except ShakeWay, which is a distance, and ShakesASecond, which is the angle in
    /// radians that the sine in Shake runs through: 50 radians are about eight full swings.
    /// </summary>
    const float BeforeCurtain = 0.677f, FlyTime = 0.77f, StealDelay = 0.8f, MascotTime = 1.33f, HintDelay = 14, ShieldTime = 2, BombedTime = 1.16f, BeforeShield = 0.8f, MissTime = 1, StealTime = 1.2f,
        BreakTime = 1.1f, ShakeTime = 1, ShakeWay = 30, ShakesASecond = 50, AfterTheft = 1, LongLook = 3, CountTime = 0.5f, TimesTime = 0.7f;

    /// <summary>So long after their beginning the effects of a hit and of a shield have the bomb there.</summary>
    const float Meets = 0.62f;

    /// <summary>
    /// WorstFault caps the damage shown after a hit.
    /// </summary>
    const int WorstFault = 3, NameWidth = 20;
    /// <summary>
    /// The two shake names and RewardId are tween names. Whatever runs under one of them is stopped
    /// by that name, so each layer has its own and the toast's count and sequence share one.
    /// </summary>
    const string Vfx = "Blueprints/Vfx/Travel/", MeShake = nameof(MeShake), OtherShake = nameof(OtherShake), RewardId = "ToastReward";

    [Bind("Layout/Top/node_other")] readonly Node nodeOther = null!;
    [Bind("Layout/Top/node_other/OtherPlayerLayer")] readonly Node otherLayer = null!;
    [Bind("Layout/Top/node_other/OtherPlayerLayer/town")] readonly Image imgOtherEnv = null!;
    [Bind("Layout/Top/node_other/OtherPlayerLayer/player")] readonly OtherTravelPlayer otherTravelPlayer = null!;
    [Bind("Layout/Top/node_other/Title/Head")] readonly HeadInfo otherHead = null!;
    [Bind("Layout/Top/node_other/Title/who/flag")] readonly Image otherFlag = null!;
    [Bind("Layout/Top/node_other/Title/who/txt_name")] readonly PlayerName txtOtherName = null!;
    [Bind("Layout/Top/node_other/Title/txt_star")] readonly Text txtOtherStar = null!;
    [Bind("Layout/Top/node_other/Title/GoldContainer")] readonly Node goldContainer = null!;
    [Bind("Layout/Top/node_other/Title/GoldContainer/Text")] readonly Text txtStealGold = null!;
    [Bind("Layout/Top/node_other/time")] readonly Node attackTime = null!;
    [Bind("Layout/Top/node_other/time/Text")] readonly Text txtAttackTime = null!;
    [Bind("Layout/Top/node_other/btn_revenge")] readonly Button btnRevenge = null!;
    [Bind("Layout/Top/node_other/btn_friend")] readonly Button btnFriend = null!;
    [Bind("Lists/attack_list")] readonly TravelAttackList attackList = null!;
    [Bind("Layout/Top/node_mask/node_steal_result")] readonly Node nodeStealResult = null!;
    [Bind("Layout/Top/node_mask/node_steal_result/animation")] readonly Skeleton stealResultAnimation = null!;
    [Bind("Vfx")] readonly Node globalVfx = null!;
    [Bind("Layout/SlotMachine/centre")] readonly Node nodeVfx = null!;
    [Bind("Vfx/ToastReward")] readonly Animator rewardAnimator = null!;
    [Bind("Vfx/ToastReward/Canvas/txt_num")] readonly Text txtToastReward = null!;
    [Bind("Vfx/ToastReward/beilv_di/txt_reward")] readonly Text txtRewardMultTip = null!;

    /// <summary>The curtain moves over another choice, and there is no mark: a bomb that flew meanwhile would never be counted, and nothing would lead home.</summary>
    bool isSwitchBoomPlayer;

    /// <summary>
    /// Counts the changes of target, so that a curtain that ends can tell whether a later choice
    /// has replaced its own.
    /// </summary>
    int choices;

    /// <summary>The server has told of the damage already; it is seen when the bomb is down.</summary>
    double bombLands;

    /// <summary>
    /// The button of the bomb in play, null once ReturnBomb has taken the bomb back. CoStartBoom
    /// compares it with its own button to notice that its bomb is gone.
    /// </summary>
    Button? currentBtnBoom;
    /// <summary>
    /// Kept so that CloseAttackTip can stop the hint before it appears.
    /// </summary>
    Routine? coStartAttackTip;

    /// <summary>Where the bomb, or the thief, is aimed at.</summary>
    public Vector2 CrosshairTarget { get; set; }

    void InitRaids()
    {
        Bind(btnRevenge, OnClickRevenge);
        Bind(btnFriend, OnClickFriend);
        HideRaid();
    }

    void HideRaid()
    {
        otherTravelPlayer.ShowStealCrossHair(false);
        otherTravelPlayer.SetAttackCrosshairActive(false);
        nodeOther.SetActive(false);
        attackTime.SetActive(false);
        energyVfxInBtn.SetActive(false);
    }

    /// <summary>
    /// Effects are placed in the coordinates of globalVfx, so the world position of the machine's
    /// centre has to be converted.
    /// </summary>
    Vector2 MachineVfxPos => globalVfx.WorldToLocal(nodeVfx.Position);

    /// <summary>
    /// The place is local to the parent, which is globalVfx unless another is given. Callers that
    /// hold a world point convert it first or set it in start, as ShowShieldFX does.
    /// </summary>
    void Play(string effect, float seconds, Vector2 place, Action? finish = null, Action<Node>? start = null, Node? parent = null) =>
        VFXController.Trigger(parent ?? globalVfx, new VFXConfig { res = Vfx + effect, Duration = seconds, position = place, startPlay = start, finishPlay = finish }, this);

    // The other one's road

    public void SwitchToOtherView()
    {
        nodeOther.SetActive(true);
        // One of the environment textures is drawn at random for each switch; without any, the
        // former picture stays.
        if (travelLayers[(int)TravelLayer.Environment].textures is { Length: > 0 } towns)
            imgOtherEnv.Sprite = towns[Random.Shared.Next(towns.Length)];
        ShowOwnThings(false);
        // Without a target, or without its account, the title keeps what it showed before, while
        // the rest of the view is still set up.
        if (travelController.GetTargetPlayer() is { simpleAccountInfo: { } who } target)
        {
            txtOtherName.Show(who.AsPlayer, KestroHelper.OptimizeName(who.Name, NameWidth));
            target.ShowFlag(otherFlag);
            otherHead.Show(who.Id, who.headerUrl, who.skinID);
            txtOtherStar.Content = Number(target.carStar);
            txtStealGold.Content = Number(target.maxMascotGold);
        }
        PlayOtherPlayerAnimation(TravelPlayerAnimationEnum.Idle, travelController.GetTargetCurrentCarId(), travelController.GetTargetFaultLv());
        ClearRewardToast();
        HideTravelButton();
        otherTravelPlayer.ShowEmoji(false);
        meTravelPlayer.ShowTalk(false);
    }

    public void PlayOtherPlayerAnimation(TravelPlayerAnimationEnum animation, int carId, int faultLevel)
    {
        otherTravelPlayer.SetAnimationCarLv(carId);
        otherTravelPlayer.SetFaultLv(faultLevel);
        otherTravelPlayer.PlayAnimation(animation);
    }

    void ShowOwnThings(bool areThere)
    {
        foreach (var thing in (Node[])[nodeBase, btnClose.Node, coinCustomDisplay.Node])
            thing.SetActive(areThere);
    }

    /// <summary>
    /// Its counterpart is ActiveTravelButton, which gives back the buttons and the reminder but not
    /// the player's own things; ChangePvpToMe shows those itself.
    /// </summary>
    public void HideTravelButton()
    {
        nodeOther.SetActive(true);
        ShowOwnThings(false);
        btnDriving.Interactable = btnMenu.Interactable = false;
        newbieReminder.PauseRemind();
    }

    public void ActiveTravelButton()
    {
        btnDriving.Interactable = btnMenu.Interactable = true;
        newbieReminder.PlayRemind();
    }

    /// <param name="preState">What has ended; None when its time was up.</param>
    public void SwitchToMyself(TravelPvpState preState, Action? done)
    {
        // After the raid has ended nothing is left to leave, so the call does nothing and done
        // isn't called either.
        if (travelController.pvpState == TravelPvpState.None)
            return;
        otherTravelPlayer.ShowStealCrossHair(false);
        otherTravelPlayer.SetAttackCrosshairActive(false);
        // The view is changed with ChangePvpToMe(false), which leaves the end of the raid to
        // PvpFinish, handed to the curtain as its last argument. Until that runs, pvpState still
        // says that a raid is on.
        StartRoutine(CoPlayCutScene(() => ChangePvpToMe(false), () =>
        {
            meTravelPlayer.ShowTalk(true);
            ReplayShowOrHideCheckInAni();
            done?.Invoke();
        }, null, () =>
        {
            // Only a finished bomb gets the attack group. A theft, and a raid whose time was up
            // and which passes None, get the general one.
            travelController.CheckPointController.AddToSequence((int)(preState == TravelPvpState.WaitingBoom ? CheckPointGroup.FinishAttack : CheckPointGroup.FinishPvp));
            travelController.CheckPointController.StartSequence();
        }, PvpFinish));
    }

    /// <summary>
    /// With directly set there is no curtain to call PvpFinish, so it is called here, after the
    /// player's own view is back.
    /// </summary>
    public void ChangePvpToMe(bool directly)
    {
        ClearRewardToast();
        HideRaid();
        ShowOwnThings(true);
        ActiveTravelButton();
        RefreshMyTravel();
        if (IsAtTop)
            bottomEntry.SetBool(IsOut, true);
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_BGM);
        if (directly)
            PvpFinish();
    }

    public void PvpFinish()
    {
        // The state is cleared before the slot machines are told, so that what they set going
        // already finds no raid. Each cast gives null when the machine is in some other state, and
        // that machine is left alone.
        travelController.pvpState = TravelPvpState.None;
        (travelController.slotStateMachine.GetCurrentState() as SlotDisplayTopState)?.SetFinished();
        (travelController.slotAutoStateMachine.GetCurrentState() as SlotAutoDisableState)?.SetFinish();
        meTravelPlayer.UpdateCarState();
    }

    // A bomb

    public void StartBoomPlayer(TravelSimpleAccountInfo target) => StartRoutine(CoStartBoom(target));

    /// <summary>
    /// Runs one bomb from its appearance to its flight: show it at the machine, draw the curtain
    /// over to the target, wait for the server's result, then let it fly. Land takes over when it
    /// is down. If the countdown ends first, ReturnBomb takes the bomb away and this routine stops.
    /// </summary>
    IEnumerator CoStartBoom(TravelSimpleAccountInfo target)
    {
        CloseAttackTip();
        CloseAllGamePopup();
        // A result left from an earlier bomb would end the wait below at once and be taken for
        // this one's.
        travelController.SetBombResult(null);
        travelController.SetOtherPlayerInfo(null);
        // The bomb is fetched from SceneNodeAgent and handed back in ReturnBomb, so place, scale,
        // angle and click handlers are set anew, whatever its last use left behind.
        var bomb = SceneNodeAgent.FetchObject(globalVfx, Vfx + "Bomb", this)!;
        (bomb.LocalPosition, bomb.Scale, bomb.Angle) = (MachineVfxPos, Vector2.One, 0);
        // The lesson says the same.
        bomb.Find("words")!.SetActive(Tutorial.IsTutorialFinish(TutorialEnum.TravelAttack));
        var button = bomb.GetComponentInChildren<Button>()!;
        button.onClick.Clear();
        button.Interactable = false;
        currentBtnBoom = button;
        MusicManager.Inst.PlayLoopSound(SoundDefine.TRAVEL_BOMB_LOOP, bomb);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOOM_APPEAR_ONCE);
        yield return Yielders.WaitForSeconds(BeforeCurtain);

        CrosshairTarget = otherTravelPlayer.GetCrosshairAttackPos;
        // Loading of the target's car begins before the curtain, which is given the handle.
        var car = otherTravelPlayer.PreloadCarBundle(target.carConfigId, null);
        yield return PlayCutScene(() =>
        {
            MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_ATTACK_BGM);
            otherTravelPlayer.SetAttackBtnEnable(false);
            button.onClick.Add(() => OnClickBomb(button));
            // The target has to be known before SwitchToBoom, which fills name, stars and car from
            // it.
            travelController.SetRandomPlayer(target);
            travelController.SetBombInfo(BombType.Random, target);
            SwitchToBoom();
        }, null, car, () =>
        {
            CrosshairTarget = otherTravelPlayer.GetCrosshairAttackPos;
            // If the player is already changing the target, the crosshair stays hidden until that
            // curtain has ended.
            otherTravelPlayer.SetAttackCrosshairActive(!isSwitchBoomPlayer);
            button.Interactable = true;
            otherTravelPlayer.SetAttackBtnEnable(true);
            if (Tutorial.IsTutorialFinish(TutorialEnum.TravelAttack))
            {
                coStartAttackTip = StartRoutine(CoStartAttackTip());
                AskWhomToChoose();
            }
            if (!Tutorial.IsTutorialFinish(TutorialEnum.TravelUpgradeCar))
                meTravelPlayer.SetDefaultCarState();
        });

        // Time up or an error calls ReturnBomb, which clears currentBtnBoom and so ends the loop
        // below.
        StartAttackCountdown(() => ReturnBomb(bomb));
        while (travelController.GetBombResult() == null && !travelController.PvpError && currentBtnBoom == button)
            yield return null;
        // Its time is up, or it couldn't be thrown.
        if (travelController.PvpError || currentBtnBoom != button)
            yield break;
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_BOMB_LOOP);
        // With a result there, the ways to another target are closed, so that the aim can't change
        // under a flying bomb.
        ShowAttackListBtn(false);
        CloseAttackList();
        var result = travelController.GetBombResult()!;
        // Only an accepted throw flies, and only while the raid still waits for this very bomb.
        if (result.Result != OperateResult.Success || travelController.pvpState != TravelPvpState.WaitingBoom || currentBtnBoom != button)
            yield break;
        // Read again, since the target may have been changed after the curtain opened.
        CrosshairTarget = otherTravelPlayer.GetCrosshairAttackPos;
        bomb.GetComponentInChildren<Animator>()?.SetTrigger("boom");
        bomb.MoveWorldTo(CrosshairTarget, FlyTime).With(Eases.InBack).Then(() => Land(bomb, result));
        // The shield effect starts 0.77 - 0.62 = 0.15 seconds into the flight, so that its moment
        // of impact falls together with the landing.
        After(FlyTime - Meets, () => ShowShieldFX(result.shieldResist, CrosshairTarget, null), "shield");
    }

    void ReturnBomb(Node bomb)
    {
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_BOMB_LOOP);
        // Clearing the field tells CoStartBoom that the bomb is gone. The tweens are stopped
        // before the node is handed back, so that none goes on moving it.
        currentBtnBoom = null;
        bomb.KillTweens();
        SceneNodeAgent.ReturnObject(this, bomb);
    }

    void OnClickBomb(Button button)
    {
        CloseAttackTip();
        if (isSwitchBoomPlayer)
            return;
        // The bomb and the crosshair both throw, so both are locked against a second click; the
        // callback unlocks them and asks for another try.
        EnableBomb(false);
        travelController.ClickBombCrosshair(() =>
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_bomb_again"));
            EnableBomb(true);
        });
        TravelSellingPoints.ClickBoom();

        void EnableBomb(bool flag)
        {
            otherTravelPlayer.SetAttackBtnEnable(flag);
            button.Interactable = flag;
        }
    }

    void Land(Node bomb, UseBombResponse result)
    {
        otherTravelPlayer.SetAttackCrosshairActive(false);
        // In the background the shake, the hit and the toast with its result window are left out;
        // the bomb is still taken back and its sound played.
        if (isOnForeground)
        {
            ShakeOtherLayer();
            var fault = travelController.GetTargetFaultLv();
            // A shield leaves the car as it was. Otherwise the damage shown is one level worse, up
            // to WorstFault: 1 becomes 2, and 3 stays 3.
            PlayOtherPlayerAnimation(result.shieldResist ? TravelPlayerAnimationEnum.Idle : TravelPlayerAnimationEnum.Hit, travelController.GetTargetCurrentCarId(),
                result.shieldResist ? fault : Math.Min(fault + 1, WorstFault));
            // The gain already contains the rate, so it is divided out and the toast can multiply
            // it before the eyes: 6000 at rate 3 counts to 2000 and then to 6000. Rate 0 gives 0
            // instead of a division by zero.
            ToastReward(1, 0, 0, result.Rate == 0 ? 0 : (result.itemInfo?.Add ?? 0) / result.Rate, result.Rate, SlotMachineItemType.Bomb, 0, () => ShowBombResult(result));
        }
        ReturnBomb(bomb);
        MusicManager.Inst.PlaySoundClip(result.shieldResist ? SoundDefine.TRAVEL_DEFEND : SoundDefine.TRAVEL_BOOM);
    }

    void ShowBombResult(UseBombResponse result)
    {
        ShowRaidResult(AttackRewardEnum.BombReward, travelController.IsPerfectBomb, TravelController.ConvertSlotToRewards(result.itemInfo), TravelPvpState.WaitingBoom);
        OnRefreshCoin();
    }

    /// <summary>
    /// Both kinds of raid end here. The window shows the amount of the first reward, or 0 if there
    /// is none, and its callback starts the way home.
    /// </summary>
    void ShowRaidResult(AttackRewardEnum kind, bool isPerfect, List<CommonReward> rewards, TravelPvpState state)
    {
        // It says the same.
        ClearRewardToast();
        MusicManager.Inst.PlaySoundClip(SoundDefine.rewards);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAttackRewardResult, new AttackRewardResultData(kind, isPerfect, rewards.FirstOrDefault()?.Num ?? 0, -1, () => SwitchToMyself(state, null)));
    }

    public void SwitchToBoom()
    {
        SwitchToOtherView();
        ShowAttackListBtn(Data.IsCompleteBeginner);
        // The gold is what a thief could take, so SwitchToSteal shows it and a bomb doesn't.
        goldContainer.SetActive(false);
    }

    public void EnableCurrentBtnBoom(bool flag)
    {
        if (currentBtnBoom.Alive() is { } button)
            button.Interactable = flag;
    }

    /// <summary>That the player may choose is taught once there is somebody to choose.</summary>
    void AskWhomToChoose()
    {
        if (!Data.IsCompleteBeginner || Tutorial.IsTutorialFinish(TutorialEnum.TravelAttackSecond))
            return;
        Logic.RequestAttackFriendList();
        Logic.RequestRevengeList();
    }

    void TeachChoice(Button list, List<TravelSimpleAccountInfo> who)
    {
        var aimedAt = travelController.GetTargetPlayer()?.simpleAccountInfo?.Id;
        // Somebody counts if he isn't a new player and isn't the present target. The mark on the
        // button follows this alone; the lesson also needs a visible list button, a bomb ready to
        // be thrown, a closed list and no other lesson.
        var isSomebody = who.Exists(other => !other.isNewPlayer && other.simpleAccountInfo?.Id != aimedAt);
        list.Node.Find("somebody")!.SetActive(isSomebody);
        if (isSomebody && list.Node.ActiveInHierarchy && currentBtnBoom is { Interactable: true } && !attackList.Node.ActiveSelf && !Tutorial.InTheTutorial)
            Tutorial.StartTutorial(TutorialEnum.TravelAttackSecond);
    }

    /// <summary>The player would rather aim at somebody else.</summary>
    public void SwitchBoomPlayer()
    {
        Tutorial.FinishTutorialDirectly(TutorialEnum.TravelAttackSecond);
        ShowAttackListBtn(false);
        CloseAttackList();
        isSwitchBoomPlayer = true;
        otherTravelPlayer.SetAttackCrosshairActive(false);
        var choice = ++choices;
        var car = otherTravelPlayer.PreloadCarBundle(travelController.GetTargetCurrentCarId(), null);
        StartRoutine(CoPlayCutScene(SwitchToBoom, null, car, () =>
        {
            // Only the curtain of the latest choice clears the flag. With two quick choices, 1 and
            // 2, the first curtain finds 1 != 2 and leaves it set; the second finds 2 != 2 false
            // and clears it, and the crosshair appears.
            isSwitchBoomPlayer &= choice != choices;
            otherTravelPlayer.SetAttackCrosshairActive(!isSwitchBoomPlayer);
        }, null));
    }

    IEnumerator CoStartAttackTip()
    {
        yield return Yielders.WaitForSeconds(HintDelay);
        // Emptied first, so that an earlier answer isn't taken for the one now asked for. The loop
        // looks once a second and gives up when the raid no longer waits for a bomb.
        Data.RevengeListResponse = null;
        Logic.RequestRevengeList();
        while (Data.RevengeListResponse == null && travelController.pvpState == TravelPvpState.WaitingBoom)
            yield return Yielders.WaitForSeconds(1);
        (Data.RevengeListResponse is { travelSimpleAccountInfoes.Count: > 0 } ? btnRevenge : btnFriend).Node.Find("Tip")!.SetActive(true);
        Data.RevengeListResponse = null;
    }

    /// <summary>
    /// Stops a hint still to come and hides both marks, since either may be showing. It can be
    /// called when no hint was started.
    /// </summary>
    public void CloseAttackTip()
    {
        coStartAttackTip?.Stop();
        coStartAttackTip = null;
        btnRevenge.Node.Find("Tip")!.SetActive(false);
        btnFriend.Node.Find("Tip")!.SetActive(false);
    }

    public void ShowAttackListBtn(bool flag)
    {
        btnRevenge.Node.SetActive(flag);
        btnFriend.Node.SetActive(flag);
    }

    public void CloseAttackList() => attackList.CloseAttackList();

    public void OnClickRevenge()
    {
        CloseAttackTip();
        attackList.OpenAttackList(AttackTab.Revenge);
        TravelSellingPoints.ClickRevenge();
    }

    public void OnClickFriend()
    {
        CloseAttackTip();
        attackList.OpenAttackList(AttackTab.Friend);
        TravelSellingPoints.ClickFriend();
    }

    // A theft

    public void StartSteal(TravelSimpleAccountInfo target)
    {
        CloseAllGamePopup();
        travelController.SetOtherPlayerInfo(null);
        // Set before the curtain, because SwitchToOtherView reads the target.
        travelController.SetStealInfo(target);
        TriggerMascoVfx();
        var car = otherTravelPlayer.PreloadCarBundle(target.carConfigId, null);
        StartRoutine(CoStartSteal(car));
    }

    IEnumerator CoStartSteal(TravelPreloadResHandle? car)
    {
        // The curtain starts after 0.8 seconds, while the thief effect, which lasts 1.33, is still
        // playing.
        yield return Yielders.WaitForSeconds(StealDelay);
        yield return PlayCutScene(SwitchToSteal, () =>
        {
            if (!Tutorial.IsTutorialFinish(TutorialEnum.TravelUpgradeCar))
                meTravelPlayer.SetDefaultCarState();
            ShowStealAnimation();
            // A theft has no bomb to take back, so the countdown gets no action of its own.
            StartAttackCountdown(null);
        }, car, null);
    }

    public void TriggerMascoVfx() => Play("Thief", MascotTime, MachineVfxPos);

    public void SwitchToSteal()
    {
        SwitchToOtherView();
        ShowAttackListBtn(false);
        goldContainer.SetActive(true);
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_ATTACK_BGM);
    }

    public void ShowStealAnimation()
    {
        nodeStealResult.SetActive(true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL_WINK);
        stealResultAnimation.Play(BaseBundle.FigureAnimation);
        // The crosshair waits for the end of the animation, at least 0.1 seconds even if the
        // length is given as 0. The raid may have ended meanwhile, so the state is checked before
        // it is shown.
        After(Math.Max(0.1f, stealResultAnimation.Duration(BaseBundle.FigureAnimation)), () =>
        {
            nodeStealResult.SetActive(false);
            if (travelController.pvpState != TravelPvpState.WaitingSteal)
                return;
            otherTravelPlayer.ResetStealCrossHairPos();
            otherTravelPlayer.ShowStealCrossHair(true);
        }, nameof(ShowStealAnimation));
    }

    /// <param name="used">Which try it is, from 1.</param>
    /// <param name="left">How many are still to come.</param>
    public void PlayMascotRes(int used, int left, long soFar, long added, int rate)
    {
        ToastReward(used, left, soFar, added, rate, SlotMachineItemType.Mascot, 0, null);
        if (added != 0)
        {
            Play("Stolen", StealTime, globalVfx.WorldToLocal(CrosshairTarget));
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL);
        }
        else
        {
            PlayMissEffect(CrosshairTarget);
        }
        if (left == 0)
            StartRoutine(CoStealFinish(rate > 1));
    }

    IEnumerator CoStealFinish(bool hasRate)
    {
        if (travelController.PvpError)
            yield break;
        yield return Yielders.WaitForSeconds(AfterTheft);
        otherTravelPlayer.ShowEmoji(true);
        // The result comes 1 + 1 = 2 seconds after the last try, or 1 + 3 = 4 with a rate, which
        // leaves time for the multiplied sum to be counted.
        yield return Yielders.WaitForSeconds(hasRate ? LongLook : AfterTheft);
        OnRefreshCoin();
        ShowRaidResult(AttackRewardEnum.StealReward, travelController.IsPerfectSteal, travelController.GetCurrentStealRewards() ?? [], TravelPvpState.WaitingSteal);
    }

    public void PlayMissEffect(Vector2 point)
    {
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL_MISS);
        Play("Miss", MissTime, otherLayer.WorldToLocal(point), parent: otherLayer);
    }

    // What it brings, counted before the eyes

    void ClearRewardToast()
    {
        // Stops the count and the sequence, which share this name, so that a waiting step can't
        // act on the hidden toast.
        Tweens.Kill(RewardId);
        rewardAnimator.Node.SetActive(false);
    }

    /// <summary>
    /// Counts the new sum at once and queues the animations beside it: an opening on the first try,
    /// a sweep on later ones, and after the last try the rate and the exit. For a bomb at rate 3
    /// that makes 1.33 + 1 + 0.7 + 2 = 5.03 seconds before next is called.
    /// </summary>
    public void ToastReward(int used, int left, long start, long added, int rate, SlotMachineItemType itemType, float wait, Action? next)
    {
        var toast = rewardAnimator.Node;
        toast.SetActive(true);
        // Must come before Count, whose tween bears the same name and would be stopped with the
        // old ones.
        Tweens.Kill(RewardId);
        Count(start, start + added, CountTime);
        var sequence = Tweens.Sequence();
        sequence.Named(RewardId).On(Node);
        if (wait > 0)
            sequence.Pause(wait);
        if (used == 1)
        {
            rewardAnimator.Play("idle_zero");
            sequence.Call(() => rewardAnimator.SetTrigger("start")).Pause(1.33f);
        }
        else
        {
            sequence.Call(() => rewardAnimator.SetTrigger("sweep")).Pause(0.5f);
        }
        if (left == 0)
        {
            if (rate > 1)
                AddTimes(sequence, start + added, rate);
            var isPerfect = itemType == SlotMachineItemType.Mascot ? travelController.IsPerfectSteal : travelController.IsPerfectBomb;
            sequence.Call(() => rewardAnimator.SetTrigger(isPerfect ? "OutPerfect" : "out")).Pause(2);
        }
        if (next != null)
            sequence.Then(next);
    }

    /// <summary>
    /// Shows the multiplier, waits a second, then counts from the sum to sum times rate, for
    /// example from 2000 to 6000 at rate 3. The last pause holds the sequence until that count is
    /// over.
    /// </summary>
    void AddTimes(Sequence sequence, long sum, int rate)
    {
        sequence.Call(() =>
        {
            txtRewardMultTip.Content = Times(rate);
            rewardAnimator.SetTrigger("rate");
            After(0.3f, static () => MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_RESULT_RATE_JOIN), "rate joins");
        }).Pause(1).Call(() => Count(sum, sum * rate, TimesTime)).Pause(TimesTime);
    }

    void Count(long from, long to, float seconds)
    {
        var toast = rewardAnimator.Node;
        txtToastReward.Content = Number(from);
        // An unchanged number needs no tween, and the counting sound isn't started.
        if (from == to)
            return;
        MusicManager.Inst.PlayLoopSound(SoundDefine.TRAVEL_NUMBER_GROW, toast);
        // The share is widened to double because a float holds whole numbers exactly only up to
        // about 16.7 million, and larger sums would be shown a little off.
        Tweens.Value(0, 1, seconds, part => txtToastReward.Content = Number(from + (long)((to - from) * (double)part))).With(Eases.Linear).Named(RewardId).On(toast)
            .Then(static () => MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_NUMBER_GROW));
    }

    /// <summary>
    /// Groups by thousands the same way in every language: 1234567 becomes 1,234,567, and 0 stays
    /// 0.
    /// </summary>
    static string Number(long number) => number.ToString("#,0", CultureInfo.InvariantCulture);

    // Its time

    public void StartAttackCountdown(Action? done)
    {
        if (travelController.pvpState != TravelPvpState.None)
            StartRoutine(CoStartAttackCountdown(done));
    }

    /// <summary>
    /// Shows the time left once a second until it is up, the raid ends or an error occurs. On time
    /// up or an error it cleans up and leads home; an error gets no toast here and sends no cancel
    /// request.
    /// </summary>
    IEnumerator CoStartAttackCountdown(Action? done)
    {
        travelController.SetCurrentAttackTimeout();
        while (TimeHelper.ServerSeconds < travelController.CurrentAttackTimeoutTimestamp && travelController.pvpState != TravelPvpState.None && !travelController.PvpError)
        {
            ShowAttackTime(travelController.CurrentAttackTimeoutTimestamp - TimeHelper.ServerSeconds);
            yield return Yielders.WaitForSeconds(1);
        }
        attackTime.SetActive(false);
        // Kept in a local, because the callback at the end runs later and must judge by what was
        // true now.
        var hasFailed = travelController.PvpError;
        // A negative timestamp without an error means there is no deadline any more, so the
        // countdown ends quietly, without done or the way home.
        if (travelController.CurrentAttackTimeoutTimestamp < 0 && !hasFailed)
            yield break;
        travelController.CancelAttackTimeout();
        var state = travelController.pvpState;
        if (state == TravelPvpState.None)
            yield break;
        if (!hasFailed)
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData(
                travelController.HasLetRaidBe ? "travel_raid_left" : state == TravelPvpState.WaitingSteal ? "travel_steal_timeout" : "travel_bomb_timeout"));
        OnPvpTimeout(state);
        done?.Invoke();
        // None says that time was up, not that a bomb or theft was finished. The server is asked
        // to cancel once the player is back.
        SwitchToMyself(TravelPvpState.None, () =>
        {
            if (!hasFailed)
                Logic.CancelMascotOrBombRequest();
        });
    }

    void ShowAttackTime(long seconds)
    {
        attackTime.SetActive(true);
        // Minutes and seconds with two digits each: 75 becomes 01:15.
        txtAttackTime.Content = string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    public void OnPvpTimeout(TravelPvpState state)
    {
        Tutorial.Finish();
        CloseAttackList();
        ShowAttackListBtn(false);
    }

    void OnCancelMascotOrBombRes(CancelMascotOrBombResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            PlayPlusEnergy(Data.TravelEnergy.current - reply.Power, Data.TravelEnergy.current, AfterDrop, null);
    }

    // Others raid the player

    /// <param name="perfect">No shield has stopped it.</param>
    public void PlayBombAttackedByOther(bool perfect, Action done)
    {
        // During a raid of his own the player doesn't see his road, so the effect is skipped; the
        // shield is refreshed and done is called at once.
        if (travelController.pvpState != TravelPvpState.None)
        {
            OnRefreshShield();
            done();
            return;
        }
        // The same moment at which the Bombed effect below ends.
        bombLands = Clock.RealTime + BombedTime;
        meTravelPlayer.ShowTalk(false);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOMB_COMMING);
        After(BeforeShield, static () => MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_DEFEND), "shield sounds");
        // Starts at 0.8 - 0.62 = 0.18 seconds, so that the impact in the effect falls on the
        // shield sound at 0.8.
        After(BeforeShield - Meets, () => ShowShieldFX(!perfect, meTravelPlayer.Node.LocalToWorld(meTravelPlayer.Mark), meTravelPlayer.Node), "shield");
        Play("Bombed", BombedTime, meTravelPlayer.Mark + new Vector2(0, -400), () =>
        {
            meTravelPlayer.ShowTalk(true);
            done();
            ShakeMeLayer(null);
            // Checked again, because the player may have started a raid while the bomb was
            // falling; then the hit isn't played.
            if (perfect && travelController.pvpState == TravelPvpState.None)
            {
                MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOOM);
                meTravelPlayer.PlayAttackedEffect();
            }
            OnRefreshShield();
        }, parent: meTravelPlayer.Node);
    }

    /// <summary>
    /// The point is a world position. It is set when the effect starts, so it holds for any parent,
    /// and the local place given to Play is just zero.
    /// </summary>
    public void ShowShieldFX(bool resisted, Vector2 point, Node? parent) =>
        Play(resisted ? "ShieldHolds" : "NoShield", ShieldTime, Vector2.Zero, start: effect => effect.Position = point, parent: parent);

    public void PlayUnlockShieldEffect(Vector2 point) => Play("ShieldUnlocked", BreakTime, globalVfx.WorldToLocal(point));

    public void PlayShieldBrokenEffect(Vector2 point) => Play("ShieldBroken", BreakTime, globalVfx.WorldToLocal(point));

    public void ShakeMeLayer(Action? done) => Shake(meLayer, MeShake, done);

    public void ShakeOtherLayer() => Shake(otherLayer, OtherShake, null);

    static void Shake(Node layer, string id, Action? done)
    {
        // A shake still running is completed first, which puts the layer back. Otherwise its
        // momentary offset would be read below as the resting place and the layer would wander
        // with each shake.
        Tweens.Kill(id, complete: true);
        var place = layer.AnchoredPosition;
        // The swing fades as left falls from 1 to 0: at most 30 at the beginning, 15 halfway and 0
        // at the end.
        Tweens.Value(1, 0, ShakeTime, left => layer.AnchoredPosition = place with { X = place.X + ShakeWay * left * MathF.Sin((1 - left) * ShakesASecond) }).With(Eases.Linear).Named(id).On(layer)
            .Then(() =>
            {
                layer.AnchoredPosition = place;
                done?.Invoke();
            });
    }
}
