using System.Collections;
using System.Globalization;
using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The road of somebody whom the player raids: who that is, what time is left, and the ways to somebody else.</summary>
public sealed class OtherRoad : TravelPart
{
    const float HintDelay = 14;
    const int NameWidth = 20;

    [Bind("OtherPlayerLayer")] readonly Node otherLayer = null!;
    [Bind("OtherPlayerLayer/town")] readonly Image imgOtherEnv = null!;
    [Bind("OtherPlayerLayer/player")] readonly OtherTravelPlayer otherTravelPlayer = null!;
    [Bind("Title/Head")] readonly HeadInfo otherHead = null!;
    [Bind("Title/who/flag")] readonly Image otherFlag = null!;
    [Bind("Title/who/txt_name")] readonly PlayerName txtOtherName = null!;
    [Bind("Title/txt_star")] readonly Text txtOtherStar = null!;
    [Bind("Title/GoldContainer")] readonly Node goldContainer = null!;
    [Bind("Title/GoldContainer/Text")] readonly Text txtStealGold = null!;
    [Bind("time")] readonly Node attackTime = null!;
    [Bind("time/Text")] readonly Text txtAttackTime = null!;
    [Bind("btn_revenge")] readonly Button btnRevenge = null!;
    [Bind("btn_friend")] readonly Button btnFriend = null!;

    TravelBomb? bomb;
    Routine? coStartAttackTip;

    public OtherTravelPlayer Player => otherTravelPlayer;

    public Node Layer => otherLayer;

    /// <summary>Made for the first raid, and kept for the others.</summary>
    public TravelBomb Bomb => bomb ??= Templates.Create(TravelEffects.Folder + "Bomb", Screen.Effects.Node)!.GetComponent<TravelBomb>()!;

    protected override void OnCreated()
    {
        Bind(btnRevenge, OnClickRevenge);
        Bind(btnFriend, OnClickFriend);
    }

    protected override void OnEnabled()
    {
        Hear<AttackFriendListResponse>(MessageTypeV2.AttackFriendListCmd, reply => TeachChoice(btnFriend, reply.travelSimpleAccountInfoes));
        Hear<RevengeListResponse>(MessageTypeV2.RevengeListCmd, reply => TeachChoice(btnRevenge, reply.travelSimpleAccountInfoes));
    }

    // Coming and leaving

    /// <param name="isTheft">He is robbed, and nobody else can be chosen.</param>
    public void SwitchToOtherView(bool isTheft)
    {
        Screen.ShowOwnThings(false);
        Screen.RaidToast.Clear();
        Screen.Me.ShowTalk(false);
        if (!Tutorial.IsTutorialFinish(TutorialEnum.TravelUpgradeCar))
            Screen.Me.SetDefaultCarState();
        Node.SetActive(true);
        imgOtherEnv.Sprite = Screen.Road.AnyTown;
        if (Rules.GetTargetPlayer() is { simpleAccountInfo: { } who } target)
        {
            txtOtherName.Show(who.AsPlayer, KestroHelper.OptimizeName(who.Name, NameWidth));
            target.ShowFlag(otherFlag);
            otherHead.Show(who.Id, who.headerUrl, who.skinID);
            txtOtherStar.Content = Number(target.carStar);
            txtStealGold.Content = Number(target.maxMascotGold);
        }
        PlayOtherPlayerAnimation(TravelPlayerAnimationEnum.Idle, Rules.GetTargetCurrentCarId(), Rules.GetTargetFaultLv());
        otherTravelPlayer.ShowEmoji(false);
        ShowAttackListBtn(!isTheft && Data.IsCompleteBeginner);
        goldContainer.SetActive(isTheft);
    }

    /// <param name="preState">What has ended; None when its time was up.</param>
    public void SwitchToMyself(TravelPvpState preState, Action? done)
    {
        if (Rules.pvpState == TravelPvpState.None)
            return;
        Screen.Curtain.PlayCutScene(() => ChangePvpToMe(false), () =>
        {
            Screen.Me.ShowTalk(true);
            if (!Screen.CheckIn.IsOpen)
                Screen.Entries.ReplayShowOrHideCheckInAni();
            done?.Invoke();
        }, null, () =>
        {
            Rules.CheckPointController.AddToSequence((int)(preState == TravelPvpState.WaitingBoom ? CheckPointGroup.FinishAttack : CheckPointGroup.FinishPvp));
            Rules.CheckPointController.StartSequence();
        }, PvpFinish);
        HideMarks();
    }

