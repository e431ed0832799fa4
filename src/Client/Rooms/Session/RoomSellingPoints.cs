using System.Globalization;
using System.Text.Json.Nodes;
using Vorna;

namespace ChatRoom;

public enum LeaveSeatReason
{
    Unknown = -1,
    LeaveSeat = 0,
    KickRoom = 1,
    LeaveRoom = 2,
    KickSeat = 3,
    ControllerMute = 4,
    BackMute = 5,
    RoomModeChanged = 6,
}

/// <summary>Tells the house what the player does in a room, from his coming to his going. Nobody waits for an answer, and a report that is lost is lost.</summary>
public sealed class RoomSellingPoints
{
    const int NewPlayer = 9, VoicePause = 60;

    readonly string sessionId;
    readonly List<string> voiceList = [];
    long enterRoomTimestamp, seatOnTimestamp, micOnTimestamp, videoOnTimestamp, lastVoiceTimestamp;
    bool isIn;

    /// <param name="tab">The list from which he came, when nothing says more.</param>
    public RoomSellingPoints(string sessionId, string tab)
    {
        this.sessionId = sessionId;
        scenario = scenarioDirty.Length > 0 ? scenarioDirty : tab;
        scenarioDirty = "";
    }

    static readonly Vorna.Engine.AppStatic<State> state = new(static () => new State());

    /// <summary>How he came into the room, and how he is about to come into the next one.</summary>
    public static ref string scenario => ref state.Value.Scenario;

    public static ref string scenarioDirty => ref state.Value.ScenarioDirty;

    /// <summary>A lesson has led him to his seat.</summary>
    public static ref bool isMicUpGuide => ref state.Value.IsMicUpGuide;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static long Now => TimeHelper.ServerSeconds;

    static IEnumerable<ClientUserMicModel> Seated => Seats.micList.Value!.Values;

    /// <param name="online">How many are in the room.</param>
    public void LogINRoom(bool isOn, int online, LeaveRoomReason reason = LeaveRoomReason.Null, long kickUserId = 0)
    {
        if (isOn == isIn)
            return;
        isIn = isOn;
        if (isOn)
            (enterRoomTimestamp, state.Value.RoomId) = (Now, RoomLogic.Inst.LogicData.roomId);
        var time = Text(Now - enterRoomTimestamp);
        var what = new JsonObject { ["action"] = isOn ? "in" : "out", ["onRoomNum"] = online };
        if (!isOn)
        {
            TrackEventManager.Tag("1000017", "button_click", "room", 1, "source_tab", scenario, "time", time);
            if (reason == LeaveRoomReason.ControllerKick)
                what["kickUserId"] = kickUserId;
            what["reason"] = (int)reason;
        }
        Send("logINRoom", what, isOn ? null : ("inRoomTime", time));
        if (!isOn)
            Seat(false, 0, LeaveSeatReason.LeaveRoom);
        if (isOn && PlayerData.Inst.ludoWins.count <= NewPlayer)
            TrackEventManager.PostEventImmediatelyLimitWin2("enter_room", "1000002", true, BattleType.Pelmar, "room_id", Text(state.Value.RoomId));
    }

    public void Seat(bool isOn, long kickID, LeaveSeatReason reason)
    {
        if (isOn == seatOnTimestamp > 0)
            return;
        var time = isOn ? 0 : Now - seatOnTimestamp;
        seatOnTimestamp = isOn ? Now : 0;
        var what = new JsonObject { ["action"] = OnOff(isOn), ["seatUserId"] = PlayerData.Inst.id };
        if (!isOn)
        {
            if (micOnTimestamp > 0)
                Mic(false);
            if (videoOnTimestamp > 0)
                Video(false);
            if (isMicUpGuide && time > 0)
            {
                isMicUpGuide = false;
                TrackEventManager.TagExpo("3000080", "mic_guide", "mic_online_time", "duartion", Text(time));
            }
            if (reason != LeaveSeatReason.LeaveSeat)
                what["kickUserId"] = kickID;
            what["reason"] = (int)reason;
        }
        AddPeople(what, "onSeatNum", "onSeatUserIds", static _ => true);
        Send("seat", what, isOn ? null : ("onSeatTime", time));
        if (isOn)
            Mic(VideoFactory.Inst.LogicData.myAudioEnable.Value);
    }

