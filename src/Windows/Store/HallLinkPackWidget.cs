using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chain of the hall.</summary>
public sealed class HallLinkPackWidget : LinkPackWidget
{
    long _packConfigId;

    /// <summary>The same chain can stand on several pages, of which only one tells what it has given.</summary>
    bool hasAsked;

    protected override AccountLinkGiftPackModel? Pack => StoreLogic.Inst.LinkPacks.GetPackByConfigId(_packConfigId);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<TravelPackPayRes?>(EventEnum.HallLinkPackPay, result =>
        {
            if (result?.giftPackConfigId == _packConfigId)
                Expect();
        });
        Hear<TravelPackPayRes?>(EventEnum.HallLinkRewardShow, result =>
        {
            if (result?.giftPackConfigId == _packConfigId)
                PlayAnimation(result.giftLinkId);
        });
        Hear<TravelFunOrderRewardModel?>(VornaSwaggerProtocal.TravelFunGiftLinkReceived, reply =>
        {
            if (!hasAsked || reply?.giftPackConfigId != _packConfigId)
                return;
            hasAsked = false;
            ShowFree(reply);
        });
        HearError(VornaSwaggerProtocal.TravelFunGiftLinkReceived, _ => hasAsked = false);
        Hear<AccountLinkGiftPackListModel?>(VornaSwaggerProtocal.AccountLinkGiftPackModels, reply =>
        {
            if (reply != null && (reply.selectPackId == _packConfigId || reply.selectPackId == 0 && !IsShown))
                Refresh();
        });
    }

    /// <param name="onLoaded">Called once the chain is there to be seen.</param>
    public void Display(long packConfigId, Action? onLoaded)
    {
        _packConfigId = packConfigId;
        Begin(onLoaded);
    }

    protected override void Buy(AccountLinkGiftPackLinkModel link)
    {
        if (Pack is not { } pack)
            return;
        if (link.free)
        {
            hasAsked = true;
            StoreLogic.Inst.RequestHallLinkPayFree(pack.giftPackId, link.giftPackLinkConfigId);
        }
        else
            StoreLogic.Inst.StartPayOrder(StoreLogic.Inst.GetStoreItem(link.productId), pack.giftPackId, link.giftPackLinkConfigId);
    }
}

/// <summary>A chain of packs in a window of its own.</summary>
public sealed class UIHallLinkPack : PopupUIBase, IOpensWith<long?>
{
    const float Patience = 3;

    [Bind] readonly HallLinkPackWidget widget = null!;

    long id;

    protected override void RegisterEvents() => Hear<AccountLinkGiftPackListModel?>(VornaSwaggerProtocal.AccountLinkGiftPackModels, reply =>
    {
        if (reply is { selectPackId: not 0 } && reply.selectPackId == id && reply.list is not { Count: > 0 })
            SayThatItIsOver();
    });

    /// <summary>What has led here can be older than its end.</summary>
    void SayThatItIsOver()
    {
        UIManager.Inst.ToastByID("ids_toast_activity_expired");
        OnCloseBtnDown();
    }

    public void Display(long? arg)
    {
        id = arg ?? StoreLogic.Inst.LinkPacks.AvailableList?.FirstOrDefault()?.configId ?? 0;
        StoreLogic.Inst.RequestHallLinkGiftPacks(id, true);
        m_close!.Node.SetActive(false);
        After(Patience, ShowClose);
        widget.Display(id, ShowClose);
    }

    void ShowClose() => WindowMotion.Show(m_close!.Node, true, m_close.Node);

    protected override void OnCloseBtnDown()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIUnpackInfo);
        DestroyUIForm();
    }
}
