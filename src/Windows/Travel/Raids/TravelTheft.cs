using System.Collections;
using System.Numerics;
using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's thief. He runs off, winks, and gropes for the other one's crystals wherever the player taps.</summary>
public sealed class TravelTheft : TravelPart
{
    const float StealDelay = 0.8f, MascotTime = 1.33f, MissTime = 1, StealTime = 1.2f, AfterTheft = 1, LongLook = 3;

    [Bind("node_steal_result")] readonly Node nodeStealResult = null!;
    [Bind("node_steal_result/animation")] readonly Skeleton stealResultAnimation = null!;

    Node? lastMiss;

    /// <summary>Where he gropes.</summary>
    public Vector2 CrosshairTarget { get; set; }

    static OtherRoad Road => Screen.OtherRoad;

    public void StartSteal(TravelSimpleAccountInfo target)
    {
        Screen.CloseAllGamePopup();
        Rules.SetOtherPlayerInfo(null);
        Rules.SetStealInfo(target);
        Screen.Effects.Play("Thief", MascotTime, Screen.Effects.MachineVfxPos);
        Screen.StartRoutine(CoStartSteal(Road.Player.PreloadCarBundle(target.carConfigId, null)));
    }

    IEnumerator CoStartSteal(TravelPreloadResHandle? car)
    {
        yield return Yielders.WaitForSeconds(StealDelay);
        yield return Screen.Curtain.PlayCutScene(static () =>
        {
            Road.SwitchToOtherView(isTheft: true);
            MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_ATTACK_BGM);
        }, () =>
        {
            ShowStealAnimation();
            Road.StartAttackCountdown(null);
        }, car, null);
    }

    void ShowStealAnimation()
    {
        nodeStealResult.SetActive(true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL_WINK);
        stealResultAnimation.Play(BaseBundle.FigureAnimation);
        After(Math.Max(0.1f, stealResultAnimation.Duration(BaseBundle.FigureAnimation)), () =>
        {
            nodeStealResult.SetActive(false);
            if (Rules.pvpState != TravelPvpState.WaitingSteal)
                return;
            Road.Player.ResetStealCrossHairPos();
            Road.Player.ShowStealCrossHair(true);
        });
    }

    /// <param name="used">Which try it is, from 1.</param>
    /// <param name="left">How many are still to come.</param>
    public void PlayMascotRes(int used, int left, long soFar, long added, int rate)
    {
        Screen.RaidToast.ToastReward(used, left, soFar, added, rate, Rules.IsPerfectSteal, null);
        if (added != 0)
        {
            Screen.Effects.PlayAt(CrosshairTarget, "Stolen", StealTime);
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL);
        }
        else
        {
            Screen.Effects.Play("Miss", MissTime, Road.Layer.WorldToLocal(CrosshairTarget), start: SayOnce, parent: Road.Layer);
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_STEAL_MISS);
        }
        if (left == 0)
            Screen.StartRoutine(CoStealFinish(rate > 1));
    }

    /// <summary>Its words are wider than it is from one place to the next, and many try them all quickly.</summary>
    void SayOnce(Node miss)
    {
        if (lastMiss.Alive() is { } before && before != miss)
            WindowMotion.Show(before, false);
        lastMiss = miss;
    }

    static IEnumerator CoStealFinish(bool hasRate)
    {
        if (Rules.PvpError)
            yield break;
        yield return Yielders.WaitForSeconds(AfterTheft);
        Road.Player.ShowEmoji(true);
        yield return Yielders.WaitForSeconds(hasRate ? LongLook : AfterTheft);
        Screen.Crystals.OnRefreshCoin();
        Screen.RaidToast.ShowResult(AttackRewardEnum.StealReward, Rules.IsPerfectSteal, Rules.GetCurrentStealRewards() ?? [], TravelPvpState.WaitingSteal);
    }
}