    /// <summary>The microphone was opened or closed.</summary>
    public void Mic(bool isOn)
    {
        if (isOn == micOnTimestamp > 0)
            return;
        var time = isOn ? 0 : Now - micOnTimestamp;
        micOnTimestamp = isOn ? Now : 0;
        if (!isOn)
            TrackEventManager.Tag("1000024", "button_click", "room", 1, "btn_id", "100632", "source_tab", scenario, "time", Text(time));
        var what = new JsonObject { ["action"] = OnOff(isOn) };
        AddPeople(what, "onMicNum", "onMicUserIds", static seated => !seated.GetMicVideo() && !IsSilent(seated));
        AddPeople(what, "offMicNum", "offMicUserIds", static seated => !seated.GetMicVideo() && IsSilent(seated));
        Send("mic", what, isOn ? null : ("onMicTime", time));
    }

    public void Video(bool isOn)
    {
        if (isOn == videoOnTimestamp > 0)
            return;
        var time = isOn ? 0 : Now - videoOnTimestamp;
        videoOnTimestamp = isOn ? Now : 0;
        var what = new JsonObject { ["action"] = OnOff(isOn) };
        AddPeople(what, "onVideoNum", "onVideoUserIds", static seated => seated.GetMicVideo());
        AddPeople(what, "offVideoNum", "offVideoUserIds", static seated => !seated.GetMicVideo());
        Send("video", what, isOn ? null : ("onVideoTime", time));
    }

    public void Text() => Send("text", 1);

    public void Gift(int giftAmount, long giftValue, long giftId, int giftType, long receiver) => Send("gift", new JsonArray(new JsonObject
    {
        ["giftAmount"] = giftAmount,
        ["giftValue"] = giftValue,
        ["giftId"] = giftId,
        ["giftType"] = giftType,
        ["receiver"] = receiver,
    }), ("receiverNum", 1));

    public void Game(string gameName, string gameResult) => Send("game", new JsonObject { ["gameName"] = gameName, ["gameResult"] = gameResult });

    /// <summary>How loud somebody is. It goes out about once a minute.</summary>
    public void Voice(float voice, long uid)
    {
        voiceList.Add(string.Create(CultureInfo.InvariantCulture, $"{uid}_{Now}_{voice}"));
        if (Now - lastVoiceTimestamp < VoicePause)
            return;
        lastVoiceTimestamp = Now;
        RoomLogic.UpAction(Finish(new JsonObject { ["timeVoice"] = new JsonArray([.. voiceList.Select(static line => JsonValue.Create(line))]) }).ToJsonString(), null);
        voiceList.Clear();
    }

    static bool IsSilent(ClientUserMicModel seated) => seated.GetMicForbidden() || seated.GetSlienced();

    static string OnOff(bool isOn) => isOn ? "on" : "off";

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    static void AddPeople(JsonObject what, string count, string ids, Func<ClientUserMicModel, bool> counts)
    {
        var people = Seated.Where(counts).Select(static seated => JsonValue.Create(seated.GetUserId())).ToArray();
        (what[count], what[ids]) = (people.Length, new JsonArray(people));
    }

    void Send(string type, JsonNode what, (string Name, JsonNode Value)? more = null)
    {
        var report = Finish(new JsonObject { ["actionType"] = type, ["actionValue"] = what });
        if (more is var (name, value))
            report[name] = value;
        RoomLogic.UpAction(report.ToJsonString(), null);
    }

    JsonObject Finish(JsonObject report)
    {
        (report["roomId"], report["sessionId"], report["timestamp"], report["scenario"], report["userId"]) = (state.Value.RoomId, sessionId, Now, scenario, PlayerData.Inst.id);
        return report;
    }

    sealed class State
    {
        public string Scenario = "", ScenarioDirty = "";
        public long RoomId;
        public bool IsMicUpGuide;
    }
}
