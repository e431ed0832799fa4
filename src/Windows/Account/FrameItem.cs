using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One avatar frame to try on.</summary>
public sealed class FrameItem : BaseBehaviour
{
    const int MillisecondsOfMinute = 60_000;

    [Bind] readonly HeadInfo? head = null;
    [Bind("head")] readonly AlphaGroup? look = null;
    [Bind] readonly Node? lockMark = null;
    [Bind] readonly Node? tick = null;
    [Bind] readonly Node? sale = null;
    [Bind] readonly Text? saleText = null;
    [Bind] readonly Node? time = null;
    [Bind] readonly Text? timeText = null;

    public OrnamentsFaceItem? Frame { get; private set; }

    public bool IsOn { get; private set; }

    protected override void OnCreated() => GetComponent<Button>()?.onClick.Add(() =>
    {
        if (Frame != null)
            EventManager.Inst.OrnamentsTryOn.Invoke(Frame);
    });

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OrnamentsTryOn, OnTryOn);
        Hear(EventEnum.TIMEPASS, ShowTime);
    }

    void OnTryOn(OrnamentsFaceItem frame) => Mark(Frame?.FId == frame.FId);

    public void Show(OrnamentsFaceItem? frame, bool isOn)
    {
        Frame = frame;
        Mark(isOn);
        if (frame == null || head == null)
            return;
        var own = PlayerData.Inst;
        head.Show(own.id, own.avatarUrl, frame.FId);
        look!.Alpha = frame.IsGot ? 1 : 0.75f;
        lockMark!.SetActive(!frame.IsGot);
        frame.IsEverDiscount = frame.IsDisccount;
        sale!.SetActive(frame.IsEverDiscount);
        if (frame.IsEverDiscount)
            saleText!.Content = $"−{100 - frame.salePrice * 100 / Math.Max(1, frame.FGotSpendCount)}%";
        ShowTime();
    }

    void ShowTime()
    {
        if (Frame == null || time == null)
            return;
        var left = Frame.ExpiresTime - TimeHelper.ServerMilliseconds;
        time.SetActive(Frame.FIsLimit > 0 && left > 0);
        timeText!.Content = left > 0 ? TimeHelper.GetOverTimeStr((int)(left / MillisecondsOfMinute), false) : "";
    }

    void Mark(bool isOn)
    {
        IsOn = isOn;
        tick?.SetActive(isOn && Frame?.IsGot != false);
        GetComponent<Image>()?.Style = isOn ? Frame?.IsGot == false ? "row self" : "card used" : "card";
    }
}
