using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The shop at the table, which covers no more than it needs.</summary>
public sealed class UIGameStore : PopupUIBase, IOpensWith<GameStoreType?>
{
    const int Shown = 3;
    const float FitTime = 0.15f;

    [Bind("TabGroup/Diamond")] readonly Toggle tabDiamond = null!;
    [Bind("TabGroup/Coin")] readonly Toggle tabCoin = null!;
    [Bind("TabGroup/Undo")] readonly Toggle tabUndo = null!;
    [Bind] readonly Node goodsPage = null!;
    [Bind] readonly Node layout = null!;
    [Bind] readonly UndoCard undo_card = null!;
    [Bind] readonly Node FirstRecharge = null!;

    bool isSeen;

    protected override void InitComponent()
    {
        Bind(tabDiamond, on => OnTab(on, GameStoreType.DIAMOND));
        Bind(tabCoin, on => OnTab(on, GameStoreType.GOLD));
        Bind(tabUndo, on => OnTab(on, GameStoreType.UNDO));
    }

    protected override void RegisterEvents()
    {
        Hear<AccountUndocardModel?>(VornaSwaggerProtocal.AccountUndocard, ShowUndoCard);
        Hear(EventEnum.IapPaySuccess, ShowFirstPurchase);
    }

    protected override void Ask() => StoreLogic.Inst.RequestUndoCardInfo(false);

    public void Display(GameStoreType? arg)
    {
        isSeen = false;
        var tab = arg is { } type and not GameStoreType.None ? type : GameStoreType.DIAMOND;
        tabDiamond.SetWithoutEvent(tab == GameStoreType.DIAMOND);
        tabCoin.SetWithoutEvent(tab == GameStoreType.GOLD);
        tabUndo.SetWithoutEvent(tab == GameStoreType.UNDO);
        OnTab(true, tab);
        ShowFirstPurchase();
        isSeen = true;
    }

    /// <summary>By now he can look at other goods, which it would cover.</summary>
    void ShowUndoCard(AccountUndocardModel? card)
    {
        if (!goodsPage.ActiveSelf)
            undo_card.UpdateInfo(card);
    }

    void ShowFirstPurchase()
    {
        FirstRecharge.SetActive(!PlayerData.Inst.IapRecharged);
        Fit();
    }

    /// <summary>The board can be seen below it.</summary>
    void Fit()
    {
        var height = !goodsPage.ActiveSelf ? 790 : FirstRecharge.ActiveSelf ? 884 : 704;
        Tweens.Kill(this);
        if (isSeen)
            Tweens.Value(m_panel.SizeDelta.Y, height, FitTime, Fit).With(Eases.OutCubic).On(Node).Named(this);
        else
            Fit(height);
    }

    void Fit(float height) => m_panel.SizeDelta = m_panel.SizeDelta with { Y = height };

    void OnTab(bool on, GameStoreType tab)
    {
        if (!on)
            return;
        goodsPage.SetActive(tab != GameStoreType.UNDO);
        undo_card.Node.SetActive(tab == GameStoreType.UNDO && StoreLogic.Inst.UndoCardInfo is { Visible: true });
        Fit();
        if (tab == GameStoreType.UNDO)
        {
            undo_card.UpdateInfo(StoreLogic.Inst.UndoCardInfo);
            StoreLogic.Inst.RequestUndoCardInfo(false);
            return;
        }
        var shelf = tab == GameStoreType.GOLD ? StoreLogic.Inst.CoinList : StoreLogic.Inst.DiamondList;
        var place = 0;
        layout.ShowRows([.. shelf.Take(Shown)], (cell, goods) => cell.GetComponent<CurrencyWidgetItem>()!.UpdateInfo(goods, place++, shelf[0]));
    }
}
