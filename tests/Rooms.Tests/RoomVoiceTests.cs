using ChatRoom;
using Vorna.Engine;
using Xclient;
using Pck = Enums.Pck;
using ServerRooms = Vorna.LocalServer.Rooms;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Who is heard and seen on the seats, with real voices.</summary>
public sealed class RoomVoiceTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();
    readonly Visitor ben;
    readonly List<string> heard = [];

    public RoomVoiceTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        EventManager.Inst.onPlayerTalking += (player, volume) => heard.Add(player);
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    bool IsBenHeard => heard.Contains($"{ben.Id}");

    static void Enter(long room)
    {
        RoomLogic.Inst.LogicData.roomId = room;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => RoomLogic.Inst.LogicData is { roomLogined.Value: true, webRoomInfo.Value: not null });
    }

    ClientUserMicModel SeatBen()
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = RoomLogic.Inst.LogicData.roomId }));
        ben.SitDown();
        return Seats.GetUserModelByUid(ben.Id)!;
    }

    [Fact]
    public void One_person_is_silenced_for_this_player_alone_and_stays_so_on_a_new_line()
    {
        Enter(House);
        SeatBen();
        var key = Wait(() => ben.Ask<RenewChannelKeyRes>(Pck.RoomRenewChannelToken, new RenewChannelKeyReq())).channelKey;
        VoiceLink.OpenInput = static () => new Tone();
        using var voice = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(key)!, ben.Id) { IsSpeaking = true };
        TestApp.Until(() => IsBenHeard);

        VideoFactory.Inst.MuteUserTemporaily((uint)ben.Id, true);
        FallsSilent();
        VideoFactory.Inst.JoinChannel(RoomLogic.Inst.LogicData.roomModel.Value!.GetChannelKey(), $"{House}", (uint)PlayerData.Inst.id);
        FallsSilent();

        VideoFactory.Inst.MuteUserTemporaily((uint)ben.Id, false);
        TestApp.Until(() => IsBenHeard);
    }

    [Fact]
    public void Whoever_speaks_without_a_seat_is_found_and_sent_out()
    {
        Door.Enter(Door.Furnish());
        var room = RoomLogic.Inst.LogicData.roomId;
        var login = Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        VoiceLink.OpenInput = static () => new Tone();
        using var voice = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(login.Room.channelKey)!, ben.Id) { IsSpeaking = true };
        TestApp.Until(() => client.Server.Play((LocalServer.VoiceRelay relay) => relay.RefusedIn($"room {room}", TimeSpan.FromMinutes(1))).Count > 0);

        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGhostDetect);
        Hand.Tap(UIDataMgr.UICRGhostDetect, "btnDetect");
        Hand.See(UIDataMgr.UICRGhostDetect, "nodeList");
        Hand.Tap(UIDataMgr.UICRGhostDetect, "btnKick");
        TestApp.Until(() => client.Server.Play((ServerRooms rooms) => rooms.Find(room)!.Find(ben.Id)) == null);
        TestApp.Until(static () => !Hand.Part(UIDataMgr.UICRGhostDetect, "btnKick")!.GetComponent<Button>()!.Interactable);
    }

    /// <summary>What was on its way may still be told of.</summary>
    void FallsSilent() => TestApp.Until(() =>
    {
        heard.Clear();
        Thread.Sleep(1200);
        TestApp.Run(0.1);
        return !IsBenHeard;
    });

    [Fact]
    public void Everybody_sees_whose_camera_is_on_until_he_stands_up_or_the_seats_have_no_pictures()
    {
        Enter(Door.Furnish());
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeSixVideo);
        TestApp.Until(RoomLogic.IsVideoMode);
        SeatBen();
        Wait(() => ben.Ask<ChangeMicVideoRes>(Pck.RoomMicVideoChange, new ChangeMicVideoReq { Video = true }));
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id)!.GetMicVideo());

        Seating.SitDown();
        RoomMicLogic.RequestChangeMicVideo(true);
        TestApp.Until(() => VideoFactory.Inst.LogicData.myVideoEnable.Value && Seats.GetMyUserModel()!.GetMicVideo());
        RoomMicLogic.RequestMicDown();
        TestApp.Until(() => !VideoFactory.Inst.LogicData.myVideoEnable.Value);
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeEightAudio);
        TestApp.Until(() => !Seats.GetUserModelByUid(ben.Id)!.GetMicVideo());
    }

    [Fact]
    public void The_microphone_is_off_once_the_game_has_been_closed()
    {
        var microphone = new Microphone();
        VoiceLink.OpenInput = () => microphone;
        Enter(Door.Furnish());
        Seating.SitDown();
        VideoFactory.Inst.MuteLocalAudio(false, false);
        TestApp.Until(() => microphone.IsHeard);
        TestClient.Close();
        // The game waits only for a moment until it has said goodbye.
        Assert.True(SpinWait.SpinUntil(() => microphone.IsGivenBack, TimeSpan.FromSeconds(30)));
    }

    sealed class Microphone : Tone
    {
        public bool IsHeard { get; private set; }

        public bool IsGivenBack { get; private set; }

        public override bool TryRead(Span<float> samples)
        {
            IsHeard = true;
            return base.TryRead(samples);
        }

        public override void Dispose()
        {
            IsGivenBack = true;
            base.Dispose();
        }
    }

    [Fact]
    public void Whoever_is_moved_to_another_seat_is_as_silent_there_as_he_was()
    {
        Enter(Door.Furnish());
        var (from, to) = (Seats.GetAvailableMic()[0], Seats.GetAvailableMic()[^1]);
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, from);
        TestApp.Until(() => Seats.isMeInMic.Value);
        VideoFactory.Inst.MuteLocalAudio(true, false);

        Assert.True(Seats.RequestReplaceMicIdx(from, to));
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == to);
        Assert.False(VideoFactory.Inst.LogicData.myAudioEnable.Value);
    }

    [Fact]
    public void Whoever_changes_places_with_somebody_is_as_silent_there_as_he_was_and_so_is_the_other_to_him()
    {
        const int Mine = 5, His = 1;
        VoiceLink.OpenInput = static () => new Tone();
        var room = Door.Furnish();
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Door.Enter(room);
        RoomMicLogic.RequestMicUp(0, Mine);
        TestApp.Until(() => Seats.isMeInMic.Value);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = His }));
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) != null);
        VideoFactory.Inst.MuteLocalAudio(false, false);
        VideoFactory.Inst.MuteLocalAudio(true, false);
        RoomMicLogic.MuteSelfMic(true);
        Seats.GetUserModelByUid(ben.Id)!.SetMicCanListen(false);
        TestClient.Settle();

        RoomMicLogic.RequestSwapMic(PlayerData.Inst.id, Mine, ben.Id, His);
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == His);
        TestClient.Settle();
        Assert.False(VideoFactory.Inst.LogicData.myAudioEnable.Value);
        Assert.False(Seats.GetUserModelByUid(ben.Id)!.GetMicCanListen());
    }

    /// <summary>His place was given to somebody else, and the news of it were lost.</summary>
    [Fact]
    public void Whoever_has_lost_his_seat_is_not_on_air_any_more()
    {
        const int Mine = 2;
        Enter(Door.Furnish());
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, Mine);
        TestApp.Until(() => Seats.isMeInMic.Value);
        Seats.Reconcile([new UserMicModel { Userid = ben.Id, micOrder = Mine }], null);
        Assert.Equal((false, false), (Seats.isMeInMic.Value, VideoFactory.Inst.LogicData.myAudioEnable.Value));
    }

    [Fact]
    public void Whoever_was_silenced_on_a_seat_can_speak_on_the_next_one_and_sees_that_he_is_on_air()
    {
        // Without a microphone he would be silent again as soon as that is noticed.
        VoiceLink.OpenInput = static () => new Tone();
        Enter(House);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoom);
        Seating.SitDown();
        client.Server.Play((ServerRooms rooms) =>
        {
            var me = rooms.GuestOf(PlayerData.Inst.id)!;
            me.IsMuted = true;
            me.Hear(new NotifyUserMicForbidden { userId = me.Person.Id, micOrder = me.Seat, Enable = true });
        });
        TestApp.Until(() => VideoFactory.Inst.LogicData.myAudioForbidden.Value);
        client.Server.Play((ServerRooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.LeaveSeatQuietly());
        Seats.OnMicDown();
        Seating.SitDown();
        Assert.False(VideoFactory.Inst.LogicData.myAudioForbidden.Value);

        VideoFactory.Inst.MuteLocalAudio(true, false);
        RoomMicLogic.MuteSelfMic(true);
        TestApp.Until(() => Sign == "microphone-slash-fill");
        VideoFactory.Inst.MuteLocalAudio(false, false);
        RoomMicLogic.MuteSelfMic(false);
        TestApp.Until(() => Sign == "microphone-fill");
    }

    static string? Sign => Path.GetFileNameWithoutExtension(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<SeatGroupView>()!.GetMySeat()?.Node.FindBelow("mic")!.Find("sign")!.GetComponent<Image>()!.Sprite?.Name);

    /// <summary>Whoever ran the room was offered to send out somebody who had only stood up in the middle of a word.</summary>
    [Theory]
    [InlineData(0.5, false)]
    [InlineData(5, true)]
    public void Only_who_goes_on_speaking_when_he_has_stood_up_is_found_as_such(double seconds, bool isFound)
    {
        var member = new LocalServer.VoiceMember(1, "room 1") { MaySpeak = () => false };
        member.Sound(TimeSpan.FromMinutes(1));
        member.Refuse(TimeSpan.FromMinutes(1) + TimeSpan.FromSeconds(seconds));
        Assert.Equal(isFound, member.Refused != null);
    }

    /// <summary>Packets come 50 times a second; whoever speaks takes a breath now and then.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(400, false)]
    public void Who_sounds_for_long_without_a_pause_plays_music(int pause, bool isMusic)
    {
        var member = new LocalServer.VoiceMember(1, "room 1") { MaySpeak = () => true };
        var now = TimeSpan.FromMinutes(1);
        for (var packet = 0; packet < 50 * 20; packet++)
            member.Sound(now += TimeSpan.FromMilliseconds(packet % 250 == 0 ? 20 + pause : 20));
        Assert.Equal(isMusic, member.PlaysMusic(now));
    }
}
