using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Statistics of what players see and press. The texts at the end of each call are names and values in turn. Most records wait until there are ten of them;
/// what could not be sent goes along with the next ten. Every thread may tell something, and none is ever held up or hurt by it.
/// </summary>
public static class TrackEventManager
{
    const int m_maxSize = 10;
    const int MostWaiting = 500;

    /// <summary>Games after which a player is no newcomer any more.</summary>
    const int NewPlayerGames = 10;

    static readonly AppStatic<Records> waiting = new(static () => new Records());

    public static void Tag(string eId, string eName, string pageName, int eType, params string[] strs) =>
        Queue(eType, eId, eName, [TrackConsts.PAGE_NAME, pageName, .. strs]);

    public static void TagClick(string pageName, string btnName, string btnId, params string[] strs) =>
        Queue((int)TrackEventType.CLICK, TrackEvnetID.E1000024, TrackConsts.BTN_CLICK, Click(pageName, btnName, btnId, strs));

    public static void TagClickHomePage(string btnName, string btnId, params string[] strs) => TagClick("homepage", btnName, btnId, strs);

    /// <summary>A button at the table.</summary>
    public static void TagClickGame(string btnName, string btnId, params string[] strs) => TagClick(TrackConsts.INTO_GAME, btnName, btnId, strs);

    public static void TagClickRoom(string btnName, string btnId, params string[] strs) => TagClick(TrackPName.ROOM, btnName, btnId, strs);

    public static void TagClickGameWithPName(string pName, string btnName, string btnId, int eType, params string[] strs) =>
        Queue(eType, TrackEvnetID.E1000024, TrackConsts.INTO_GAME, Click(pName, btnName, btnId, strs));

    /// <summary>A page was opened from another one.</summary>
    public static void TagVisit(string pageName, string refName, params string[] strs) =>
        Queue((int)TrackEventType.VISIT, TrackEvnetID.E1000002, TrackConsts.INTO_GAME,
            [TrackConsts.PAGE_NAME, pageName, TrackConsts.REF, refName, TrackConsts.ENTER_WAY, "2", .. strs]);

    public static void TagVisit(string eId, string eName, string pageName, string[] strs) => Tag(eId, eName, pageName, (int)TrackEventType.VISIT, strs);

    public static void TagExpo(string eId, string eName, string pageName, params string[] strs) => Tag(eId, eName, pageName, (int)TrackEventType.EXPO, strs);

    public static void PostError(string info) => TagExpo("3000046", "Error_message_prompt_show_expo", "Error_message_prompt_show", "info", info);

    // Without waiting for others

    public static void TagClickImmediately(string pageName, string btnName, string btnId, params string[] strs) =>
        PostEventImmediately((int)TrackEventType.CLICK, TrackEvnetID.E1000024, TrackConsts.BTN_CLICK, Click(pageName, btnName, btnId, strs));

    public static void PostEventImmediately(int eventType, string eventId, string eventName, params string[] strs) => Guard.Run(eventName, () =>
    {
        if (GenTrackItem(eventType, eventId, eventName, strs) is { } record)
            Post([record]);
    });

    public static void PostGuideImmediately(string page_name, params string[] strs) =>
        PostEventImmediately((int)TrackEventType.CLICK, TrackEvnetID.E1000024, TrackConsts.NoviceGuide, [TrackConsts.PAGE_NAME, page_name, .. strs]);

    /// <summary>Counts who is still new to one of the games.</summary>
    public static void PostGuideOfNewcomer(string page_name, params string[] strs)
    {
        if (Math.Min(PlayerData.Inst.ludoWins.count, PlayerData.Inst.bingoWins.count) < NewPlayerGames)
            PostGuideImmediately(page_name, strs);
    }

    /// <param name="checkNew">Only newcomers to the game count.</param>
    public static void PostEventImmediatelyLimitWin(string page_name, string eventID, bool checkNew, BattleType type, params string[] strs) =>
        PostOfNewcomer(TrackEventType.CLICK, page_name, eventID, checkNew, type, strs);

    /// <inheritdoc cref="PostEventImmediatelyLimitWin"/>
    public static void PostEventImmediatelyLimitWin2(string page_name, string eventID, bool checkNew, BattleType type, params string[] strs) =>
        PostOfNewcomer(TrackEventType.VISIT, page_name, eventID, checkNew, type, strs);

    static void PostOfNewcomer(TrackEventType eventType, string page_name, string eventID, bool checkNew, BattleType type, string[] strs)
    {
        var games = type switch
        {
            BattleType.Pelmar => PlayerData.Inst.ludoWins.count,
            BattleType.Bingo => PlayerData.Inst.bingoWins.count,
            _ => 0,
        };
        if (!checkNew || games < NewPlayerGames)
            PostEventImmediately((int)eventType, eventID, TrackConsts.NoviceGuide, [TrackConsts.PAGE_NAME, page_name, .. strs]);
    }

    // Before anybody is logged in

    public static void TagNoLoginClickImmediately(string pageName, string btnName, string btnId, params string[] strs) =>
        PostEventImmediatelyNoLogin(TrackEventType.CLICK, TrackEvnetID.E1000024, TrackConsts.BTN_CLICK, Click(pageName, btnName, btnId, strs));

