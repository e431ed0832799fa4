using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>Events, and what they change in the hall.</summary>
public sealed class ActivityLogic : SingletonLogic<ActivityLogic, ActivityLogicData>
{
    /// <summary>What servers still name and no client has any more.</summary>
    static readonly HashSet<ActType> IgnoreType = [ActType.EVENT_TYPE_TURN_TABLE];

    static ActivityListV2ParamModel Installation => new()
    {
        plate = (int)GameData.Inst.m_downloadChaneId,
        languageId = LanguageManager.Inst.LangID,
        version = GameConfigs.InsideVersion,
    };

    public void RequestBackgroundImage() => VornaSwaggerApi.BackgroundImageConfig().Then(model =>
    {
        LogicData.background.Value = model;
        IconSwitcher.UpdateIcon(model?.ValidIconId ?? 0);
    });

    public void RequestEventActivitys(bool forceUpdate)
    {
        if (!LogicData.EventActivity.NeedUpdate && !forceUpdate)
            return;
        VornaSwaggerApi.ActivityModelsGet(Installation).Then(list =>
        {
            if (list != null)
            {
                list.RemoveAll(static activity => IgnoreType.Contains((ActType)activity.type));
                LogicData.EventActivity.Value = list;
            }
            EventManager.Inst.OnGetActivityList.Invoke();
            RequestH5RedDot([.. (list ?? []).Where(static activity => !activity.isLocal).Select(static activity => activity.id)], forceUpdate);
        });
    }

    public void RequestHomeActivity(bool forceUpdate)
    {
        if (!LogicData.HomeActivity.NeedUpdate && !forceUpdate)
            return;
        VornaSwaggerApi.HomeActivityModels(Installation).Then(list =>
        {
            if (list == null)
                return;
            list.RemoveAll(static activity => IgnoreType.Contains((ActType)activity.type));
            LogicData.HomeActivity.Value = list;
            RequestH5RedDot([.. list.Select(static activity => activity.id)], true);
        });
    }

    /// <summary>Asks which pages have something new. Pages that the answer doesn't name stay as they were.</summary>
    public void RequestH5RedDot(List<int> activityIds, bool forceUpdate)
    {
        if (activityIds.Count == 0 || !LogicData.H5RedDotModel.NeedUpdate && !forceUpdate)
            return;
        VornaSwaggerApi.H5ActivityRedPoint(new H5ActivityRedDotParamModel { activityIds = activityIds }).Then(list =>
        {
            if (list == null)
                return;
            var known = LogicData.H5RedDotModel.New();
            foreach (var mark in list)
                known[mark.activityId] = mark;
        });
    }

    /// <summary>The player looks at an event: it is nothing new any more, here and on the server.</summary>
    public void See(int actId, ClientEventStatisticType way)
    {
        ClientEventStatisticData.SendClientEventStatisticMessage(way, 0, actId);
        if (!GetH5State(actId))
            return;
        var seen = new H5ActivityRedDotModel { activityId = actId };
        LogicData.H5RedDotModel.New()[actId] = seen;
        EventManager.Invoke(VornaSwaggerProtocal.H5ActivityRedPoint, new List<H5ActivityRedDotModel> { seen });
    }

    /// <summary>Opens the page of an event.</summary>
    public void OpenPage(string url, int actId, ClientEventStatisticType way)
    {
        See(actId, way);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, string.Create(CultureInfo.InvariantCulture, $"{url}?activeId={actId}"));
    }

    public bool GetH5State(int actId) => LogicData.H5RedDotModel.HasNew(actId);

    /// <summary>A page in the tab of events is new. What the game draws itself is marked as new only in the hall.</summary>
    public bool HasEventH5Red() => LogicData.GetActiveEvents()?.Exists(activity => !activity.isLocal && GetH5State(activity.id)) == true;

    /// <summary>The hall hears of the answer by the name of its path.</summary>
    public void GetGameEntranceNew() => VornaSwaggerApi.GetGameEntranceNew(new GameEntranceNewParamModel
    {
        plate = (int)GameData.Inst.m_deviceType,
        version = GameConfigs.InsideVersion,
    }).Then(games => LogicData.listGameEntranceConfig = games ?? []);
}
