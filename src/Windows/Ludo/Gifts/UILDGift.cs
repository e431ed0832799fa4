using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Things to throw at a player, beside his head.</summary>
public class UILDGift : PanelUIBase, IOpensWith<GiftTarget>
{
    /// <summary>From the middle of the head's button to the panel.</summary>
    const float Above = 186, Below = 70, ArrowMargin = 80;
    const int MostWithoutScrolling = 10, Rows = 2;

    [Bind("Panel/arrow")] readonly Node arrow = null!;
    [Bind("Panel/head")] readonly HeadInfo head = null!;
    [Bind("Panel/title")] readonly EmojiText.EmojiText title = null!;
    [Bind("Panel/all")] readonly Node all = null!;
    [Bind("Panel/all/toggleAll")] readonly Toggle toggleAll = null!;
    [Bind("Panel/coins/text")] readonly Text m_goldTxt = null!;
    [Bind("Panel/gems/text")] readonly Text m_txtDia = null!;
    [Bind] readonly Grid m_parent = null!;
    [Bind] readonly ScrollView m_scroll = null!;

    int toPlayerId;

    /// <summary>Whom the prices are for. Whoever has come since gets nothing: nobody has read what that costs.</summary>
    int[] receivers = [];

    /// <summary>Whom the thing is for, and whether it can go to all of them at once.</summary>
    protected virtual IPlayerInfo? PlayerOf(int id) => Game.GetPlayerSitInfo(id)?.ShowInfo;

    protected virtual bool HasOthers => Game.RoomInfo.playerNum > 2;

    protected virtual int[] Everybody => [.. Game.AvailableToSendGamePlayers.Select(static player => player.ShowInfo!.fPlayerInfo.Idx)];

    protected virtual bool Throw(PropConfig gift, int[] receivers) => GameNet.Inst.SendUserToGifts(gift, receivers);

    static LDGameManager Game => LDGameManager.Inst;

    static LDGiftManager Gifts => LDGiftManager.Inst;

    protected override void InitComponent() => Bind(toggleAll, OnToAllValueChange);

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, OnMoneyUpdate);
        Hear<PropResponse>(nameof(Command.PropCost), _ => InitItems());
        Hear<int, bool>(EventEnum.PelmarPlayerLeave, OnPlayerLeave);
    }

    protected override void Ask() => HallNet.Inst.RequestLdGiftConfig();

    public void Display(GiftTarget arg)
    {
        var target = arg;
        toPlayerId = target.PlayerId;
        OnMoneyUpdate(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ShowTarget();
        all.SetActive(HasOthers);
        // Whoever points at one means him, whatever he did before.
        toggleAll.SetWithoutEvent(false);
        InitItems();
        Place(target.Position);
    }

    void ShowTarget()
    {
        var player = PlayerOf(toPlayerId);
        if (player != null)
            head.Show(player);
        title.Content = toPlayerId == PlayerData.Inst.id
            ? LocalizationManager.GetLocalizationData("throw_self")
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("throw_at"), player?.GetName() ?? "");
    }

    /// <summary>Above the lower heads and below the upper ones, with the arrow at the button.</summary>
    void Place(System.Numerics.Vector2 button)
    {
        var at = m_panel.Parent!.WorldToLocal(button);
        var isUpper = RegionalPositionCorrection.GetAreaNumber(button) > 3;
        m_panel.Pivot = new(0.5f, isUpper ? 1 : 0);
        m_panel.LocalPosition = new(0, isUpper ? at.Y - Below : at.Y + Above);
        var reach = m_panel.Size.X / 2 - ArrowMargin;
        arrow.LocalPosition = new(Math.Clamp(at.X, -reach, reach), isUpper ? 0 : -4);
    }

    void InitItems()
    {
        var gifts = Gifts.GiftConfigs;
        m_parent.Columns = Math.Max(1, (gifts.Count + Rows - 1) / Rows);
        m_scroll.Horizontal = gifts.Count > MostWithoutScrolling;
        m_parent.Node.AddChildsMtp(m_parent.Node[0], gifts, (cell, gift, _) => cell.GetComponent<LDGiftItem>()!.UpdateInfo(gift, toPlayerId, (_, _) => SendGift(gift)), 1);
        ShowPrices();
    }

    void OnMoneyUpdate(long gold, long diamond)
    {
        m_goldTxt.Content = RollingMoney.Write(gold);
        m_txtDia.Content = RollingMoney.Write(diamond);
    }

    void OnToAllValueChange(bool isOn)
    {
        ShowPrices();
        TrackEventManager.Tag("100036", "intogame_props_click", "intogame", 1, "btn_status", isOn ? "1" : "0");
    }

    bool IsForAll => toggleAll.IsOn && all.ActiveSelf;

    void ShowPrices()
    {
        receivers = IsForAll ? Everybody : [toPlayerId];
        foreach (var cell in m_parent.Node.GetComponentsInChildren<LDGiftItem>())
            cell.UpdateSendNum(receivers.Length);
    }

    void OnPlayerLeave(int playerId, bool _)
    {
        if (playerId == toPlayerId)
            OnCloseBtnDown();
        else
            ShowPrices();
    }

    void SendGift(PropConfig gift)
    {
        if (!Throw(gift, IsForAll ? [.. receivers.Intersect(Everybody)] : receivers))
            return;
        OnCloseBtnDown();
        Game.AddPelmarUserPerform(GameUserPerform.SendGift);
    }
}
