using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lies over the beginning until the server has told what the road needs.</summary>
public sealed class TravelLoading : TravelPart
{
    const float LoadingTime = 30;

    readonly HashSet<MessageTypeV2> missing = [];

    public bool IsOpen => WindowMotion.IsShown(Node);

    protected override void OnEnabled()
    {
        missing.Clear();
        Await<LoginResponse>(MessageTypeV2.LoginTravelFun);
        Await<PlayerPropertyResponse>(MessageTypeV2.PlayerProperty);
        Await<SlotMachineItemConfigResponse>(MessageTypeV2.SlotMachineItemConfig);
        Await<TravelFunCarConfigResponse>(MessageTypeV2.TravelFunCarConfigCmd);
        Await<FlushCurrentTravelResponse>(MessageTypeV2.FlushCurrentTravel);
        Await<CurrentCompletedConditionRateResponse>(MessageTypeV2.CurrentCompletedConditionRateCmd);
    }

    void Await<T>(MessageTypeV2 news)
    {
        missing.Add(news);
        Hear<T>(news, _ =>
        {
            missing.Remove(news);
            if (missing.Count == 0)
                StopLoading();
        });
    }

    public void StartLoading()
    {
        var group = Node.GetOrAddComponent<AlphaGroup>();
        // It may still fade away, and waits anew.
        if (!IsOpen)
            Node.SetActive(false);
        Node.KillTweens();
        (group.Alpha, group.BlocksTouches) = (1, true);
        Node.SetActive(true);
        EventManager.Invoke(EventEnum.StartLoading, UIFormType.TopPopUp);
        After(LoadingTime, OnLoadingTimeout);
    }

    public void StopLoading()
    {
        CancelScheduled(nameof(OnLoadingTimeout));
        if (!IsOpen)
            return;
        WindowMotion.Show(Node, false);
        EventManager.Invoke(EventEnum.StopLoading, UIFormType.TopPopUp);
    }

    void OnLoadingTimeout()
    {
        if (!Logic.IsInTravel)
            return;
        StopLoading();
        UIManager.Inst.ReconnectBox(() =>
        {
            Logic.Disconnect();
            Logic.Connect();
            StartLoading();
        }, Screen.LeaveToHall);
    }
}
