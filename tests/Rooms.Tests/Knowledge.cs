using System.Collections;
using System.Globalization;
using System.Reflection;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What the client knows of the player and of those around him, as text: each value under its path, like "PlayerData.level".</summary>
static class Knowledge
{
    /// <summary>What is built of other classes than the game's own is no knowledge.</summary>
    static readonly Assembly[] ours = [typeof(PlayerData).Assembly, typeof(GoodsKind).Assembly];

    /// <summary>Why fields may differ, and which.</summary>
    static readonly Dictionary<string, string> exceptions = new()
    {
        ["When the client has asked, and will again"] =
            "UpdateTime updateTimeSpan CacheTime timeCount day timestamp ProtoRequestDate LastUpdateConfigTime LastUpdateTime LastUpdateTs linkPacksAsked AdAsked BannersAsked askedAt enterRoomTime enterRoomTimestamp",
        ["What this run has shown or read already"] = "IsFirstPlay IsLoginSignPop IsTip GoldPassModeChange GoldPassModeIsBuyPassChange AreaCode valueFlag mp4List mp4PredownloadList HeadDic HeadList",
        ["People whom he has met in this run; whoever looks at one asks again"] = "m_MessagePlayers m_playerWearedMedalDic m_winRateCaches userShowInfos userRolePool micOnSeatTimeList",
        ["What goes on in the rooms, which everybody is told"] = "BannerLists weekGiftAdd luckyGiftAdd",
        ["What strangers do all the time"] = "GiftInChatRoom IsWeekstarPopup WeekstarUserName WeekstarUserAvatar",
        ["Keys that are made anew for whoever comes"] = "token roomToken channelKey",
        ["What the house will be told of this visit"] = "roomSellingPoints",
        ["Read out of an address, which is compared itself, once somebody shows the picture"] = "gifAtlasInfoCache",
        ["Only for the order of lists, which come in order"] = "Priority",
        ["A ranking that is over, however long"] = "SupernovaSettleTime SupernovaShowTime",
    };

    static readonly HashSet<string> excepted = [.. exceptions.Values.SelectMany(static fields => fields.Split(' '))];

    static object?[] Places =>
    [
        PlayerData.Inst, GameData.Inst, StoreLogic.Inst, SkinScribeVIPModel.Inst, ThemeManager.Inst, SkinLogic.Inst, RelationLogic.Inst.LogicData, SignLogic.Inst.LogicData, Game.GameHallMgr.Inst?.GameRankMgr,
        RoomLogic.Inst.LogicData, RoomMicLogic.Inst.LogicData, BagLogic.Inst.LogicData,
    ];

    /// <summary>The data of each feature.</summary>
    static IEnumerable<object?> Features =>
        from type in typeof(PlayerData).Assembly.GetTypes()
        where type is { IsAbstract: false, BaseType.IsGenericType: true }
        let logic = BaseOf(type, typeof(SingletonLogic<,>)) ?? BaseOf(type, typeof(PlayerTemplate<>))
        where logic != null
        let feature = logic.GetProperty("Inst")!.GetValue(null)
        select logic.GetProperty("LogicData") is { } data ? data.GetValue(feature) : feature;

    static Type? BaseOf(Type? type, Type wanted)
    {
        while (type != null && !(type.IsGenericType && type.GetGenericTypeDefinition() == wanted))
            type = type.BaseType;
        return type;
    }

    /// <param name="ofFeatures">Also what each feature has learned by the way.</param>
    public static Dictionary<string, string> Now(bool ofFeatures = false)
    {
        var known = new Dictionary<string, string>();
        foreach (var place in Places.Concat(ofFeatures ? Features : []).OfType<object>().Distinct(ReferenceEqualityComparer.Instance))
            Note(place.GetType().Name, place, known, []);
        return known;
    }

    public static IEnumerable<string> Differences(Dictionary<string, string> before, string when, Dictionary<string, string> after) =>
        from path in before.Keys.Union(after.Keys).Order(StringComparer.Ordinal)
        let known = before.GetValueOrDefault(path, "nothing")
        let truth = after.GetValueOrDefault(path, "nothing")
        where known != truth
        select $"{path} was {known}, and {when} it is {truth}";

    static void Note(string path, object value, Dictionary<string, string> known, object[] within)
    {
        if (value is string or bool or IFormattable)
        {
            // An answer that leaves something out says the same as one with a zero.
            if (Convert.ToString(value, CultureInfo.InvariantCulture) is var text and not (null or "" or "0" or "False"))
                known[path] = text;
        }
        else if (within.Contains(value, ReferenceEqualityComparer.Instance))
            return;
        else if (value is IDictionary table)
        {
            foreach (DictionaryEntry entry in table)
                Add($"{path}[{entry.Key}]", entry.Value);
        }
        else if (value is ICollection list)
        {
            var place = 0;
            foreach (var item in list)
                Add($"{path}[{place++}]", item);
        }
        else if (BaseOf(value.GetType(), typeof(OfPlayer<>)) is { } own)
            Add(path, own.GetProperty("Value")!.GetValue(value));
        else if (ours.Contains(value.GetType().Assembly) && value is not Delegate && (value is not Component || within is []))
        {
            for (var type = value.GetType(); type != null && ours.Contains(type.Assembly); type = type.BaseType)
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly))
                    if (NameOf(field) is var name && !excepted.Contains(name))
                        Add($"{path}.{name}", field.GetValue(value));
        }

        void Add(string inner, object? part)
        {
            if (part != null)
                Note(inner, part, known, [.. within, value]);
        }
    }

    /// <summary>What belongs to a property is called like it.</summary>
    static string NameOf(FieldInfo field) => field.Name is ['<', ..] ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
}