    public static void TagNoLoginExpoImmediately(string eId, string eName, string pageName, params string[] strs) =>
        PostEventImmediatelyNoLogin(TrackEventType.EXPO, eId, eName, [TrackConsts.PAGE_NAME, pageName, .. strs]);

    static void PostEventImmediatelyNoLogin(TrackEventType type, string eId, string eName, string[] strs) => Guard.Run(eName, () =>
    {
        if (!GameData.IsApplicationQuit && Fill(new ClientNoLoginStatisticAddParamModel(), (int)type, eId, eName, strs) is { } record)
            Send(HttpV2.ClientNoLoginStatisticAdd, new LocalNoLoginTrackItems { Data = [record] });
    });

    // Records

    static string[] Click(string pageName, string btnName, string btnId, string[] strs) =>
        [TrackConsts.PAGE_NAME, pageName, TrackConsts.BTN_NAME, btnName, TrackConsts.BTN_ID, btnId, .. strs];

    /// <summary>A client that is ending knows neither itself nor its player any more, and tells nothing.</summary>
    static ClientStatisticAddParamModel? GenTrackItem(int eType, string eId, string eName, string[] exter) => GameData.IsApplicationQuit ? null
        : Fill(new ClientStatisticAddParamModel { PlayerId = PlayerData.Inst.IDStr }, eType, eId, eName, exter);

    static T? Fill<T>(T record, int eType, string eId, string eName, string[] exter) where T : ClientNoLoginStatisticAddParamModel
    {
        if (exter.Length % 2 != 0)
        {
            Log.Warning($"{eName}: a value is missing");
            return null;
        }
        var data = GameData.Inst;
        record.DeviceId = data.m_deviceId;
        record.EventId = eId;
        record.EventType = eType;
        record.EventName = eName;
        record.EventTime = TimeHelper.ServerMilliseconds;
        record.AppChannel = ((int)data.m_downloadChaneId).ToString(CultureInfo.InvariantCulture);
        record.AppVersion = data.GetShowVersion();
        record.DeviceBrand = Device.Model;
        record.OSVersion = Device.OperatingSystem;
        record.NetworkType = Intel.NetworkReachability switch
        {
            NetworkReachability.None => 1,
            NetworkReachability.LocalArea => 2,
            _ => 3,
        };
        record.CustomParam = ToJson(exter);
        return record;
    }

    /// <summary>A name that comes again takes the later value, and keeps its place.</summary>
    static string ToJson(string[] exter)
    {
        var json = new JsonObject();
        foreach (var pair in exter.Chunk(2))
            json[pair[0]] = Secrets.Mask(pair[1]);
        return json.Count == 0 ? "" : json.ToJsonString();
    }

    // Sending

    static void Queue(int eType, string eId, string eName, string[] exter) => Guard.Run(eName, () =>
    {
        if (GenTrackItem(eType, eId, eName, exter) is not { } record)
            return;
        waiting.Value.Add(record);
        StartUpload();
    });

    static void StartUpload()
    {
        if (PlayerData.Inst.id > 0 && Intel.NetworkReachability != NetworkReachability.None && waiting.Value.Take() is { } records)
            Post(records, Continue, () => waiting.Value.PutBack(records));

        static void Continue()
        {
            waiting.Value.HaveArrived();
            StartUpload();
        }
    }

    static void Post(List<ClientStatisticAddParamModel> records, Action? succeeded = null, Action? failed = null) =>
        Send(HttpV2.ClientStatisticAdd, new LocalTrackItems { Data = records }, succeeded, failed);

    static void Send<T>(string path, T body, Action? succeeded = null, Action? failed = null)
    {
        var json = JsonSerializer.Serialize(body);
        Loom.QueueOnMainThread(() => HttpRequestManager.Inst.StartHttpRequest(HttpHead.ClogUrl + path, json, _ => succeeded?.Invoke(), _ => failed?.Invoke()));
    }

    /// <summary>What has not been sent yet, the oldest first. When it becomes too much the oldest go.</summary>
    sealed class Records
    {
        readonly Lock gate = new();
        readonly List<ClientStatisticAddParamModel> records = [];
        int added;
        bool isSending;

        public void Add(ClientStatisticAddParamModel record)
        {
            lock (gate)
            {
                records.Add(record);
                added++;
                Shorten();
            }
        }

        /// <summary>All of them when there are ten new ones and none are under way, else nothing.</summary>
        public List<ClientStatisticAddParamModel>? Take()
        {
            lock (gate)
            {
                if (isSending || added < m_maxSize)
                    return null;
                isSending = true;
                List<ClientStatisticAddParamModel> taken = [.. records];
                records.Clear();
                added = 0;
                return taken;
            }
        }

        public void HaveArrived()
        {
            lock (gate)
                isSending = false;
        }

        public void PutBack(List<ClientStatisticAddParamModel> unsent)
        {
            lock (gate)
            {
                isSending = false;
                records.InsertRange(0, unsent);
                Shorten();
            }
        }

        void Shorten() => records.RemoveRange(0, Math.Max(0, records.Count - MostWaiting));
    }
}
