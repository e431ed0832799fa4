using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>Counts before the player's eyes what a raid brings, and then a window tells him.</summary>
public sealed class RaidToast : TravelPart
{
    const float CountTime = 0.5f, TimesTime = 0.7f;

    [Bind("Canvas")] readonly Node plate = null!;
    [Bind("Canvas/txt_num")] readonly Text txtToastReward = null!;
    [Bind("beilv_di/txt_reward")] readonly Text txtRewardMultTip = null!;

    Animator Motion => field ??= GetComponent<Animator>()!;

    protected override void OnEnabled() => Hear<string>(EventEnum.TravelAnimationFrame, OnAnimationFrame);

    /// <summary>What has moved here doesn't go on behind another page.</summary>
    protected override void OnDisabled() => Tweens.Kill(this);

    public void Clear() => Node.SetActive(false);

    /// <param name="used">Which part of it this is, from 1.</param>
    /// <param name="left">How many are still to come.</param>
    public void ToastReward(int used, int left, long start, long added, int rate, bool isPerfect, Action? next)
    {
        WindowMotion.Show(Node, true);
        // What a shield has stopped leaves nothing to count.
        var counts = added > 0 || used > 1 || left > 0;
        plate.SetActive(counts);
        Tweens.Kill(this);
        Count(start, start + added, CountTime);
        var sequence = Tweens.Sequence();
        sequence.Named(this).On(Node);
        if (used == 1)
        {
            Motion.Play("idle_zero");
            sequence.Call(() => Motion.SetTrigger("start")).Pause(1.33f);
        }
        else
        {
            sequence.Call(() => Motion.SetTrigger("sweep")).Pause(0.5f);
        }
        if (left == 0)
        {
            if (rate > 1)
                AddTimes(sequence, start + added, rate);
            sequence.Call(() => Motion.SetTrigger(isPerfect ? "OutPerfect" : "out")).Pause(counts ? 2 : 0.5f);
        }
        if (next != null)
            sequence.Then(next);
    }

    void AddTimes(Sequence sequence, long sum, int rate)
    {
        sequence.Call(() =>
        {
            txtRewardMultTip.Content = Times(rate);
            Motion.SetTrigger("rate");
            After(0.3f, static () => MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_RESULT_RATE_JOIN), "rate joins");
        }).Pause(1).Call(() => Count(sum, sum * rate, TimesTime)).Pause(TimesTime);
    }

    void Count(long from, long to, float seconds)
    {
        txtToastReward.Content = Number(from);
        // The count before this one may not have come to its end.
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_NUMBER_GROW);
        if (from == to)
            return;
        MusicManager.Inst.PlayLoopSound(SoundDefine.TRAVEL_NUMBER_GROW, Node);
        Tweens.Value(0, 1, seconds, part => txtToastReward.Content = Number(from + (long)((to - from) * (double)part))).With(Eases.Linear).Named(this).On(Node)
            .Then(static () => MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_NUMBER_GROW));
    }

    static void OnAnimationFrame(string frame)
    {
        if (frame == "CaidaiStart")
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_RIBBONS_OUT);
        if (frame is "CaidaiStart" or "vfx_toast_kuang")
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_RESULT_FLASHING);
    }

    /// <summary>The window says the same as the toast, and leads home.</summary>
    public void ShowResult(AttackRewardEnum kind, bool isPerfect, List<CommonReward> rewards, TravelPvpState state)
    {
        WindowMotion.Show(Node, false);
        MusicManager.Inst.PlaySoundClip(SoundDefine.rewards);
        Surprise.Follow(Rules.RaidCause, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAttackRewardResult,
            new AttackRewardResultData(kind, isPerfect, rewards.FirstOrDefault()?.Num ?? 0, -1, () => UITravel.Current?.OtherRoad.SwitchToMyself(state, null))));
    }
}
