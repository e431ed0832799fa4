namespace Vorna;

/// <summary>Shows the packs that wait, each when the one before is closed.</summary>
public sealed class TravelPopPackCheckPoint : BaseCheckPointFunc
{
    /// <summary>Newcomers learn the road first.</summary>
    public override bool Check() => Data.IsCompleteBeginner && TravelPayLogic.Inst.CheckHasActivePack();

    protected override void OnStart() => CheckNext();

    void CheckNext()
    {
        if (IsOver)
            return;
        if (Data.TravelState == TravelState.WaitingClock || UIManager.Inst.HasOpenedPopup || UIManager.Inst.ExistUI(UIDataMgr.UITutorial) || !Check())
            MoveNext();
        else
            TravelPayLogic.Inst.PopPack(CheckNext);
    }
}
