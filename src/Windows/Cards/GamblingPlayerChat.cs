using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What is said and thrown round the card table: bubbles at the seats, and things that fly between them.</summary>
public sealed class GamblingPlayerChat : BaseBehaviour
{
    const string FlyingGift = "Blueprints/UI/Game/Ludo/FlyingGift";

    /// <summary>So much of the flight a thing grows; then it gets smaller again.</summary>
    const float Rise = 0.4f, LongestGap = 0.2f;

    [Bind] readonly Node nodeLudoGift = null!;
    [Bind] readonly Node selfChat = null!;

    readonly Dictionary<SeatEnum, GamblingChatWidget> playerChatList = [];

    /// <summary>Things of people without a seat come one after another.</summary>
    readonly Queue<SendGiftData> sendGiftQueue = [];

    Dictionary<SeatEnum, MiniBetGame.SeatPlayer> seatPlayerInfos = [];
    Dictionary<SeatEnum, GamblingSeatWidget> seatWidgets = [];
    Node playersTrs = null!;
    double nextAt;

    sealed record SendGiftData(int GiftId, int SendId, int[] RecieveIds, int[] Seats);

    public void Init(Dictionary<SeatEnum, MiniBetGame.SeatPlayer> players, Dictionary<SeatEnum, GamblingSeatWidget> seats, Node others)
    {
        (seatPlayerInfos, seatWidgets, playersTrs) = (players, seats, others);
        foreach (var (seat, widget) in seats)
        {
            var bubble = playerChatList[seat] = selfChat.Copy(widget.GetChatRoot).GetComponent<GamblingChatWidget>()!;
            bubble.SetSeat(seat);
        }
    }

    protected override void OnEnabled()
    {
        Hear<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.GamblingChatRes, line => Say(line.Idx, line.emojiId, line.Msg, line.sendPlayerInfo));
        Hear<ChatToAllTotalResponse>(EventEnum.GamblingAllChatRes, lines =>
        {
            foreach (var line in lines.chatMessages.Where(static line => line.Idx != PlayerData.Inst.id))
                Say(line.Idx, line.emojiId, line.Msg, line.sendPlayerInfo);
        });
        Hear<int, int, int[], int[]>(EventEnum.GamblingSendGift, SendGift);
    }

    void Say(int player, int emoji, string text, Common.PlayerInfo? sender)
    {
        if (GetPlayerSeat(player) is { } seat)
            playerChatList[seat.seatEnum].ShowChat(emoji, text, sender);
    }

    GamblingSeatWidget? GetPlayerSeat(int player) =>
        player == PlayerData.Inst.id ? seatWidgets[SeatEnum.OwnSeat]
        : seatWidgets.Values.FirstOrDefault(widget => widget.seatEnum != SeatEnum.OwnSeat && widget.SeatPlayer?.Idx == player);

    // Things that are thrown

    void SendGift(int giftId, int sendId, int[] receivers, int[] seats)
    {
        var thrown = new SendGiftData(giftId, sendId, receivers, seats);
        if (GetPlayerSeat(sendId) != null)
            Play(thrown);
        else
            sendGiftQueue.Enqueue(thrown);
    }

    protected override void OnUpdate()
    {
        if (sendGiftQueue.Count == 0 || Clock.RealTime < nextAt)
            return;
        Play(sendGiftQueue.Dequeue());
        nextAt = sendGiftQueue.Count == 0 ? 0 : Clock.RealTime + Random.Shared.NextSingle() * LongestGap;
    }

    void Play(SendGiftData thrown)
    {
        var from = GetPlayerSeat(thrown.SendId);
        foreach (var (place, receiver) in thrown.RecieveIds.Index())
        {
            var to = GetPlayerSeat(receiver) ?? (thrown.Seats.ElementAtOrDefault(place) is > 0 and var seat ? seatWidgets.GetValueOrDefault((SeatEnum)seat) : null);
            if (to == null)
                continue;
            if (thrown.SendId == -1 || thrown.SendId == receiver)
                to.PlayGift(thrown.GiftId, showSound: true);
            else if (SceneNodeAgent.FetchObject(nodeLudoGift, FlyingGift, this, false) is { } flying)
                AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(thrown.GiftId, flying, gift => Throw(from, to, thrown.GiftId, flying, gift), _ => Land(flying));
        }
    }

    void Throw(GamblingSeatWidget? from, GamblingSeatWidget to, int giftId, Node flying, LDGiftBundle bundle)
    {
        if (bundle.config is not { } config)
        {
            Land(flying);
            return;
        }
        HeadGiftCtrl.PlaySound(bundle);
        flying.SetActive(true);
        flying.Position = from?.GetHeadPos ?? playersTrs.Position;
        var picture = flying.Find("img")!;
        picture.GetComponent<Image>()!.Sprite = bundle.vfxIcon;
        picture.Angle = 0;
        var shadow = flying.Find("shadow")!;
        shadow.SetActive(config.useShadow);
        shadow.AnchoredPosition = config.shadowPos;
        if (config.vfxNeedRotation)
            picture.TurnTo(-360, config.flyDuration).With(Eases.Linear);
        var side = new Vector2(config.yFlip && to.YFlip ? -1 : 1, 1);
        picture.Scale = side;
        picture.ScaleTo(side * config.vfxScale, config.flyDuration * Rise).Then(() => picture.ScaleTo(side, config.flyDuration * (1 - Rise)));
        flying.MoveWorldTo(to.GetHeadPos, config.flyDuration).With(Eases.OutCubic).Then(() =>
        {
            Land(flying);
            to.PlayGift(giftId, showSound: false);
        });
    }

    void Land(Node flying)
    {
        flying.Find("img")?.KillTweens();
        flying.KillTweens();
        SceneNodeAgent.ReturnObject(this, flying);
    }

    protected override void OnDisabled()
    {
        foreach (var flying in nodeLudoGift.Children.ToArray())
            Land(flying);
    }
}
