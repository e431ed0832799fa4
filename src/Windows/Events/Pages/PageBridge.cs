using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>All that a page may ask of the game. Whatever stands in no line of the table is dropped, and so is what lacks a word or has a wrong one.</summary>
public sealed partial class PageBridge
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
            ["getScreenWidth"] = _ => Answer("getScreenWidth", Scene.Current.Root.Size.X),
            ["getBarHeight"] = _ => Answer("getBarHeight", new JsonObject { ["barHeight"] = 0 }),
            ["getDeviceId"] = _ => Answer("getDeviceIdRes", GameData.Inst.m_deviceId),
            ["getShuzilmId"] = _ => Answer("getShuzilmIdRes", GameData.Inst.ShuzilmDeviceId),
            ["getShuzilmOAId"] = _ => Answer("getShuzilmOAIdRes", GameData.Inst.ShuzilmOAID),
            ["getCRID"] = _ => Answer("getCRToken", PlayerData.Inst.roomToken),
            ["assetsChange"] = static _ => PlayerData.Inst.SetDiamond(PlayerData.Inst.diamond),
            ["showTip"] = static message => UIManager.Inst.MakeToast(message["tip"]),
            ["playSound"] = PlaySound,
            ["wearFrame"] = WearFrame,
            ["encrptyMsg"] = EncryptMessage,
            ["postEvent"] = PostEvent,
            ["share"] = Share,
            // The pages are drawn with the game's own letters.
            ["loadNativeBold"] = static _ => { },
        };
        AddMemory();
        AddDoors();
        AddPurchases();
        web.onMessage.Add(message => Guard.Run($"a page's {message.Path}", () => Actions.GetValueOrDefault(message.Path)?.Invoke(message)));
    }

    /// <summary>A window adds what only its own pages may ask.</summary>
    public Dictionary<string, Action<PageMessage>> Actions { get; }

    /// <summary>Calls a function of the page. Its word arrives there as it stands here, whatever it holds.</summary>
    public void Answer(string function, object? word) =>
        web.RunScript($"{function}({JsonSerializer.Serialize(word is JsonNode words ? words.ToJsonString() : Convert.ToString(word, CultureInfo.InvariantCulture))})");

    public void Answer(string function) => web.RunScript($"{function}()");

    static void WithNumber(PageMessage message, string name, Action<int> then)
    {
        if (int.TryParse(message[name], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            then(number);
    }

    void PlaySound(PageMessage message)
    {
        var name = message["name"];
        if (name.Length == 0 || !name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '_' or '-'))
            return;
        MusicManager.Inst.PlaySoundCleverly($"Sound/{name}");
        Answer("playSoundRes", name);
    }

    void WearFrame(PageMessage message)
    {
        var frame = int.TryParse(message["faceId"], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
        if (message.Args.ContainsKey("faceId"))
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Wear, frame);
        Answer("wearFrameRes", frame);
    }

    /// <summary>Makes a message to the rooms' server, and doesn't send it.</summary>
    void EncryptMessage(PageMessage message)
    {
        if (message.Read("message") is not { } asked || !short.TryParse($"{asked["cmd"]}", out var command) || command < 0
            || $"{asked["data"]}" is not { } body || body.Length % 2 != 0 || !body.All(char.IsAsciiHexDigit))
            return;
        var frame = RoomSocketHelper.CreateRoomSendMsg((Enums.Pck)command, Convert.FromHexString(body));
        Answer("getEncrptyedMsg", new JsonObject { ["cmd"] = command, ["data"] = Convert.ToHexString(frame) });
    }

    void PostEvent(PageMessage message)
    {
        if (message.Read("message") is { } seen)
            TrackEventManager.Tag($"{seen["eventId"]}", $"{seen["eventName"]}", $"{seen["pageName"]}", seen["eventType"].ToInt32(), [.. (seen["extras"] as JsonArray ?? []).Select(static word => $"{word}")]);
        Answer("postEventRes");
    }

    /// <summary>Its picture is fetched before, and without it there is nothing to tell.</summary>
    void Share(PageMessage message)
    {
        var (words, package) = ($"{message["text"]} {message["url"]}".Trim(), message["packageName"]);
        if (message["image"] is { Length: > 0 } picture)
        {
            if (Uri.TryCreate(picture, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
                PictureDownloader.Inst.GetRes(picture, ResEnum.Pic, loaded => OSUtils.Share(words, loaded.saveUrl));
        }
        else
            OSUtils.Share(words);
        PlazaHttpRequest.Inst.SendShareStatistic(ShareType.H5, package.Contains("whatsapp") ? SharePathType.WhatsApp : package.Contains("facebook") ? SharePathType.Facebook : SharePathType.Other);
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
