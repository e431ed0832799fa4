using System.Numerics;
using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>
/// Who gives what to whom. The number counts up, and grows with each further gift of the row; when it rests for a while the banner goes, and the film of the
/// gift begins.
/// </summary>
public sealed class RoomMessageGiftBroadcastItem : Component
{
    const float WinGap = 22;

    /// <summary>Up to the picture.</summary>
    const float NameRoom = 290;

    const int LongestName = 16;

    public const float SlideTime = 0.5f;

    const float CountStep = 0.12f, Rest = 1.5f, RestWithWin = 5, NextWin = 4, LeaveTime = 0.25f;

    /// <summary>What it looks like, by its worth in diamonds: the dearer, the warmer.</summary>
    static readonly (int From, string Style)[] looks = [(20_000, "banner gift-gold"), (1000, "banner gift-warm"), (300, "banner gift-plum"), (50, "banner gift"), (0, "banner gift-cool")];

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText sender = null!;
    [Bind] readonly EmojiText.EmojiText receiver = null!;
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Node goWeekStar = null!;
    [Bind] readonly Node win = null!;
    [Bind] readonly Image winMoney = null!;
    [Bind] readonly Text winSum = null!;
    [Bind] readonly Particles sparks = null!;

    ClientNoticeGift? lastGift;
    BroadcastQueue.QueueMsg? entry;
    GiftFlyToMicManager flights = null!;
    Func<int, Vector2?> seatOf = null!;
    Action? overAction, m_recycleAction;
    bool m_moveEnd;
    int m_numNow, m_numMax, crowdFundingEffectNum, lotteryIndex;

    public int Row { get; set; }

    /// <summary>Its place counted from where the first one stands.</summary>
    public int Slot { get; set; }

    protected override void OnCreated() => GetComponent<Button>()?.onClick.Add(() =>
    {
        if (lastGift != null)
            MicOperateHelper.PlayerCard(lastGift.GetSendFromUser().ToClientUserModel(), PermissionHelper.KickPermission.Chat);
    });

    protected override void OnEnabled() => Hear(EventManager.Inst.OnGiftChange, OnGiftChange);

    protected override void OnDisabled()
    {
        Node.KillTweens();
        CancelScheduled();
        Release();
    }

    void Release()
    {
        if (entry != null)
            (entry.shown, entry.combo, entry) = (false, false, null);
        lastGift = null;
    }

    /// <param name="over">The gift has been shown. What follows in its row gets a banner of its own.</param>
    /// <param name="recycle">The banner has gone.</param>
    public void RefreshMessage(BroadcastQueue.QueueMsg message, GiftFlyToMicManager flights, Func<int, Vector2?> seatOf, Action over, Action recycle)
    {
        var gift = (ClientNoticeGift)message.obj;
        (entry, lastGift, this.flights, this.seatOf, overAction, m_recycleAction) = (message, gift, flights, seatOf, over, recycle);
        (message.shown, m_moveEnd, crowdFundingEffectNum) = (true, false, gift.GetGiftView().GiftView.crowdFundEffect);
        head.Show(gift.GetSendFromUser());
        sender.OptimizeName(gift.GetSendFromUser().GetName() ?? "", LongestName, maxWidth: NameRoom);
        receiver.Content = gift.IsBatch ? LocalizationManager.GetLocalizationData("cr_sendall") : To(gift.GetSendToUser()?.GetName() ?? "");
        picture.LoadGift(gift.GetGiftView().GetId());
        win.SetActive(false);
        goWeekStar.SetActive(gift.GetGiftView().GiftView.isWeeklyStar);
        (m_numNow, m_numMax) = gift.isCommboGift ? (gift.GetGiftView().GetTotalNum(), gift.GetGiftView().GetTotalNum()) : (1, gift.GetGiftView().GetNum());
        Write(m_numNow);
        ShowWorth(gift);
        DoScroll();
    }

    string To(string name)
    {
        var words = LocalizationManager.GetLocalizationData("gift_to");
        return TextFormat.Fill(words, receiver.OptimizeName(name, LongestName, maxWidth: NameRoom - receiver.GetTextWidth(words.Replace("{0}", ""))));
    }

