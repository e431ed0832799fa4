using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>A film that waits for its turn, and what the room is told when it has been seen.</summary>
public sealed record GiftPlayEffectModel(GiftView giftView, LargeGiftAnimationModel largeGiftAnimationModel, ClientUserTinyModel? Receiver);

/// <summary>Plays the films of great gifts and of vehicles over the room, one after the other.</summary>
public sealed class GiftsEffectMananger : Component
{
    /// <summary>What comes when so many wait is only told by banners and lines.</summary>
    const int MostWaiting = 60;

    const float Pause = 0.1f, HeadTime = 0.22f;

    [Bind] readonly SimpleVideoPlayer avproPlayer = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly RoomCarShow car = null!;

    readonly Queue<GiftPlayEffectModel> m_giftQueue = [], m_roomCarQueue = [];
    GiftPlayEffectModel? m_curModel;
    bool m_isPlaying;

    public static GiftsEffectMananger? instance { get => current.Value.Item; private set => current.Value.Item = value; }

    static readonly AppStatic<Holder> current = new(static () => new Holder());

    sealed class Holder
    {
        public GiftsEffectMananger? Item;
    }

    static ThemeManager Themes => ThemeManager.Inst;

    protected override void OnCreated()
    {
        instance = this;
        avproPlayer.VideoEvent = OnAvproEvent;
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.NotifyRoomGift, PlayEffect);
        Hear(EventManager.Inst.JumpChatRoom, OnJump);
        RoomMessageLogic.Inst.LogicData.OnChatRoomLoadFinish();
    }

    protected override void OnDisabled() => LeaveRoom();

    /// <summary>What was given in the last room is over with it.</summary>
    void OnJump(bool isPreview) => LeaveRoom();

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    static string FileOf(GiftView gift) => Utils.CombineCacheAssetPath(Themes.GetCRMp4LocalURL($"{gift.Id}", gift.Fx));

    void PlayEffect(GiftView gift, ClientNoticeGift? notice, GiftsEffectType type) => PlayEffect(gift, notice, type, mayFetch: true);

    void PlayEffect(GiftView gift, ClientNoticeGift? notice, GiftsEffectType type, bool mayFetch)
    {
        if (!Themes.CRGiftHasEffect(gift.Id))
            return;
        if (!File.Exists(FileOf(gift)))
        {
            var room = RoomLogic.Inst.LogicData.roomId;
            if (mayFetch)
                FileDownloader.Inst.StartDownload(Themes.GetCRMp4Url($"{gift.Id}", gift.Fx), FileOf(gift), _ =>
                {
                    if (this.Alive() != null && IsActiveAndEnabled && RoomLogic.Inst.LogicData.roomId == room)
                        PlayEffect(gift, notice, type, mayFetch: false);
                });
            return;
        }
        if (type == GiftsEffectType.RoomCars)
            Enqueue(m_roomCarQueue, gift, new LargeGiftAnimationModel { propId = gift.Id }, null);
        else if (type == GiftsEffectType.Gifts && notice != null && !ClientRoomLocalSetting.instance.hideGiftEffects)
            Enqueue(m_giftQueue, gift, new LargeGiftAnimationModel
            {
                roomId = notice.GetRoomView().GetRoomId(),
                senderId = notice.GetSendFromUser().GetUserId(),
                receiverId = notice.GetSendToUser()?.GetUserId() ?? 0,
                propId = gift.Id,
                userId = PlayerData.Inst.id,
                triggerAt = TimeHelper.ServerSeconds,
            }, notice.GetSendToUser());
    }

    static void Enqueue(Queue<GiftPlayEffectModel> queue, GiftView gift, LargeGiftAnimationModel report, ClientUserTinyModel? receiver)
    {
        for (var piece = 0; piece < gift.Num && queue.Count < MostWaiting; piece++)
            queue.Enqueue(new GiftPlayEffectModel(gift, report, receiver));
    }

    /// <summary>The player doesn't want to see more of them.</summary>
    public void ClearGifts()
    {
        foreach (var film in m_giftQueue)
            TellFrame(film);
        m_giftQueue.Clear();
    }

    /// <summary>What came with a gift is told after its film, also when that was cut short or isn't shown at all: then another page is just opening.</summary>
    static void TellFrame(GiftPlayEffectModel film) => RoutineManager.WaitForEndOfFrame(() => RoomMessageLogic.Inst.LogicData.ShowGainedFrame(film.giftView.Id));

    protected override void OnUpdate()
    {
        if (m_isPlaying || !m_roomCarQueue.TryDequeue(out var next) && !m_giftQueue.TryDequeue(out next))
            return;
        (m_isPlaying, m_curModel) = (true, next);
        Start(next);
    }

    void Start(GiftPlayEffectModel model)
    {
        var gift = model.giftView;
        if (Themes.GetCRGiftUpdateConfig(gift.Id) is not { haveEffect: true } config || !File.Exists(FileOf(gift)))
        {
            PlayerClear();
            return;
        }
        avproPlayer.Node.AnchoredPosition = config.m_pos;
        avproPlayer.Node.Scale = config.m_scale;
        if (IsOwn(model))
            EventManager.Inst.OwnGiftFilm.Invoke(true);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.cheer);
        avproPlayer.OnOpenVideoFile(FileOf(gift));
    }

    static bool IsOwn(GiftPlayEffectModel model) => model.largeGiftAnimationModel.senderId == PlayerData.Inst.id;

    /// <summary>Who is seen in the film comes and goes by its time, so he waits until it begins.</summary>
    void ShowOnStage(GiftPlayEffectModel model)
    {
        ShowReceiver(model);
        if (model.largeGiftAnimationModel.roomId == 0)
            car.Show(model.giftView);
    }

    /// <summary>Some films leave a place for the head of whoever got the gift.</summary>
    void ShowReceiver(GiftPlayEffectModel model)
    {
        const int PlaceNumbers = 5;
        if (model.Receiver is { } receiver)
            AssetBundleManager.Inst.LoadAssetBundle<CRGiftBundle>((int)model.giftView.Id, Node, bundle =>
            {
                if (m_curModel != model || bundle.m_config?.head is not { Length: PlaceNumbers } place)
                    return;
                head.Show(receiver);
                head.Node.AnchoredPosition = new(place[0] - avproPlayer.Node.Size.X / 2, avproPlayer.Node.Size.Y / 2 - place[1]);
                head.Node.SizeDelta = new(place[2]);
                After(place[3], () => ShowHead(true));
                After(place[4], () => ShowHead(false));
            });
    }

    void ShowHead(bool isShown)
    {
        head.Node.SetActive(true);
        head.Node.Scale = new(isShown ? 0.3f : 1);
        head.Node.ScaleTo(isShown ? 1 : 0, HeadTime).With(isShown ? Eases.OutBack : Eases.InQuad).Then(() => head.Node.SetActive(isShown));
    }

    void OnAvproEvent(VideoEventType eventType, int errorCode)
    {
        var shown = m_curModel;
        if (eventType == VideoEventType.Started)
        {
            if (shown != null)
                ShowOnStage(shown);
            return;
        }
        if (errorCode != 0)
            Log.Warning($"the film of gift {shown?.giftView.Id} cannot be shown");
        PlayerClear();
        if (errorCode == 0 && shown is { largeGiftAnimationModel.roomId: not 0 })
            RoomNet.Inst.SendMsg(Enums.Pck.RoomReporting, new ReportingReq { reportType = Xclient.ReportType.LargeGiftAnimation, largeGiftAnimation = shown.largeGiftAnimationModel });
    }

    /// <summary>Ends this film; the next one begins a moment later.</summary>
    void PlayerClear()
    {
        Hide();
        After(Pause, () => m_isPlaying = false);
        EndFilm();
    }

    void EndFilm()
    {
        if (m_curModel is not { } shown)
            return;
        TellFrame(shown);
        m_curModel = null;
        if (IsOwn(shown) && !m_giftQueue.Any(IsOwn))
            EventManager.Inst.OwnGiftFilm.Invoke(false);
    }

    void Hide()
    {
        CancelScheduled();
        avproPlayer.Clear();
        head.Node.KillTweens();
        head.Node.SetActive(false);
        car.Hide();
    }

    public void LeaveRoom()
    {
        ClearGifts();
        m_roomCarQueue.Clear();
        m_isPlaying = false;
        EndFilm();
        Hide();
    }
}

