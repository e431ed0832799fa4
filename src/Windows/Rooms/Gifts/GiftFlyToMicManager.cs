using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>So many pictures of a gift fly from its banner to the seat of whoever gets it.</summary>
public sealed record GiftFlyToMicData(long gift_id, int num, Vector2 from, Vector2 to);

/// <summary>Lets gifts fly to the seats, two kinds at a time.</summary>
public sealed class GiftFlyToMicManager : Component
{
    const int emitter_count = 2;

    [Bind] readonly Node item = null!;

    Emitter[] emitterList = [];

    /// <summary>When the picture of a gift that is told of now reaches its seat. What the gift does there begins then.</summary>
    public static double NextLanding => Clock.Time + (ClientRoomLocalSetting.instance.giftFly ? RoomMessageGiftBroadcastItem.SlideTime + GiftFlyEffectItem.Journey : 0);

    /// <summary>Where somebody of this colour sits at the board that the room watches; null when there is none.</summary>
    public Func<int, Vector2?> HeadOf { get; set; } = static _ => null;

    protected override void OnCreated()
    {
        item.SetActive(false);
        emitterList = [.. Enumerable.Range(0, emitter_count).Select(_ => new Emitter(this))];
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnMicDown, OnMicDown);
        Hear(EventManager.Inst.JumpChatRoom, OnJumpChatRoom);
        Hear(RoomMicLogic.Inst.LogicData.m_roomMicType, OnRoomModeChanged);
    }

    protected override void OnDisabled() => Clear();

    static string GetKey(ClientNoticeGift gift, string key) => $"{gift.GetGiftView().GetId()}_{gift.GetSendToUser()?.GetUserId()}_{key}";

    /// <param name="seatOf">Where a seat is on the screen; null when it can't be seen.</param>
    public void Play(ClientNoticeGift gift, Vector2 from, string key, Func<int, Vector2?> seatOf)
    {
        if (!gift.micEffect || !ClientRoomLocalSetting.instance.giftFly || gift.GetSendToUser() is not { } to
            || Array.Find(emitterList, static emitter => !emitter.isLaunching) is not { } standby)
            return;
        standby.key = GetKey(gift, key);
        foreach (var place in PlacesOf(gift, to, seatOf))
            standby.Enqueue(new GiftFlyToMicData(gift.GetGiftView().GetId(), gift.GetGiftView().GetNum(), from, place));
    }

    /// <summary>Whoever plays at the watched board can sit in the room too.</summary>
    IEnumerable<Vector2> PlacesOf(ClientNoticeGift gift, ClientUserTinyModel to, Func<int, Vector2?> seatOf)
    {
        if (RoomMicLogic.Inst.LogicData.GetUserModelByUid(to.GetUserId()) is { } seated && seatOf(seated.GetMicOrder()) is { } seat)
            yield return seat;
        if (gift.gameSeat >= 0 && HeadOf(gift.gameSeat) is { } head)
            yield return head;
    }

    /// <summary>What has not left yet stays.</summary>
    public void ClearQueue(ClientNoticeGift gift, string key)
    {
        foreach (var emitter in emitterList)
            if (emitter.key == GetKey(gift, key))
                emitter.ClearQueue();
    }

    void OnMicDown(int mic, long user_id)
    {
        foreach (var emitter in emitterList)
            if (emitter.key.Split('_') is [_, var to, ..] && to == $"{user_id}")
                emitter.Stop();
    }

    void OnJumpChatRoom(bool isPreEnter) => Clear();

    void OnRoomModeChanged(RoomMicType type) => Clear();

    void Clear()
    {
        foreach (var emitter in emitterList)
            emitter.Stop();
    }

    /// <summary>Launches the pictures of one gift, one after the other.</summary>
    sealed class Emitter(GiftFlyToMicManager owner)
    {
        const float interval = 0.2f;

        /// <summary>More than these nobody can tell apart.</summary>
        const int MostPictures = 12;

        readonly Queue<GiftFlyToMicData> queue = [];
        readonly List<GiftFlyEffectItem> flying = [], resting = [];
        ScheduledCall? next;
        int left;

        public string key = "";

        public bool isLaunching { get; private set; }

        public void Enqueue(GiftFlyToMicData data)
        {
            queue.Enqueue(data);
            if (isLaunching)
                return;
            isLaunching = true;
            TryPlay();
        }

        void TryPlay()
        {
            if (!queue.TryDequeue(out var data))
            {
                isLaunching = false;
                return;
            }
            left = Math.Min(MostPictures, data.num);
            Launch(data);
        }

        void Launch(GiftFlyToMicData data)
        {
            if (left == 0)
            {
                TryPlay();
                return;
            }
            left--;
            var picture = resting.Count > 0 ? resting[^1] : owner.item.Copy(owner.Node).GetComponent<GiftFlyEffectItem>()!;
            resting.Remove(picture);
            flying.Add(picture);
            picture.Fly(data, () => Return(picture));
            next = owner.After(interval, () => Launch(data));
        }

        void Return(GiftFlyEffectItem picture)
        {
            picture.Node.SetActive(false);
            if (flying.Remove(picture))
                resting.Add(picture);
        }

        public void ClearQueue()
        {
            queue.Clear();
            next?.Cancel();
            (left, isLaunching) = (0, false);
        }

        public void Stop()
        {
            ClearQueue();
            key = "";
            foreach (var picture in flying.ToArray())
                Return(picture);
        }
    }
}

/// <summary>One picture of a gift on its way.</summary>
public sealed class GiftFlyEffectItem : Component
{
    public const float Journey = 0.9f;

    const float Stay = 0.25f, Bend = 180;

    [Bind] readonly RawImage image = null!;

    public void Fly(GiftFlyToMicData data, Action onFinished)
    {
        Node.SetActive(true);
        image.LoadGift(data.gift_id);
        var bend = (Random.Shared.NextSingle() * 2 - 1) * Bend * Node.WorldScale.X;
        Node.KillTweens();
        (Node.Position, Node.Scale) = (data.from, Vector2.One);
        Tweens.Value(0, 1, Journey, part =>
        {
            var arc = MathF.Sin(part * MathF.PI) * bend;
            Node.Position = Vector2.Lerp(data.from, data.to, part) + new Vector2(arc, MathF.Abs(arc) / 2);
            Node.Scale = new Vector2(1 - 0.35f * part);
        }).With(Eases.InOutSine).On(Node).Then(() => Node.ScaleTo(0, Stay).With(Eases.InBack).Then(onFinished));
    }
}

/// <summary>A gift that moves on the seat of whoever got it, once.</summary>
public sealed class MicGift : Component
{
    [Bind] readonly Skeleton figure = null!;

    protected override void OnCreated() => figure.onComplete.Add(_ => Stop());

    public void Play(long id)
    {
        Node.SetActive(true);
        figure.Node.SetActive(false);
        AssetBundleManager.Inst.LoadAssetBundle<DefaultSpineBundle>((int)id, Node, bundle =>
        {
            figure.Data = bundle.skeData;
            figure.Node.SetActive(true);
            figure.Play("animation");
        }, _ => Stop());
    }

    public void Stop() => Node.SetActive(false);
}