    /// <param name="directly">Without a curtain, at whose end the raid is over.</param>
    public void ChangePvpToMe(bool directly)
    {
        Screen.RaidToast.Clear();
        Hide();
        Screen.Machine.ShowRaidOver();
        Screen.ShowOwnThings(true);
        Screen.Me.ShowDamage();
        Screen.Road.LoadScene();
        if (Data.TravelInfo.IsReachTop)
            Screen.Entries.HideWay();
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_BGM);
        if (directly)
            PvpFinish();
    }

    static void PvpFinish()
    {
        Rules.pvpState = TravelPvpState.None;
        (Rules.slotStateMachine.GetCurrentState() as SlotDisplayTopState)?.SetFinished();
        (Rules.slotAutoStateMachine.GetCurrentState() as SlotAutoDisableState)?.SetFinish();
        Screen.Me.UpdateCarState();
    }

    public void PlayOtherPlayerAnimation(TravelPlayerAnimationEnum animation, int carId, int faultLevel)
    {
        otherTravelPlayer.SetAnimationCarLv(carId);
        otherTravelPlayer.SetFaultLv(faultLevel);
        otherTravelPlayer.PlayAnimation(animation);
    }

    public void HideMarks()
    {
        otherTravelPlayer.ShowStealCrossHair(false);
        otherTravelPlayer.SetAttackCrosshairActive(false);
    }

    /// <summary>Whatever of a raid is still under way ends.</summary>
    public void Hide()
    {
        HideMarks();
        attackTime.SetActive(false);
        bomb?.Node.SetActive(false);
        Node.SetActive(false);
    }

    // Somebody else

    public void ShowAttackListBtn(bool flag)
    {
        WindowMotion.Show(btnRevenge.Node, flag);
        WindowMotion.Show(btnFriend.Node, flag);
    }

    public void OnClickRevenge()
    {
        CloseAttackTip();
        Screen.AttackList.OpenAttackList(AttackTab.Revenge);
        TravelSellingPoints.ClickRevenge();
    }

    public void OnClickFriend()
    {
        CloseAttackTip();
        Screen.AttackList.OpenAttackList(AttackTab.Friend);
        TravelSellingPoints.ClickFriend();
    }

    /// <summary>Whoever hesitates is told whom he could aim at. That he may choose at all is taught once there is somebody to choose.</summary>
    public void AskWhomToChoose()
    {
        coStartAttackTip = StartRoutine(CoStartAttackTip());
        if (!Data.IsCompleteBeginner || Tutorial.IsTutorialFinish(TutorialEnum.TravelAttackSecond))
            return;
        Logic.RequestAttackFriendList();
        Logic.RequestRevengeList();
    }

    void TeachChoice(Button list, List<TravelSimpleAccountInfo> who)
    {
        var aimedAt = Rules.GetTargetPlayer()?.simpleAccountInfo?.Id;
        var isSomebody = who.Exists(other => !other.isNewPlayer && other.simpleAccountInfo?.Id != aimedAt);
        list.Node.Find("somebody")!.SetActive(isSomebody);
        if (isSomebody && list.Node.ActiveInHierarchy && Bomb.IsReady && !Screen.AttackList.IsOpen && !Tutorial.InTheTutorial)
            Tutorial.StartTutorial(TutorialEnum.TravelAttackSecond);
    }

    IEnumerator CoStartAttackTip()
    {
        yield return Yielders.WaitForSeconds(HintDelay);
        Data.RevengeListResponse = null;
        Logic.RequestRevengeList();
        while (Data.RevengeListResponse == null)
            yield return Yielders.WaitForSeconds(1);
        ShowTip(Data.RevengeListResponse.travelSimpleAccountInfoes.Count > 0 ? btnRevenge : btnFriend, true);
        Data.RevengeListResponse = null;
    }

    static void ShowTip(Button way, bool isThere) => way.Node.Find("Tip")!.SetActive(isThere);

    public void CloseAttackTip()
    {
        coStartAttackTip?.Stop();
        coStartAttackTip = null;
        ShowTip(btnRevenge, false);
        ShowTip(btnFriend, false);
    }

    // Its time

    /// <param name="done">The time is up, or the raid couldn't be carried out.</param>
    public void StartAttackCountdown(Action? done)
    {
        if (Rules.pvpState != TravelPvpState.None)
            StartRoutine(CoStartAttackCountdown(done));
    }

    IEnumerator CoStartAttackCountdown(Action? done)
    {
        Rules.SetCurrentAttackTimeout();
        while (TimeHelper.ServerSeconds < Rules.CurrentAttackTimeoutTimestamp && !Rules.PvpError)
        {
            ShowAttackTime(Rules.CurrentAttackTimeoutTimestamp - TimeHelper.ServerSeconds);
            yield return Yielders.WaitForSeconds(1);
        }
        WindowMotion.Show(attackTime, false);
        var hasFailed = Rules.PvpError;
        if (Rules.CurrentAttackTimeoutTimestamp < 0 && !hasFailed)
            yield break;
        Rules.CancelAttackTimeout();
        if (!hasFailed)
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData(
                Rules.HasLetRaidBe ? "travel_raid_left" : Rules.pvpState == TravelPvpState.WaitingSteal ? "travel_steal_timeout" : "travel_bomb_timeout"));
        Tutorial.Finish();
        Screen.AttackList.CloseAttackList();
        ShowAttackListBtn(false);
        done?.Invoke();
        SwitchToMyself(TravelPvpState.None, () =>
        {
            if (!hasFailed)
                Logic.CancelMascotOrBombRequest();
        });
    }

    void ShowAttackTime(long seconds)
    {
        WindowMotion.Show(attackTime, true);
        txtAttackTime.Content = string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }
}
