using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>How many times as much a spin costs and brings.</summary>
public sealed class TravelRate : TravelPart
{
    const float TopRateTime = 0.7f;

    [Bind("btn_rate")] readonly Button btnRate = null!;
    [Bind("btn_rate/txt_rate")] readonly Text txtRate = null!;
    [Bind("btn_rate/vfx")] readonly Node newRateVfx = null!;
    [Bind("btn_spin/faces/cost/num")] readonly Text txtCost = null!;
    [Bind("node_deree_toast")] readonly Animator rateToast = null!;
    [Bind("node_deree_toast/style_1/Text")] readonly Text txtToast1 = null!;
    [Bind("node_deree_toast/style_2/Text")] readonly Text txtToast2 = null!;
    [Bind("rate_bubble")] readonly RateBubbleTip rateBubble = null!;

    public Button Button => btnRate;

    public RateBubbleTip Bubble => rateBubble;

    protected override void OnCreated() => Bind(btnRate, static () =>
    {
        if (Data.IsCompleteBeginner)
            Rules.SwitchRate();
    });

    protected override void OnEnabled()
    {
        Hear<int>(EventEnum.NewSlotRateUnlock, OnNewSlotRateUnlock);
        Hear<CurrentCompletedConditionRateResponse>(MessageTypeV2.CurrentCompletedConditionRateCmd, static _ =>
        {
            if (Screen.IsAllInit)
                Data.CheckUpLocalTopRate();
        });
    }

    /// <param name="showTop">With some glitter when it is the highest.</param>
    public void UpdateSlotRate(int rate, bool showTop)
    {
        var shown = Data.IsCompleteBeginner ? rate : 1;
        txtRate.Content = Times(shown);
        txtCost.Content = (shown * Math.Max(1, Data.basePower)).ToString(CultureInfo.InvariantCulture);
        var isMore = Data.IsCompleteBeginner && shown < Data.LocalTopRate;
        newRateVfx.SetActive(isMore);
        if (!isMore && showTop)
            Screen.Effects.Play("TopRate", TopRateTime, btnRate.Node.Rect.Centre, parent: btnRate.Node);
    }

    public void SwitchRate(int rate, bool isTop)
    {
        UpdateSlotRate(rate, true);
        txtToast1.Content = txtToast2.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_slot_rate_change"), rate);
        rateToast.SetTrigger(isTop ? "Toast2" : "Toast1");
        MusicManager.Inst.PlaySoundClip(rate == 1 ? SoundDefine.TRAVEL_RATE_DOWN : SoundDefine.TRAVEL_RATE_UP);
    }

    void OnNewSlotRateUnlock(int rate)
    {
        UpdateSlotRate(Data.CurrentRate, false);
        if (TimeHelper.IsToday(Data.DailyTopSlotRateRemind.Value))
            return;
        Data.DailyTopSlotRateRemind.Value = TimeHelper.ServerSeconds;
        SlotRateTip(rate);
    }

    public void SlotRateTip(int rate)
    {
        if (!Data.IsCompleteBeginner)
            return;
        newRateVfx.SetActive(true);
        rateBubble.Load(rate, TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_rate_unlock"), rate));
    }
}