/// <summary>Plays the films of gifts between two people over their chat.</summary>
public sealed class GiftsDisplay : Component
{
    [Bind] readonly SimpleVideoPlayer media_plyaer = null!;

    readonly Queue<GiftView> queue = [];
    bool is_playing;

    static ThemeManager Themes => ThemeManager.Inst;

    protected override void OnCreated() => media_plyaer.VideoEvent = (kind, _) =>
    {
        if (kind != VideoEventType.Started)
            OnVideoFinish();
    };

    static string FileOf(GiftView gift) => Utils.CombineCacheAssetPath(Themes.GetCRMp4LocalURL($"{gift.Id}", gift.Fx));

    public void PlayEffect(GiftView gift) => PlayEffect(gift, mayFetch: true);

    void PlayEffect(GiftView gift, bool mayFetch)
    {
        if (!Themes.CRGiftHasEffect(gift.Id))
            return;
        if (File.Exists(FileOf(gift)))
            for (var piece = 0; piece < gift.Num; piece++)
                queue.Enqueue(gift);
        else if (mayFetch)
            FileDownloader.Inst.StartDownload(Themes.GetCRMp4Url($"{gift.Id}", gift.Fx), FileOf(gift), this.WhileOpen<byte[]>(_ => PlayEffect(gift, mayFetch: false)));
    }

    protected override void OnUpdate()
    {
        if (is_playing || !queue.TryDequeue(out var gift))
            return;
        if (File.Exists(FileOf(gift)))
        {
            is_playing = true;
            media_plyaer.OnOpenVideoFile(FileOf(gift));
        }
    }

    protected override void OnDisabled()
    {
        queue.Clear();
        OnVideoFinish();
    }

    void OnVideoFinish()
    {
        media_plyaer.Clear();
        is_playing = false;
    }
}
