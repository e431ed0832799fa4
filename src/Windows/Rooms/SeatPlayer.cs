using System.Numerics;
using ChatRoom;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat of a room. The waves round a head say that he speaks.</summary>
public sealed class SeatPlayer : Component
{
    const int LongestName = 14, MostHearts = 9_999_999, GiftsInRow = 10;

    /// <summary>Seconds for which a gift moves on the seat before the next one does.</summary>
    const float GiftTime = 2;

    static readonly SKColor own = new(93, 255, 172);

    [Bind] readonly MicRippleSkin waves = null!;
    [Bind] readonly Node place = null!;
    [Bind("place/icon")] readonly Image placeIcon = null!;
    [Bind("place/note")] readonly Text note = null!;
    [Bind] readonly Node person = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerMic mic = null!;
    [Bind] readonly PlayerVideo camera = null!;
    [Bind] readonly Node owner = null!;
    [Bind] readonly Node names = null!;
    [Bind("names/name")] readonly EmojiText.EmojiText label = null!;
    [Bind] readonly MicGift gift = null!;
    [Bind] readonly SeatLightingGame light = null!;
    [Bind] readonly RoyalMicUpEffect royal = null!;
    [Bind] readonly Node score = null!;
    [Bind("score/count")] readonly Text scoreCount = null!;

    readonly Queue<(long Gift, double LandsAt)> micGiftQueue = [];

    /// <summary>Null before the seat has shown anything.</summary>
    long? shown;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public int Mic { get; private set; }

    /// <summary>Only the face is shown.</summary>
    public bool IsSmall { get; set; }

    /// <summary>Where the head of whoever sits there is, in the scene.</summary>
    public Vector2 HeadPosition => place.LocalToWorld(place.Rect.Centre);

    /// <summary>Seats are smaller beside a board that the room watches.</summary>
    public float HeadSize => place.Rect.Width * Node.Scale.X;

    /// <summary>Who sits there, as it is shown; 0 for nobody.</summary>
    public long UserId => shown ?? 0;

    /// <summary>A double tap on somebody who can be seen.</summary>
    public Action<SeatPlayer>? OnDoubleClickEvent { get; set; }

    EventTriggerListener Touch => field ??= EventTriggerListener.Get(Node);

