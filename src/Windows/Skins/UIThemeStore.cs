using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>The styles of the game: a door to each kind of goods that change how it looks.</summary>
public sealed class UIThemeStore : FixedUIBase
{
    /// <summary>The royal right that brings stickers.</summary>
    const int RoyalEmoji = 7;

    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button m_addGold = null!;
    [Bind("Diamond/btn_add")] readonly Button m_addDia = null!;
    [Bind] readonly Button m_pelmar = null!;
    [Bind] readonly Button m_fusion = null!;
    [Bind] readonly Button m_crbg = null!;
    [Bind] readonly Button m_bingo = null!;
    [Bind] readonly Button btnEntryEffect = null!;
    [Bind] readonly Button btnProfileCards = null!;
    [Bind] readonly Button btnStickers = null!;
    [Bind] readonly Button btnGameEffects = null!;

    protected override void InitComponent()
    {
        Bind(m_addGold, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD)));
        Bind(m_addDia, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null));
        Bind(m_pelmar, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PELMAR, null)));
        Bind(m_bingo, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.BINGO, null)));
        Bind(btnProfileCards, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PlayerInfo, null)));
        Bind(btnEntryEffect, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.EntryEffect, null)));
        Bind(m_fusion, FusionLogic.Inst.OpenKiln);
        Bind(m_crbg, OpenRoomWalls);
        Bind(btnStickers, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalPrivilege, (RoyalEmoji, 1)));
        Bind(btnGameEffects, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PieceEffects, null)));
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.moneyChanged, ShowMoney);

    public override void Display()
    {
        base.Display();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
    }

    /// <summary>Who leaves the styles leaves their shelves too.</summary>
    protected override void OnCloseBtnDown()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameTheme);
        base.OnCloseBtnDown();
        MailLogic.Inst.RequestMailList(true);
    }

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    /// <summary>Walls belong to a room; whoever has none is shown where he gets one.</summary>
    void OpenRoomWalls()
    {
        if (CRPlazaLogic.Inst.LogicData.MyRoom.Value != null)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList);
            return;
        }
        if (UIManager.Inst.StaysWithFriends())
            return;
        CloseUIForm();
        JumpTool.JumpToCRHall();
    }
}
