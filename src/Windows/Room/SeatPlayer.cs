using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat of a room. The waves round a head say that he speaks.</summary>
public sealed class SeatPlayer : Component
{
    [Bind] readonly MicRippleSkin waves = null!;
    [Bind] readonly Node place = null!;
    [Bind("place/icon")] readonly Image placeIcon = null!;
    [Bind] readonly Node person = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerMic mic = null!;
    [Bind] readonly PlayerVideo camera = null!;
    [Bind] readonly Node owner = null!;
    [Bind("names/name")] readonly EmojiText.EmojiText label = null!;
    [Bind] readonly MicGift gift = null!;
    [Bind] readonly RoyalMicUpEffect royal = null!;
    [Bind] readonly Node score = null!;
    [Bind("score/count")] readonly Text scoreCount = null!;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public int Mic { get; private set; }

    /// <summary>Who sits there, as it is shown; 0 for nobody.</summary>
    public long UserId { get; private set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(Tap);

    /// <summary>Whether admins may lock seats is asked anew each time, since the owner can change it.</summary>
    void Tap()
    {
        if (GetComponent<SeatDragger>() is { HasLifted: true })
            return;
        var role = RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() ?? RoomEnum.UserRoleEnum.Guest;
        if (role == RoomEnum.UserRoleEnum.Admin)
            RoomLogic.RequestRoomMicManage(() => MicOperateFactory.CreateMicOperate(role).DoMicOperate(Mic));
        else
            MicOperateFactory.CreateMicOperate(role).DoMicOperate(Mic);
    }

    public void Show(int number)
    {
        Mic = number;
        var user = Seats.GetUserModelByMic(number);
        UserId = user?.GetUserId() ?? 0;
        place.SetActive(user == null);
        person.SetActive(user != null);
        ShowScore();
        owner.SetActive(user?.GetUserRole() == RoomEnum.UserRoleEnum.Owner);
        if (user == null)
        {
            var isLocked = Seats.IsMicLocked(number);
            waves.Leave();
            mic.Exit();
            camera.Exit();
            placeIcon.Sprite = Pictures.Load(isLocked ? "Textures/Icons/lock-simple-fill" : "Textures/Icons/armchair-fill");
            label.Content = isLocked ? LocalizationManager.GetLocalizationData("room_locked") : TextFormat.Fill(LocalizationManager.GetLocalizationData("room_seat"), number + 1);
            return;
        }
        head.Show(user);
        label.OptimizeName(user.GetName() ?? "", 12, maxWidth: owner.ActiveSelf ? 170 : 220);
        waves.Enter(user);
        mic.Enter(user);
        camera.Enter(user);
    }

    public void ShowScore()
    {
        var hearts = Seats.GetUserModelByMic(Mic)?.GiftScore ?? 0;
        score.SetActive(hearts > 0);
        scoreCount.Content = $"{hearts:N0}";
    }

    /// <summary>Where gifts fly to.</summary>
    public System.Numerics.Vector2 Middle => place.LocalToWorld(place.Rect.Centre);

    /// <summary>A picture moves over the head.</summary>
    public void Play(MicEmojiEffectItem item)
    {
        item.Node.SetParent(Node);
        item.Node.AnchoredPosition = default;
    }

    public void PlayGift(long giftId) => gift.Play(giftId + MicGift.IdOffset);

    public void Greet() => royal.Play();

    public void Speak() => waves.Show();
}