    void ShowWorth(ClientNoticeGift gift) => GetComponent<Image>()!.Style = looks.First(look => gift.DiamondValue >= look.From).Style;

    void DoScroll()
    {
        SetX(-Node.Size.X);
        Slide(0, SlideTime).With(Eases.OutCubic).Then(() =>
        {
            m_moveEnd = true;
            ShowWin();
            CountUp();
            FlyAway();
        });
    }

    /// <summary>How high it stands belongs to the group, also on its way.</summary>
    Tween Slide(float to, float seconds) => Tweens.Value(Node.AnchoredPosition.X, to, seconds, SetX).On(Node);

    void SetX(float x) => Node.AnchoredPosition = Node.AnchoredPosition with { X = x };

    void FlyAway() => flights.Play(lastGift!, picture.Node.Position, $"{Row}", seatOf);

    /// <summary>What was won stands behind it, however long it is.</summary>
    void Write(int value)
    {
        number.Content = $"×{value}";
        win.AnchoredPosition = win.AnchoredPosition with { X = number.Node.AnchoredPosition.X + number.PreferredWidth + WinGap };
    }

    void CountUp()
    {
        m_numNow = Math.Min(m_numMax, m_numNow + (m_numMax >= 99 ? 5 : 1));
        Write(m_numNow);
        Jump();
        if (m_numNow < m_numMax)
            After(CountStep, CountUp);
        else
            EndIn(RestOf(lastGift!));
    }

    void Jump()
    {
        number.Node.Scale = new(1.25f);
        number.Node.ScaleTo(1, 0.18f).With(Eases.OutQuad);
    }

    static float RestOf(ClientNoticeGift gift) => gift.GetLotteryAmount() is { } wins ? RestWithWin + NextWin * (wins.Length - 1) : Rest;

    void EndIn(float seconds) => After(seconds, AddRoomGiftEffect);

    /// <summary>What the gift has brought back, one sum after the other.</summary>
    void ShowWin()
    {
        CancelScheduled(nameof(ShowNextWin));
        lotteryIndex = 0;
        ShowNextWin();
    }

    void ShowNextWin()
    {
        if (lastGift?.GetLotteryAmount() is not { } amounts || lotteryIndex >= amounts.Length)
            return;
        var amount = amounts[lotteryIndex++];
        win.SetActive(lastGift.CanShowObtain(amount));
        winMoney.Sprite = Pictures.Load(lastGift.GetGiftCurrencyType() == GiftCurrencyType.Coin ? "Textures/Look/coin" : "Textures/Look/gem");
        winSum.Content = $"+{amount:N0}";
        if (lastGift.CanShowRecycle(amount))
            sparks.Play();
        if (lotteryIndex < amounts.Length)
            After(NextWin, ShowNextWin);
    }

    // Further gifts of the row

    void OnGiftChange(ClientNoticeGift notice, int crowdFundEffect)
    {
        if (lastGift == null || !lastGift.IsCombo(notice) || lastGift.GetGiftView().GetNum() != notice.GetGiftView().GetNum())
            return;
        crowdFundingEffectNum += crowdFundEffect;
        m_numMax = lastGift.GetGiftView().GetTotalNum();
        ShowWorth(lastGift);
        if (!m_moveEnd)
            return;
        m_numNow = m_numMax;
        Write(m_numNow);
        Jump();
        ShowWin();
        FlyAway();
        EndIn(RestOf(lastGift));
    }

    void AddRoomGiftEffect()
    {
        if (lastGift is not { } gift)
            return;
        var effects = crowdFundingEffectNum;
        flights.ClearQueue(gift, $"{Row}");
        RoomMessageData.AddRoomGiftEffect(gift.GetGiftView().GiftView, GiftsEffectType.Gifts, gift, effects);
        Release();
        overAction?.Invoke();
        Slide(-Node.Size.X, LeaveTime).With(Eases.InQuad).Then(() => m_recycleAction?.Invoke());
    }
}
