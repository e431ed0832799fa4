using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

public sealed class FusionLogicData
{
    /// <summary>What can be melted, and into what; null until it has arrived.</summary>
    public FragmentComposeInfoV2Model? ComposeModel { get; set; }
}

/// <summary>Melts skins that the player has into parts of another.</summary>
public sealed class FusionLogic : SingletonLogic<FusionLogic, FusionLogicData>
{
    /// <summary>The kiln opens as soon as it is known what can be melted now, unless he has gone elsewhere meanwhile.</summary>
    public void OpenKiln()
    {
        var page = UIManager.Inst.CurrentUI;
        RequestFires(() =>
        {
            if (UIManager.Inst.CurrentUI != page)
                return;
            SkinLogic.Inst.SendSkinRequest();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFusion);
        });
    }

    /// <summary>What can be melted now, and into what.</summary>
    public Promise<FragmentComposeInfoV2Model?, Exception> RequestFires(Action known) => VornaSwaggerApi.FragmentComposeConfigV2().Then(model =>
    {
        LogicData.ComposeModel = model;
        known();
    });

    public void RequestFusionComposed(int configId, List<int> skinIds) =>
        VornaSwaggerApi.SkinFragmentComposed(new FragmentComposeParamModel { configId = configId, skinIds = skinIds })
            .Then(static rewards =>
            {
                EventManager.Inst.FusionSuccess.Invoke(rewards ?? []);
                SkinLogic.Inst.SendSkinRequest();
                HallNet.Inst.SendFlushCurrency();
            })
            .Catch(static error => EventManager.Inst.FusionFail.Invoke(error.Message));
}