    /// <summary>Only where a second tap can follow, the first one has to wait for it.</summary>
    bool WaitsForSecondTap => Touch.onDoubleClick != null;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() => TapSeat(hasWaited: false));
        Touch.onClick = _ => TapSeat(hasWaited: true);
    }

    void TapSeat(bool hasWaited)
    {
        if (hasWaited != WaitsForSecondTap)
            return;
        MicUpGuide.Record(Mic);
        Tap();
        PlayerPrefsUtil.SetBoolWithID(RoomKey.MIC_UP_INITIATIVE, true, "_");
    }

    /// <summary>Whether admins may lock seats is asked anew each time, since the owner can change it.</summary>
    public void Tap()
    {
        if (GetComponent<SeatDragger>() is { HasLifted: true } || RoomLogic.Inst.LogicData.userModel.Value is not { } me)
            return;
        if (UserId == 0 && me.GetSlienced())
            UIHelper.Toast("cr_beenbanclient");
        else if (me.GetUserRole() == RoomEnum.UserRoleEnum.Admin)
            RoomLogic.RequestRoomMicManage(() => MicOperateFactory.CreateMicOperate(me.GetUserRole()).DoMicOperate(Mic));
        else
            MicOperateFactory.CreateMicOperate(me.GetUserRole()).DoMicOperate(Mic);
    }

    /// <param name="isSeen">Whoever sits down or stands up does so before the player's eyes.</param>
    public void Show(int number, bool isSeen = false)
    {
        Mic = number;
        var user = Seats.GetUserModelByMic(number);
        var id = user?.GetUserId() ?? 0;
        var isOther = shown != id;
        if (isOther)
        {
            ClearmGiftQueue();
            light.Play(0);
            if (user != null)
                Clear();
        }
        GetComponent<Button>()!.About = user?.GetUserId();
        WindowMotion.Show(place, user == null, place);
        WindowMotion.Show(person, user != null, person);
        WindowMotion.Show(names, user != null && !IsSmall);
        if (isOther && (!isSeen || shown == null))
            EndMotion();
        shown = id;
        note.Node.SetActive(!IsSmall);
        mic.Node.SetActive(!IsSmall);
        Touch.onDoubleClick = user is { CanBeSeen: true } ? _ => OnDoubleClickEvent?.Invoke(this) : null;
        ShowScore();
        if (user == null)
        {
            ShowEmpty(Seats.IsMicLocked(number));
            return;
        }
        owner.SetActive(user.GetUserRole() == RoomEnum.UserRoleEnum.Owner);
        head.Show(user);
        label.Color = user.IsMySelf() ? own : SKColors.White;
        label.OptimizeName(user.GetName() ?? "", LongestName, maxWidth: owner.ActiveSelf ? 170 : 220);
        waves.Enter(user);
        mic.Enter(user);
        camera.Enter(user);
    }

    /// <summary>Whoever comes is not seen in what the last one leaves.</summary>
    void Clear()
    {
        EndMotion();
        person.SetActive(false);
        names.SetActive(false);
    }

    void EndMotion()
    {
        foreach (var part in (Node[])[place, person, names])
            part.KillTweens(complete: true);
    }

    void ShowEmpty(bool isLocked)
    {
        waves.Leave();
        mic.Exit();
        camera.Exit();
        placeIcon.Sprite = Pictures.Load(isLocked ? "Textures/Icons/lock-simple-fill" : "Textures/Icons/armchair-fill");
        note.Content = isLocked ? LocalizationManager.GetLocalizationData("room_locked") : TextFormat.Fill(LocalizationManager.GetLocalizationData("room_seat"), Mic + 1);
    }

    /// <summary>He himself sits here, with his camera on.</summary>
    public bool CanBeSeen => UserId == PlayerData.Inst.id && Seats.GetMyUserModel()?.GetMicVideo() == true;

    /// <summary>What others see of whoever sits here.</summary>
    public SKImage Picture() => Painter.Picture(head.Node);

    public void ShowScore()
    {
        const int Short = 10_000;
        var hearts = Seats.GetUserModelByMic(Mic)?.GiftScore ?? 0;
        score.SetActive(hearts > 0 && !IsSmall);
        scoreCount.Content = hearts < Short ? $"{hearts:N0}" : Util.ToKMString(Math.Min(hearts, MostHearts)) + (hearts > MostHearts ? "+" : "");
    }

    /// <summary>Where gifts fly to.</summary>
    public System.Numerics.Vector2 Middle => place.LocalToWorld(place.Rect.Centre);

    /// <summary>A picture moves over the head.</summary>
    public void Play(MicEmojiEffectItem item)
    {
        item.Node.SetParent(Node);
        item.Node.AnchoredPosition = default;
    }

    // Gifts move on the seat one after the other

    protected override void OnDisabled() => ClearmGiftQueue();

    /// <summary>What is given while the player looks at another page is over when he is back.</summary>
    public void PlayMicGift(long giftId, int count)
    {
        if (!Node.ActiveInHierarchy)
            return;
        for (var i = 0; i < count && micGiftQueue.Count < GiftsInRow; i++)
            micGiftQueue.Enqueue((giftId, GiftFlyToMicManager.NextLanding));
        if (!IsScheduled(nameof(PlayNextGift)))
            PlayNextGift();
    }

    void PlayNextGift()
    {
        if (!micGiftQueue.TryPeek(out var next))
            return;
        if (next.LandsAt > Clock.Time)
        {
            After((float)(next.LandsAt - Clock.Time), PlayNextGift);
            return;
        }
        micGiftQueue.Dequeue();
        gift.Play(next.Gift + GoodsCatalogue.OnSeat);
        After(GiftTime, PlayNextGift);
    }

    /// <summary>They were for somebody else, or for another arrangement of the seats.</summary>
    public void ClearmGiftQueue()
    {
        micGiftQueue.Clear();
        gift.Stop();
    }

    public void Greet() => royal.Play();

    public void Speak() => waves.Show();
}
