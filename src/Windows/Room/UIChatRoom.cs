using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>The screen of a chat room.</summary>
public sealed class UIChatRoom : MainUIBase, IRoomDataView, IRoomMicView
{
    const int SeatsInRow = 4, MostHeads = 9;
    const float SeatWidth = 236, SeatStep = 260, Together = 0.1f;

    [Bind] readonly Button info = null!;
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;
    [Bind] readonly Text roomLevel = null!;
    [Bind] readonly Text roomId = null!;
    [Bind] readonly Button notice = null!;
    [Bind] readonly Button share = null!;
    [Bind] readonly Button broadcast = null!;
    [Bind] readonly Button more = null!;
    [Bind] readonly Button minify = null!;
    [Bind] readonly Node people = null!;
    [Bind] readonly Button online = null!;
    [Bind] readonly Text onlineCount = null!;
    [Bind] readonly Node seats = null!;
    [Bind] readonly List lines = null!;
    [Bind] readonly Button newLines = null!;
    [Bind] readonly Text newLinesText = null!;
    [Bind("side/bingo")] readonly Button bingo = null!;
    [Bind("side/music")] readonly Button music = null!;
    [Bind("side/requests")] readonly Button requests = null!;
    [Bind("bar/mic")] readonly Button mic = null!;
    [Bind("bar/mic/icon")] readonly Image micIcon = null!;
    [Bind("bar/speaker")] readonly Button speaker = null!;
    [Bind("bar/speaker/icon")] readonly Image speakerIcon = null!;
    [Bind] readonly InputField say = null!;
    [Bind("say")] readonly EmojiText.EM_EmojiInputFiled writing = null!;
    [Bind("bar/faces")] readonly Button faces = null!;
    [Bind("bar/games")] readonly Button games = null!;
    [Bind("bar/tools")] readonly Button tools = null!;
    [Bind("bar/gifts")] readonly Button gifts = null!;
    [Bind("bar/emoji")] readonly Button emoji = null!;
    [Bind] readonly BroadcastGroup banners = null!;

    readonly List<SeatPlayer> places = [];
    readonly List<HeadInfo> heads = [];
    ClientUserModel? named;

