using VornaSwagger;

namespace Vorna;

/// <summary>Tells how the last contest ended.</summary>
public sealed class TravelActivityRewardCheckPoint : BaseCheckPointFunc
{
    ChampionShipRewardResultModel? _data;

    public override bool Check() => true;

    protected override void OnPrepare() => VornaTravelLogic.Inst.RequestCheckChampionShipReward(result =>
    {
        if (IsOver)
            return;
        _data = result;
        SetPrepared();
        if (runState == CheckPointStateEnum.Running)
            Show();
    });

    protected override void OnStart()
    {
        if (prepareState == CheckPointPrepareState.Prepared)
            Show();
    }

    void Show() => VornaTravelLogic.Inst.OnCheckChampionShipReward(_data, MoveNext);

    protected override void OnFinish() => _data = null;

    protected override void OnDestroy() => _data = null;
}
