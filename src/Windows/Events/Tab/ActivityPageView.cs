using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The events that the hall shows, one after another.</summary>
public sealed class ActivityPageView : BasePageView<HomeActivityInfoModel>
{
    /// <summary>Without those that the player has looked at.</summary>
    [Bind] readonly bool onlyShowRedPointActivity;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<List<HomeActivityInfoModel>?>(VornaSwaggerProtocal.HomeActivityModels, _ => RefreshIfLenghtChange());
        Hear<List<H5ActivityRedDotModel>?>(VornaSwaggerProtocal.H5ActivityRedPoint, _ => RefreshIfLenghtChange());
        Hear(EventEnum.NewModuelConfigUpdate, () => RefreshIfLenghtChange());
    }

    protected override List<HomeActivityInfoModel>? GetActiveList()
    {
        var events = ActivityLogic.Inst.LogicData.GetActiveActivities();
        return onlyShowRedPointActivity ? events?.FindAll(static shown => ActivityLogic.Inst.GetH5State(shown.id)) : events;
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var item = view.NewItem("item")!;
        item.GetComponent<ActivityWidget>()!.Init(list![CaculateRealIndex(index)]);
        return item;
    }
}
