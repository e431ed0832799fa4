using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The tab of events. What stands there the server says; each entry draws itself.</summary>
public sealed class UIEvents : FixedUIBase
{
    const string Folder = "Blueprints/UI/Plaza/UIEvent/";

    /// <summary>Entries below the window come one by one, so that the tab opens at once.</summary>
    const int SeenAtOnce = 6;

    [Bind("content")] readonly Node itemParent = null!;

    readonly Dictionary<int, EventItem?> eventItems = [];
    List<ActivityDetailInfoModel> eventInfos = [];
    Routine? filling;

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.OnAdPreloaded, type =>
        {
            if (type == AdType.AdMall)
                UpdateEventList();
        });
        Hear(events.OnGetActivityList, UpdateEventList);
        Hear(events.onAccountSignInTimeInfo, UpdateEventList);
        Hear(events.expChanged, (_, _) => UpdateEventList());
        Hear(events.languageChanged, _ => Refresh());
        Hear<MainType>(EventEnum.UIMainTabChange, tab =>
        {
            if (tab == MainType.EVENTS)
                AskAgain();
        });
    }

    protected override void UpdateInfo() => UpdateEventList();

    protected override void Ask()
    {
        // What was answered behind another page isn't asked again for a while.
        UpdateEventList();
        PiggyBankLogic.Inst.RequestPiggyBank(null);
        EventsUIRequest.Inst.GetLevelRewardModelsNew();
        ActivityLogic.Inst.RequestEventActivitys(false);
    }

    public bool IsEqual(int type) => eventInfos.Exists(info => info.type == type);

    /// <summary>The look of an event has its type for a name; pages share one.</summary>
    static string GetUIEventItem(ActivityDetailInfoModel info) => Folder + (info.isLocal ? $"{info.type}" : nameof(UIEventItem));

    void UpdateEventList()
    {
        if (ActivityLogic.Inst.LogicData.GetActiveEvents() is not { } events)
            return;
        var kept = events.FindAll(IsForPlayer);
        var isSame = kept.Select(static info => info.id).SequenceEqual(eventInfos.Select(static info => info.id));
        if (isSame && filling == null)
        {
            eventInfos = kept;
            Refresh();
            return;
        }
        // Some of those below it move to other places.
        if (!isSame && eventInfos.Count > 0)
            Surprise.Note(itemParent);
        eventInfos = kept;
        filling?.Stop();
        filling = StartRoutine(Fill());
    }

    System.Collections.IEnumerator Fill()
    {
        foreach (var (place, info) in eventInfos.ToArray().Index())
        {
            if (place >= SeenAtOnce && !eventItems.ContainsKey(info.id))
                yield return null;
            Show(info, place);
        }
        foreach (var (id, item) in eventItems)
            if (!eventInfos.Exists(info => info.id == id))
                item.SetActiveUI(false);
        filling = null;
    }

    void Show(ActivityDetailInfoModel info, int place)
    {
        if (!eventItems.TryGetValue(info.id, out var item))
            eventItems[info.id] = item = Templates.Load(GetUIEventItem(info)) == null ? null : Templates.Create(GetUIEventItem(info), itemParent)?.GetComponent<EventItem>();
        if (item.Alive() == null)
            return;
        item!.Node.Name = $"{info.id}";
        item.Node.SetActive(true);
        item.SetInfo(info);
        item.Node.SetActive(item.IsThere);
        item.Node.SiblingIndex = place;
    }

    void Refresh()
    {
        foreach (var info in eventInfos)
            eventItems.GetValueOrDefault(info.id)?.SetInfo(info);
    }

    /// <summary>Of the calendars only his own; films only while there are some.</summary>
    static bool IsForPlayer(ActivityDetailInfoModel info) => (ActType)info.type switch
    {
        ActType.EVENT_TYPE_SIGN_IN_7 => SignLogic.Inst.LogicData.SignType == SignType.SIGN_7,
        ActType.EVENT_TYPE_SIGN_IN_14 => SignLogic.Inst.LogicData.SignType == SignType.SIGN_14,
        ActType.EVENT_TYPE_SIGN_IN_30 => SignLogic.Inst.LogicData.SignType == SignType.SIGN_30,
        ActType.EVENT_TYPE_AD => GameData.Inst.Channel != DownloadChannel.HUAWEI,
        _ => true,
    };
}
