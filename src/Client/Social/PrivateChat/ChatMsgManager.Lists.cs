using System.Globalization;

namespace Vorna;

// What the windows read of the chats.
public sealed partial class ChatMsgManager
{
    /// <summary>Milliseconds after which the time stands with a message again.</summary>
    const long TimeGap = 180_000;

    /// <summary>What he has written himself is new only to a friend who shares this computer, but for notices and the line with which a friendship begins.</summary>
    static readonly string IsForPlayer = string.Create(CultureInfo.InvariantCulture,
        $"(toPeople = ? or fromPeople = ? and type in ({(int)ChatMessageType.SYSTEM_TEXT}, {(int)ChatMessageType.RELATION_WILL_DOWN_GRADE}, {(int)ChatMessageType.RELATION_FREE_GIFT}))");

    string yesterday = "";

    /// <summary>The conversation of the player with somebody; it has the same name for both.</summary>
    public static string MakeSessionId(long fromId)
    {
        var own = PlayerData.Inst.id;
        return string.Create(CultureInfo.InvariantCulture, $"{Math.Max(own, fromId)}_{Math.Min(own, fromId)}");
    }

    /// <summary>The player's conversations, the newest first.</summary>
    /// <param name="isSys">The news of the house instead.</param>
    public List<ChatSessionRecord> GetSocialMessageList(bool isSys)
    {
        var sign = isSys ? "=" : "!=";
        return Store.Query<ChatSessionRecord>($"select * from ChatSessionRecord where (fromPeople = ? or toPeople = ?) and type {sign} 3003 order by time desc limit 0,50 ", OwnId, OwnId) ?? [];
    }

    /// <summary>Those in which something is unread, however old they are: the marks count them too.</summary>
    public List<ChatSessionRecord> GetUnreadConversations() => Store.Query<ChatSessionRecord>(
        $"select * from ChatSessionRecord where {IsForPlayer} and type != 3003 and cast(currentUnreadNum as integer) > 0 order by time desc", OwnId, OwnId) ?? [];

    /// <summary>A page of a conversation, the oldest first; page 0 holds the newest messages.</summary>
    public List<ChatMsgRecord> GetSessionMsgList(string sesssionId, int page, int count)
    {
        var messages = Store.Query<ChatMsgRecord>(
            string.Create(CultureInfo.InvariantCulture, $"select * from ChatMsgRecord where sessionId= ?  order by rowid desc limit {page * count}, {count}"), sesssionId) ?? [];
        messages.Reverse();
        return messages;
    }

    /// <summary>Marks ask all the time, so what was counted is kept until something is written.</summary>
    readonly Dictionary<string, int> unreadOf = [];

    (string Player, int Changes) counted = ("", 0);

    /// <param name="sid">"All" for all conversations of the player.</param>
    public int GetUnreadMsgById(string sid)
    {
        if (counted != (OwnId, Store.Changes))
        {
            counted = (OwnId, Store.Changes);
            unreadOf.Clear();
        }
        if (!unreadOf.TryGetValue(sid, out var number))
            unreadOf[sid] = number = CountUnread(sid);
        return number;
    }

    static int CountUnread(string sid)
    {
        var sum = $"select sum(cast(currentUnreadNum as integer)) from ChatSessionRecord where {IsForPlayer}";
        return sid == "All" ? Store.Number(sum, OwnId, OwnId) : Store.Number(sum + " and sessionId = ?", OwnId, OwnId, sid);
    }

    public void SetRead(string sessionId) => Mark(() => Store.UpdateValues(Sessions, unread, ["0"], "sessionId", "=", $"? and {IsForPlayer}", sessionId, OwnId, OwnId));

    public void DeleteSessionById(string sid)
    {
        Delete(sid);
        EventManager.Inst.OnRefreshPChatList.Invoke();
    }

    public void DeleteSystemMsgById(string sid)
    {
        Delete(sid);
        EventManager.Inst.OnRefreshSystemList.Invoke();
    }

    static void Delete(string session) => Store.Transaction(() =>
    {
        foreach (var table in (string[])[Sessions, Messages])
            Store.DeleteValuesAND(table, ["sessionId"], [" = "], ["?"], session);
    });

    // Times

    static string LabelKey(string toId) => $"ChatListShowTime{OwnId}{toId}";

    /// <summary>Whether the time stands with this message. The next ones are measured by it then.</summary>
    public bool IsShowTime(string sendTime, string toId)
    {
        if (long.TryParse(PlayerPrefs.GetString(LabelKey(toId), ""), CultureInfo.InvariantCulture, out var last)
            && TimeGap >= long.Parse(sendTime, CultureInfo.InvariantCulture) - last)
            return false;
        PlayerPrefs.SetString(LabelKey(toId), sendTime);
        return true;
    }

    public void DeleteShowTime(string toId) => PlayerPrefs.DeleteKey(LabelKey(toId));

    /// <summary>The time of day for today, the name of yesterday, and the date before that.</summary>
    public string GetMsgTimeFormat(long time, bool showYesterdayTime)
    {
        if (yesterday.Length == 0)
            yesterday = LocalizationManager.GetLocalizationData("yesterday");
        var (moment, today) = (TimeHelper.ToLocalDateTime(time, false), TimeHelper.DateNow.Date);
        return (today - moment.Date).Days switch
        {
            < 1 => Format("HH:mm"),
            1 => showYesterdayTime ? $"{yesterday} {Format("HH:mm")}" : yesterday,
            _ when WeekOf(moment.Date) == WeekOf(today) || moment.Year == today.Year => Format("MM-dd HH:mm"),
            _ => Format("yyyy-MM-dd HH:mm"),
        };

        string Format(string pattern) => moment.ToString(pattern, CultureInfo.InvariantCulture);
        static DateTime WeekOf(DateTime day) => day.AddDays(-(int)day.DayOfWeek);
    }

    void OnLanChange(GameLanguageId language) => yesterday = LocalizationManager.GetLocalizationData("yesterday");
}
