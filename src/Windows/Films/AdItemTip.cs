using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A button that brings an undo for a film. It is there while films are left, and explains itself once.</summary>
public sealed class AdItemTip : BaseBehaviour
{
    const float HintAfter = 2, HintFor = 5;

    [Bind] readonly Node nodeParent = null!;
    [Bind] readonly Button adBtn = null!;
    [Bind] readonly Button tip = null!;

    protected override void OnCreated()
    {
        adBtn.onClick.Add(static () => AdRewardLogic.Inst.PlayAdvert(AdType.Undo, static film => PlazaHttpRequest.Inst.AddAdUndo(film.uuid)));
        tip.onClick.Add(() => WindowMotion.Show(tip.Node, false));
    }

    protected override void OnEnabled()
    {
        nodeParent.SetActive(false);
        tip.Node.SetActive(false);
        AdRewardLogic.Inst.Register(AdType.Undo);
        Hear(EventManager.Inst.OnUndoAdStatues, Show);
    }

    protected override void Ask()
    {
        if (GameData.Inst.Channel != DownloadChannel.HUAWEI)
            PlazaHttpRequest.Inst.AccountAdUndo();
    }

    protected override void OnDisabled() => AdRewardLogic.Inst.Unregister(AdType.Undo);

    void Show(AccountAdUndoModel model, bool init)
    {
        WindowMotion.Show(nodeParent, model.isShow && NewModuelLogic.Inst.IsModuleActive(AccountAnimationType.UndoAdOpenAnimation));
        if (WindowMotion.IsShown(nodeParent))
            Explain();
        if (!init)
            UIManager.Inst.ToastByID(model.isDailyLimit ? "ad_view_limit" : model.isLimit ? "ad_has_limit" : "ad_undo_tip", ToastDelayType.ShortDelay, model.adUndoNum);
    }

    void Explain()
    {
        var key = PPDefine.SHOW_AD_UNDO_BUBBLE + PlayerData.Inst.id;
        if (!PlayerPrefsUtil.GetBool(key, true))
            return;
        AfterIfSeen(HintAfter, () =>
        {
            PlayerPrefsUtil.SetBool(key, false);
            WindowMotion.ShowFor(HintFor, tip.Node);
        }, PPDefine.SHOW_AD_UNDO_BUBBLE);
    }
}
