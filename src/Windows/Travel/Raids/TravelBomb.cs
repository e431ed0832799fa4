using System.Collections;
using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's bomb. It waits over the reels until he has aimed, and flies to the other one's car.</summary>
public sealed class TravelBomb : TravelPart
{
    const float BeforeCurtain = 0.677f, FlyTime = 0.77f, AppearTime = 0.3f;
    const int WorstFault = 3;

    [Bind("bomb")] readonly Button button = null!;
    [Bind("bomb/animation")] readonly Animator motion = null!;
    [Bind] readonly Node words = null!;

    /// <summary>The curtain moves over another choice, and there is no mark: a bomb that flew meanwhile would never be counted, and nothing would lead home.</summary>
    bool isSwitchBoomPlayer;

    static OtherRoad Road => Screen.OtherRoad;

    /// <summary>It can be thrown.</summary>
    public bool IsReady => IsActiveAndEnabled && button.Interactable;

    protected override void OnCreated() => Bind(button, Throw);

    protected override void OnDisabled() => Node.KillTweens();

    public void StartBoomPlayer(TravelSimpleAccountInfo target)
    {
        Road.CloseAttackTip();
        Screen.CloseAllGamePopup();
        Rules.SetBombResult(null);
        Rules.SetOtherPlayerInfo(null);
        Node.SetActive(true);
        (Node.LocalPosition, Node.Scale) = (Screen.Effects.MachineVfxPos, default);
        Node.ScaleTo(1, AppearTime).With(Eases.OutBack);
        words.SetActive(false);
        (button.Interactable, isSwitchBoomPlayer) = (false, false);
        MusicManager.Inst.PlayLoopSound(SoundDefine.TRAVEL_BOMB_LOOP, Node);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_BOOM_APPEAR_ONCE);
        StartRoutine(CoStartBoom(target));
    }

    IEnumerator CoStartBoom(TravelSimpleAccountInfo target)
    {
        yield return Yielders.WaitForSeconds(BeforeCurtain);
        var car = Road.Player.PreloadCarBundle(target.carConfigId, null);
        yield return Screen.Curtain.PlayCutScene(() =>
        {
            MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_ATTACK_BGM);
            Rules.SetRandomPlayer(target);
            Rules.SetBombInfo(BombType.Random, target);
            SwitchToBoom();
        }, null, car, () =>
        {
            Aim();
            if (Tutorial.IsTutorialFinish(TutorialEnum.TravelAttack))
                Road.AskWhomToChoose();
        });
        Road.StartAttackCountdown(() => Node.SetActive(false));
        while (Rules.GetBombResult() == null && !Rules.PvpError)
            yield return null;
        if (Rules.GetBombResult() is { } result && !Rules.PvpError)
            Fly(result);
    }

    static void SwitchToBoom() => Road.SwitchToOtherView(isTheft: false);

    void Aim()
    {
        isSwitchBoomPlayer = false;
        Road.Player.SetAttackCrosshairActive(true);
        // The lesson says the same.
        if (Tutorial.IsTutorialFinish(TutorialEnum.TravelAttack))
            WindowMotion.Show(words, true);
        Enable(true);
    }

    void Enable(bool flag)
    {
        Road.Player.SetAttackBtnEnable(flag);
        button.Interactable = flag;
    }

    /// <summary>The player would rather aim at somebody else.</summary>
    public void SwitchBoomPlayer()
    {
        Tutorial.FinishTutorialDirectly(TutorialEnum.TravelAttackSecond);
        var car = Road.Player.PreloadCarBundle(Rules.GetTargetCurrentCarId(), null);
        Screen.Curtain.PlayCutScene(SwitchToBoom, null, car, Aim);
        Road.ShowAttackListBtn(false);
        Screen.AttackList.CloseAttackList();
        Road.Player.SetAttackCrosshairActive(false);
        WindowMotion.Show(words, false);
        isSwitchBoomPlayer = true;
    }

    /// <summary>By a tap on it, or on its mark.</summary>
    public void Throw()
    {
        Road.CloseAttackTip();
        if (isSwitchBoomPlayer || Rules.WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseBomb))
            return;
        Enable(false);
        Rules.ClickBombCrosshair(() =>
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_bomb_again"));
            Enable(true);
        });
        TravelSellingPoints.ClickBoom();
    }

    void Fly(UseBombResponse result)
    {
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_BOMB_LOOP);
        Road.ShowAttackListBtn(false);
        Screen.AttackList.CloseAttackList();
        var target = Road.Player.GetCrosshairAttackPos;
        motion.SetTrigger("boom");
        Node.MoveWorldTo(result.shieldResist ? target + TravelEffects.ShieldTop : target, FlyTime).With(Eases.InBack).Then(() => Land(result));
        After(FlyTime - TravelEffects.Meets, () => Screen.Effects.ShowShieldFX(result.shieldResist, target, null), "shield");
    }

    void Land(UseBombResponse result)
    {
        Road.Player.SetAttackCrosshairActive(false);
        TravelEffects.Shake(Road.Layer, null);
        var fault = Rules.GetTargetFaultLv();
        Road.PlayOtherPlayerAnimation(result.shieldResist ? TravelPlayerAnimationEnum.Idle : TravelPlayerAnimationEnum.Hit, Rules.GetTargetCurrentCarId(),
            result.shieldResist ? fault : Math.Min(fault + 1, WorstFault));
        Screen.RaidToast.ToastReward(1, 0, 0, result.Rate == 0 ? 0 : (result.itemInfo?.Add ?? 0) / result.Rate, result.Rate, Rules.IsPerfectBomb, () =>
        {
            Screen.RaidToast.ShowResult(AttackRewardEnum.BombReward, Rules.IsPerfectBomb, TravelController.ConvertSlotToRewards(result.itemInfo), TravelPvpState.WaitingBoom);
            Screen.Crystals.OnRefreshCoin();
        });
        Node.SetActive(false);
        MusicManager.Inst.PlaySoundClip(result.shieldResist ? SoundDefine.TRAVEL_DEFEND : SoundDefine.TRAVEL_BOOM);
    }
}
