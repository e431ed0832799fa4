using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What is said and thrown round the card table: bubbles at the seats, and things that fly between them.</summary>
public sealed class GamblingPlayerChat : BaseBehaviour
{
    const float LongestGap = 0.2f;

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

    /// <param name="dealing">The buttons beside the dealer, over which his words lie.</param>
    public void Init(Dictionary<SeatEnum, MiniBetGame.SeatPlayer> players, Dictionary<SeatEnum, GamblingSeatWidget> seats, Node others, Node dealing)
    {
        (seatPlayerInfos, seatWidgets, playersTrs) = (players, seats, others);
        foreach (var (seat, widget) in seats)
        {
            var bubble = playerChatList[seat] = selfChat.Copy(widget.GetChatRoot).GetComponent<GamblingChatWidget>()!;
            bubble.SetSeat(seat);
            widget.Changed += () => bubble.Await(widget.SeatPlayer);
        }
        playerChatList[SeatEnum.DealerSeat].Beneath = dealing.GetOrAddComponent<AlphaGroup>();
    }

    protected override void OnEnabled()
    {
        Hear<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.GamblingChatRes, line => Say(line.Idx, line.emojiId, line.Msg, line.sendPlayerInfo));
        Hear<ChatToAllTotalResponse>(EventEnum.GamblingAllChatRes, lines =>
        {
            foreach (var line in lines.chatMessages)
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
            else
                GiftFlight.Throw(this, nodeLudoGift, thrown.GiftId, () => (from?.GetHeadPos ?? playersTrs.Position, to.GetHeadPos), to.YFlip, () => to.PlayGift(thrown.GiftId, showSound: false));
        }
    }

    protected override void OnDisabled() => GiftFlight.Clear(this, nodeLudoGift);
}
