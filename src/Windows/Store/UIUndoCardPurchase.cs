using System.Numerics;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Offers the undo card after a game in which undos cost diamonds.</summary>
public sealed class UIUndoCardPurchase : PopupUIBase, IOpensWith<AccountUndocardModel?>
{
    const float Journey = 0.7f, Smallest = 0.03f;

    [Bind("worth/value")] readonly Text txtValue = null!;
    [Bind] readonly Text txtBuyContent = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Button btnBuy = null!;
    [Bind] readonly Button btnGoStore = null!;
    [Bind("btnGoStore/Text")] readonly Text goStoreText = null!;
    [Bind("DontPromptAgain/Toggle")] readonly Toggle btnCheck = null!;

    AccountUndocardModel? _undoCardInfo;
    Vector2 place;

    StoreItem? _storeItem => StoreLogic.Inst.GetStoreItem(_undoCardInfo?.configModel?.productId);

    protected override void InitComponent()
    {
        place = m_panel.AnchoredPosition;
        Bind(btnBuy, OnBuy);
        Bind(btnGoStore, OnGoStore);
        Bind(btnCheck, static _ => UndoCardPurchaseLogic.Inst.SwitchDailyPurchasePopTurnOff());
    }

    protected override void RegisterEvents()
    {
        Hear<AccountUndocardModel?>(VornaSwaggerProtocal.AccountUndocard, Apply);
        Hear(EventEnum.IapUpdate, () => Apply(_undoCardInfo));
    }

    public void Display(AccountUndocardModel? arg)
    {
        btnCheck.SetWithoutEvent(UndoCardPurchaseLogic.Inst.GetDailyPurchasePopTurnOff());
        Apply(arg);
        TrackEventManager.TagExpo("3000042", "UNDO_card_expo", "UNDO_card", "page_name", "UNDO_card");
    }

    protected override void DisPlayTween()
    {
        m_panel.AnchoredPosition = place;
        base.DisPlayTween();
    }

    /// <summary>It goes into the bar's shop, where the card is found later.</summary>
    protected override void Leave(Action then)
    {
        if (UIManager.Inst.GetUI(UIDataMgr.UINavBar)?.Node.FindBelow("shop") is not { ActiveInHierarchy: true } shop)
        {
            base.Leave(then);
            return;
        }
        m_panel.KillTweens();
        m_panel.ScaleTo(Smallest, Journey).With(Eases.OutCubic);
        Tweens.Value(m_panel.Position, shop.LocalToWorld(shop.Rect.Centre), Journey, place => m_panel.Position = place).With(Eases.OutQuad).On(m_panel).Then(then);
    }

    void Apply(AccountUndocardModel? model)
    {
        _undoCardInfo = model;
        if (model is not { configModel: { } config, infoModel: not null })
            return;
        btnBuy.Node.SetActive(!model.Available);
        btnBuy.Interactable = _storeItem != null;
        txtPrice.Content = _storeItem?.GetPrice() ?? "";
        txtValue.Content = $"{config.discount}%";
        txtBuyContent.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(model.Available ? "undo_card_pop_info_success" : "undo_card_pop_info"), config.undoNum, config.effectiveTime);
        goStoreText.Content = LocalizationManager.GetLocalizationData(model.Available ? "undo_card_go_play" : "undo_card_pop_go_store");
    }

    void OnBuy()
    {
        IapLogic.Inst.StartPayOrder(_storeItem?.goods);
        TrackEventManager.TagClick("UNDO_card", "UNDO_card_click", "100494");
    }

    void OnGoStore()
    {
        CloseUIForm();
        if (_undoCardInfo is { Available: true })
        {
            PlayAgain();
            TrackEventManager.TagClick("UNDO_card", "UNDO_card_quick_game_click", "100506");
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(DiscountTab.Card));
        TrackEventManager.TagClick("UNDO_card", "UNDO_card_tienda_click", "100505");
    }

    /// <summary>Another game of the kind in which the undos were missed.</summary>
    static void PlayAgain()
    {
        if (UndoCardPurchaseLogic.Inst.LogicData.RoomInfo is { } last)
            AnotherGame.Open(last);
    }
}
