using System.Globalization;
using System.Text.Json.Nodes;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The requests of the hall that go over HTTP. Each operation sends one request and applies its reply. The features keep theirs in files of their own.
/// </summary>
public sealed partial class PlazaHttpRequest : Singleton<PlazaHttpRequest>
{
    const int RequestPopInfoInterval = 1800;
    const string PopInfoPath = VornaSwaggerProtocal.ActivityPopupInfoModels;

    /// <summary>Activities that open a window of their own.</summary>
    static readonly Dictionary<ActType, UIPopData> LoginPopActUIMap = new()
    {
        [ActType.EVENT_TYPE_LUCKY_DRAW] = new(UIDataMgr.UILuckyDraw, PopIndex.H5Act, null),
        [ActType.EVENT_TYPE_INVIITE_NEWPLAYER] = new(UIDataMgr.UIInvitation, PopIndex.InviteNewPlayer, () => RightCollectEntranceLogic.Inst.LogicData.InviteData != null),
        [ActType.EVENT_TYPE_HALL_LINK_PACK] = new(UIDataMgr.UIHallLinkPack, PopIndex.HallLinkPack, null),
    };

    readonly HashSet<string> ActivityPopedHash = [];
    double RequestPopInfoTime;
    bool isRefreshingToken;

    public bool PopInfoExpired => Clock.RealTime >= RequestPopInfoTime + RequestPopInfoInterval;

    /// <summary>Asks for a new login token, one question at a time.</summary>
    public void RequestRefreshToken()
    {
        var player = PlayerData.Inst;
        if (player.token.Length == 0 || isRefreshingToken)
            return;
        isRefreshingToken = true;
        var token = player.token;
        VornaSwaggerApi.RefreshAccountTokenV2(new RefreshAccountTokenV2ParamModel { accountId = player.id, token = token })
            .Then(model =>
            {
                isRefreshingToken = false;
                if (!string.IsNullOrEmpty(model?.token) && player.token == token)
                    player.SetPlayerToken(model.token);
            })
            .Catch(_ => isRefreshingToken = false);
    }

    /// <summary>Asks which activities pop up after the login.</summary>
    public void RequestPopupInfoModels(bool forceUpdate)
    {
        if (!PlayerData.Inst.BattleFlag)
            return;
        var askedToday = GameData.Inst.IsProtoRequestedToday(PopInfoPath);
        if (!forceUpdate && askedToday && !PopInfoExpired)
            return;
        if (forceUpdate || !askedToday)
            ActivityPopedHash.Clear();
        RequestPopInfoTime = Clock.RealTime;
        GameData.Inst.ProtoRequestStart(PopInfoPath);
        VornaSwaggerApi.ActivityPopupInfoModels(new ActivityListV2ParamModel
        {
            plate = Plate,
            languageId = LanguageManager.Inst.LangID,
            version = GameData.Inst.Version,
        }).Then(QueuePopups);
    }

    static int Plate => GameData.Inst.m_deviceType == DeviceTypes.ANDROID ? 2 : 1;

    void QueuePopups(List<ActivityPopupInfoModel>? activities)
    {
        UIManager.Inst.RemovePopSequence(waiting => waiting.index == PopIndex.H5Act);
        foreach (var activity in activities ?? [])
        {
            if (activity.CanPop() && !ActivityPopedHash.Contains(activity.CacheKey))
                QueuePopup(activity);
        }
    }

    void QueuePopup(ActivityPopupInfoModel activity)
    {
        var (window, index) = ChooseWindow(activity);
        var checkRepeat = LoginPopActUIMap.GetValueOrDefault((ActType)activity.activeType)?.canPopCheck?.Invoke() ?? true;
        UIManager.Inst.AddLoginPopList(window, index, () =>
        {
            activity.Pop();
            ActivityPopedHash.Add(activity.CacheKey);
        }, checkRepeat, () => window.Data != UIDataMgr.UIHallLinkPack || IsLinkPackOpen(activity.activeUrl));
    }

    static (UIOpening Window, PopIndex Index) ChooseWindow(ActivityPopupInfoModel activity)
    {
        if (!LoginPopActUIMap.TryGetValue((ActType)activity.activeType, out var own))
            return (activity switch
            {
                { propFormType: 2 } => UIDataMgr.UIWebAct.With(activity.activeUrl ?? ""),
                { popUrl.Length: > 0 } => UIDataMgr.UIActivityPop.With(activity),
                _ => UIDataMgr.UIH5Jump.With(activity),
            }, PopIndex.H5Act);
        if (own.uiData != UIDataMgr.UIHallLinkPack)
            return (own.uiData, own.popIndex);
        _ = long.TryParse(activity.activeUrl, CultureInfo.InvariantCulture, out var pack);
        return (UIDataMgr.UIHallLinkPack.With(pack), own.popIndex);
    }

    static bool IsLinkPackOpen(string? activeUrl)
    {
        var packs = StoreLogic.Inst.LinkPacks;
        if (packs.Value is not { Count: > 0 })
            return true;
        return long.TryParse(activeUrl, CultureInfo.InvariantCulture, out var id) && (packs.GetPackByConfigId(id)?.IsInTime ?? true);
    }

    // The direct form: a JSON body and the reply text

    static void Send(string url, JsonObject? body, Action<JsonObject>? success = null, Action<string>? fail = null, RequestType requestType = RequestType.Unkonw)
    {
        var player = PlayerData.Inst.id;
        HttpRequestManager.Inst.StartHttpRequest(url, body ?? [], requestType, text =>
        {
            if (PlayerData.Inst.HasFollowed(player))
                fail?.Invoke(VornaSwaggerClient.TakenOver);
            else if (Utils.ToJsonData(text) is JsonObject reply)
                success?.Invoke(reply);
            else
                fail?.Invoke("no JSON object");
        }, NoConnection.Tells(error => fail?.Invoke(error)));
    }

    static int CodeOf(JsonObject reply) => reply["resultCode"].ToInt32();

    /// <summary>A window that an activity opens, and when.</summary>
    sealed record UIPopData(UIData uiData, PopIndex popIndex, Func<bool>? canPopCheck);
}
