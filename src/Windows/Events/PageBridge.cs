using System.Globalization;
using System.Text.Json.Nodes;
using GameHall;

namespace Vorna;

/// <summary>All that a page may ask of the game. Whatever stands in no line of the table is dropped.</summary>
public sealed class PageBridge
{
    readonly WebView web;
    readonly Action close;

    public PageBridge(WebView web, Action close)
    {
        this.web = web;
        this.close = close;
        Actions = new(StringComparer.OrdinalIgnoreCase)
        {
            ["getInfo"] = _ => Answer("getInfo", PlayerInfo()),
            ["getServerTime"] = _ => Answer("getServerTime", new JsonObject { ["time"] = TimeHelper.ServerMilliseconds }),
            ["getUserStrMem"] = GetUserStrMem,
            ["setUserStrMem"] = SetUserStrMem,
            ["openNativeBrowser"] = static message => OSUtils.OpenURL("https://" + message["url"]),
            ["toTaskJump"] = ToTaskJump,
        };
        web.onMessage.Add(message => Actions.GetValueOrDefault(message.Path)?.Invoke(message));
    }

    /// <summary>A window adds what only its own pages may ask.</summary>
    public Dictionary<string, Action<PageMessage>> Actions { get; }

    void Answer(string function, JsonNode answer) => web.RunScript($"{function}({answer.ToJsonString()})");

    void GetUserStrMem(PageMessage message)
    {
        if (GameData.IsForPages(message["key"]))
            Answer("getUserStrMemRes", new JsonObject { [message["key"]] = PlayerPrefsUtil.GetStringWithID(message["key"], "", "_") });
    }

    void SetUserStrMem(PageMessage message)
    {
        if (JsonText.Read<JsonObject>(message["message"]) is not { } pair
            || pair["key"]?.ToString() is not { } key || pair["value"]?.ToString() is not { } value || !GameData.IsForPages(key))
            return;
        PlayerPrefsUtil.SetStringWithID(key, value, "_");
        Answer("setUserStrMemRes", new JsonObject { [key] = value });
    }

    void ToTaskJump(PageMessage message)
    {
        if (!int.TryParse(message["taskId"], NumberStyles.None, CultureInfo.InvariantCulture, out var task))
            return;
        close();
        JumpTool.Jump((ActionCondition)task);
    }

    static JsonObject PlayerInfo()
    {
        var player = PlayerData.Inst;
        var wins = player.ludoWins;
        return new JsonObject
        {
            ["idx"] = player.id,
            ["isTourist"] = player.IsTourist,
            ["headImage"] = player.avatarUrl,
            ["token"] = player.token,
            ["versionName"] = GameConfigs.InsideVersion,
            ["gold"] = player.gold,
            ["diamond"] = player.diamond,
            ["level"] = player.level,
            ["gender"] = player.GenderValue,
            ["countryName"] = player.Country?.name,
            ["countryUrl"] = player.nationalIconUrl,
            ["segId"] = player.seId,
            ["star"] = player.segStar,
            ["win"] = wins.win,
            ["winCount"] = wins.count,
            ["winRate"] = wins.winRate,
        };
    }
}
