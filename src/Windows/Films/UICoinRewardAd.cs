using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Offers coins for a film after a game.</summary>
public sealed class UICoinRewardAd : PopupUIBase, IOpensWith<AccountAdGoldPopupModel?>
{
    [Bind] readonly Button btn_go = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind] readonly Text text_count = null!;

    AccountAdGoldPopupModel? model;

    protected override void InitComponent()
    {
        Bind(btn_go, OnGo);
        Bind(btn_no, DestroyUIForm);
    }

    protected override void RegisterEvents()
    {
        AdRewardLogic.Inst.Register(AdType.Settle);
        // It would stand there once more after the film.
        Hear(EventEnum.AdOpen, DestroyUIForm);
    }

    protected override void RemoveEvents() => AdRewardLogic.Inst.Unregister(AdType.Settle);

    public void Display(AccountAdGoldPopupModel? arg)
    {
        model = arg;
        text_count.Content = "+" + Util.ToKMString(model?.golds ?? 0);
    }

    void OnGo()
    {
        var offer = model;
        AdRewardLogic.Inst.PlayAdvert(AdType.Settle, film =>
        {
            // Whoever has closed it too early is told so, and can watch another.
            if (!film.IsOver)
                UIManager.Inst.ShowUIForms(UIDataMgr.UICoinRewardAd, offer);
            if (offer == null)
                return;
            VornaSwaggerApi.AdGoldPopupReceiveReward(new() { id = offer.id, uuId = film.uuid })
                .Then(static rewards => UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards ?? []), btnNameOK = "result_collect", FlushCurrency = true }))
                .Catch(static error => AdWatchLogic.Inst.ExecuteCode(Util.CRRoomErrorCode(error)));
        });
    }
}