    static RoomData Room => RoomLogic.Inst.LogicData;
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;
    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void InitComponent()
    {
        heads.Add(people.GetComponentInChildren<HeadInfo>(true)!);
        while (heads.Count < MostHeads)
            heads.Add(heads[0].Node.Copy(people).GetComponent<HeadInfo>()!);
        places.Add(seats.GetComponentInChildren<SeatPlayer>(true)!);
        lines.Init(0, MakeLine);
        lines.onDragEnded.Add(ReadOn);
        Bind(minify, UIHelper.MinifyChatRoom);
        Bind(newLines, GoToNewest);
        Bind(mic, SwitchMicrophone);
        Bind(speaker, SwitchSpeaker);
        Bind(notice, () => UIManager.Inst.MakeToast(Room.roomModel.Value?.GetNotice()));
        Bind(more, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiniClose));
        foreach (var later in (Button[])[info, share, broadcast, bingo, music, requests, games, tools])
            Bind(later, UIManager.Inst.NotOpenYet);
        say.onSubmit.Add(_ => Say());
        Bind(online, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline));
        Bind(gifts, () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts));
        Bind(emoji, () => UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji));
        Bind(faces, () => UIManager.Inst.ShowUIForms(Seats.isMeInMic.Value ? UIDataMgr.UICRMicEmoji : UIDataMgr.UIQuickChat));
        banners.SeatOf = mic => places.ElementAtOrDefault(mic) is { } place && place.Node.ActiveInHierarchy ? place.Middle : null;
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.onPlayerTalking += ShowSpeaker;
        EventManager.Inst.RoomQuickChatMessage += SayPhrase;
        EventManager.Inst.UpdateGiftScore += ShowScores;
        Room.roomModel.OnValueChanged += ShowRoom;
        Room.webRoomInfo.OnValueChanged += ShowRoomInfo;
        Room.roomLogined.OnValueChanged += OnLogin;
        Room.onlineCnt.OnValueChanged += ShowCount;
        Seats.m_roomMicType.OnValueChanged += ShowLayout;
        Talk.atMessage.OnValueChanged += Name;
        Voice.myAudioEnable.OnValueChanged += ShowVoice;
        Voice.myAudioForbidden.OnValueChanged += ShowVoice;
        Voice.muteAll.OnValueChanged += ShowVoice;
    }

    protected override void RemoveEvents()
    {
        EventManager.Inst.onPlayerTalking -= ShowSpeaker;
        EventManager.Inst.RoomQuickChatMessage -= SayPhrase;
        EventManager.Inst.UpdateGiftScore -= ShowScores;
        Room.roomModel.OnValueChanged -= ShowRoom;
        Room.webRoomInfo.OnValueChanged -= ShowRoomInfo;
        Room.roomLogined.OnValueChanged -= OnLogin;
        Room.onlineCnt.OnValueChanged -= ShowCount;
        Seats.m_roomMicType.OnValueChanged -= ShowLayout;
        Talk.atMessage.OnValueChanged -= Name;
        Voice.myAudioEnable.OnValueChanged -= ShowVoice;
        Voice.myAudioForbidden.OnValueChanged -= ShowVoice;
        Voice.muteAll.OnValueChanged -= ShowVoice;
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        Room.SetRoomContainer(RoomContainerEnum.Default);
        Room.roomIsMinify = false;
        RoomViewHelper.SetViews(this, this);
        UIManager.Inst.CloseUIForms(UIDataMgr.UINavBar);
        if (Room.roomLogined.Value)
            ShowAll();
        else if (Room.roomId != 0)
            UIHelper.LoginChatRoom();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RoomViewHelper.SetViews(null, null);
        Room.SetRoomContainer(RoomContainerEnum.None);
    }

    public override bool GoBack()
    {
        UIHelper.MinifyChatRoom();
        return true;
    }

    void OnLogin(bool isIn)
    {
        if (isIn)
            ShowAll();
    }

    void ShowAll()
    {
        ShowRoom(Room.roomModel.Value);
        ShowRoomInfo(Room.webRoomInfo.Value);
        ShowCount(Room.onlineCnt.Value);
        RefreshOnlineView();
        RefreshVideoView();
        GoToNewest();
        ShowVoice(false);
    }

    // The room

    void ShowRoom(ClientRoomView? room)
    {
        if (room == null)
            return;
        roomName.OptimizeName(room.GetName(), 20, maxWidth: 270);
        roomId.Content = $"ID {room.GetRoomIdx()}";
        roomLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), room.GetRoomLevel());
        PictureDownloader.Inst.GetRes(room.GetRoomImage(), ResEnum.Pic, cover.Node, picture => cover.Texture = picture.texture);
    }

    void ShowRoomInfo(ClientWebRoomInfo? room)
    {
        if (room != null)
            roomLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), room.GetLevel());
    }

    void ShowCount(int count) => onlineCount.Content = $"{count:N0}";

    public void RefreshOnlineView()
    {
        foreach (var (place, head) in heads.Index())
        {
            var user = Room.GetOnlineUserModel(place);
            head.Node.SetActive(user != null);
            if (user != null)
                head.Show(user);
        }
    }

    // Seats

    void ShowLayout(RoomMicType type) => RefreshVideoView();

    public void RefreshVideoView()
    {
        var count = Seats.GetRoomMicNum();
        while (places.Count < count)
            places.Add(places[0].Node.Copy(seats).GetComponent<SeatPlayer>()!);
        foreach (var (number, place) in places.Index())
        {
            place.Node.SetActive(number < count);
            place.Node.AnchoredPosition = new(number % SeatsInRow * SeatWidth, -(number / SeatsInRow) * SeatStep);
            place.Show(number);
        }
    }

    void ShowSeat(int number) => places.ElementAtOrDefault(number)?.Show(number);

    void IRoomMicView.OnMicUp(ClientUserMicModel user) => ShowSeat(user.GetMicOrder());

    void IRoomMicView.OnMicDown(int mic, long userId) => ShowSeat(mic);

    public void OnMicLock(int mic) => ShowSeat(mic);

    public void OnMicUnLock(int mic) => ShowSeat(mic);

    public void OnSetEmoji(int mic, MicEmojiEffectItem item) => places.ElementAtOrDefault(mic)?.Play(item);

    public void OnMicGift(int mic, long giftId, int count) => places.ElementAtOrDefault(mic)?.PlayGift(giftId);

    void ShowScores()
    {
        foreach (var place in places)
            place.ShowScore();
    }

    void ShowSpeaker(string userId, float volume)
    {
        if (volume > 0 && long.TryParse(userId, out var id) && Seats.GetUserModelByUid(id) is { } user)
            places.ElementAtOrDefault(user.GetMicOrder())?.Speak();
    }

    // Lines

    ListItem? MakeLine(List list, int index)
    {
        if (Talk.GetMessageByIndex(index) is not { } message)
            return null;
        var item = list.NewItem()!;
        item.GetComponent<RoomMessageItem>()!.Show(message);
        return item;
    }

    public void RefreshMessageView()
    {
        if (!IsScheduled(nameof(ShowLines)))
            After(Together, ShowLines);
    }

    void ShowLines()
    {
        lines.SetCount(Talk.roomMessages.Count, false);
        if (Talk.isReadMessageAtBottom)
            GoToNewest();
        else
            lines.Refresh();
        newLines.Node.SetActive(!Talk.isReadMessageAtBottom && Talk.unreadMessageCount > 0);
        newLinesText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_new_lines"), Talk.unreadMessageCount);
    }

    void GoToNewest()
    {
        Talk.MessageBottom(true);
        lines.SetCount(Talk.roomMessages.Count, false);
        lines.Refresh();
        lines.MoveTo(Talk.roomMessages.Count - 1);
        newLines.Node.SetActive(false);
    }

    void ReadOn()
    {
        const float AtEnd = 0.995f;
        Talk.MessageBottom(lines.Progress >= AtEnd || lines.Count == 0);
        if (Talk.isReadMessageAtBottom)
            newLines.Node.SetActive(false);
    }

    public void MessageScrollEnd() => GoToNewest();

    public void RefreshWorldMessageView()
    {
    }

    public void RefreshActivityView()
    {
    }

    public void RefreshMusicView()
    {
    }

    public void RefreshBarrageView()
    {
    }

    // Writing

    void Name(ClientUserModel? user)
    {
        named = user;
        writing.SetAtUser(user == null ? "" : $"@{user.GetName()} ");
    }

    void Say()
    {
        var text = say.Content.Trim();
        var to = writing.m_atUser.Length > 0 ? named : null;
        if (text.Length == 0 && to == null)
            return;
        RoomMessageLogic.Inst.RequestChatText(SentiChecker.Inst.ReplaceChatSenti(text), to == null ? [] : [new AtUser { userId = to.GetUserId(), Name = to.GetName() ?? "" }]);
        writing.ClearText();
        Talk.atMessage.Value = null;
    }

    static void SayPhrase(string text) => RoomMessageLogic.Inst.RequestChatText(text, []);

    // Voices

    void ShowVoice(bool changed)
    {
        var isOn = Seats.isMeInMic.Value && Voice is { myAudioEnable.Value: true, myAudioForbidden.Value: false };
        mic.GetComponent<Image>()!.Style = isOn ? "btn green" : "round";
        micIcon.Sprite = Pictures.Load(isOn ? "Textures/Icons/microphone-fill" : "Textures/Icons/microphone-slash-fill");
        speakerIcon.Sprite = Pictures.Load(Voice.muteAll.Value ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");
        if (Seats.GetMyUserModel() is { } me)
            ShowSeat(me.GetMicOrder());
    }

    static void SwitchMicrophone()
    {
        if (!Seats.isMeInMic.Value)
            UIHelper.Toast("cr_sit_to_speak");
        else if (Voice.myAudioForbidden.Value)
            UIHelper.Toast("cr_beenmicoff");
        else
        {
            VideoFactory.Inst.MuteLocalAudio(Voice.myAudioEnable.Value, false);
            RoomMicLogic.MuteSelfMic(!Voice.myAudioEnable.Value);
        }
    }

    static void SwitchSpeaker() => VideoFactory.Inst.MuteAllRemoteAudio(!Voice.muteAll.Value);
}
