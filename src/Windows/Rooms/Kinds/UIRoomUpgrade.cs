using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Makes the owner's room a better one. He pays what its price is above that of the room he has.</summary>
public sealed class UIRoomUpgrade : PopupUIBase
{
    const int Palace = 4;

    [Bind] readonly RoomUpgradeLevel[] _upgradeLevels = [];
    [Bind] readonly Image house = null!;
    [Bind("Desc")] readonly RoomKindFacts facts = null!;
    [Bind("Now")] readonly Text m_now = null!;
    [Bind("UpgradeBtn")] readonly Button m_upgradeBtn = null!;
    [Bind("UpgradeBtn/Diamond/Text")] readonly Text m_upgradeDiamond = null!;
    [Bind("Panel/Diamond")] readonly RollingMoney diamonds = null!;
    [Bind("Panel/Diamond/btn_add")] readonly Button more = null!;

    RoomUpgradeLevel? _lastUpgradeLevel;
    RoomManage? _roomManage;
    long m_needDiamond;

    /// <summary>What the player has chosen himself stays chosen when the prices arrive.</summary>
    int wanted;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static List<RoomManage> Kinds => Room.roomTypeInfo.Value?.RoomManageLists ?? [];

    protected override void InitComponent()
    {
        Bind(m_upgradeBtn, OnClickUpgrade);
        Bind(more, () => UIManager.Inst.GoToStore(MoneyType.DIAMOND));
        foreach (var (place, tile) in _upgradeLevels.Index())
            tile.RegisterClick(chosen =>
            {
                wanted = place + 1;
                OnClickItem(chosen);
            });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(Room.roomTypeInfo, OnKinds);
        Hear(Room.webRoomInfo.Value?.roomType, OnUpgrade);
    }

    protected override void Ask() => RoomLogic.Inst.RequestRoomTypeInfo();

    public override void Display()
    {
        base.Display();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        wanted = 0;
        RefreshView();
    }

    void ShowMoney(long gold, long diamond) => diamonds.Show(diamond);

    void OnKinds(RespRoomTypeInfo? kinds) => RefreshView();

    void OnUpgrade(int level)
    {
        wanted = 0;
        RefreshView();
    }

    void RefreshView()
    {
        if (Kinds.Count == 0 || Room.webRoomInfo.Value is not { } room)
        {
            // Nothing can be bought before its price is known.
            m_upgradeBtn.Node.SetActive(false);
            return;
        }
        _lastUpgradeLevel = null;
        foreach (var (place, tile) in _upgradeLevels.Index())
        {
            var level = place + 1;
            tile.InitMyRoom(level, level == room.GetRoomType());
            tile.SelectLevel(false);
            if (level == (wanted > 0 ? wanted : room.GetRoomUpgradeType()))
                OnClickItem(tile);
        }
        if (_lastUpgradeLevel == null)
            OnClickItem(_upgradeLevels[^1]);
    }

    void OnClickItem(RoomUpgradeLevel tile)
    {
        _lastUpgradeLevel?.SelectLevel(false);
        (_lastUpgradeLevel = tile).SelectLevel(true);
        RefreshText(tile.GetLevel);
    }

    void RefreshText(int level)
    {
        if (Kinds.Count == 0 || Room.webRoomInfo.Value is not { } room)
            return;
        _roomManage = Kinds[Math.Clamp(level, 1, Kinds.Count) - 1];
        var now = Kinds.ElementAtOrDefault(room.GetRoomType() - 1);
        var isBetter = _roomManage.Price > 0 && room.GetRoomType() < level;
        house.Sprite = Pictures.Load($"Textures/Look/house-{level}");
        m_now.Node.SetActive(!isBetter);
        m_upgradeBtn.Node.SetActive(isBetter);
        m_needDiamond = isBetter ? _roomManage.Price - (now?.Price ?? 0) : 0;
        m_upgradeDiamond.Content = $"{m_needDiamond:N0}";
        m_now.Content = NameOfKind(room.GetRoomType());
        facts.Show(_roomManage, isBetter ? now : null, _roomManage.Rank + RoomKindFacts.RankOfRooms);
    }

    public static string NameOfKind(int kind) =>
        TextFormat.Fill(LocalizationManager.GetLocalizationData("cr_roomtypenow"), LocalizationManager.GetLocalizationData($"cr_roomtype{kind}"));

    void OnClickUpgrade()
    {
        if (_roomManage is not { } chosen)
            return;
        Ask(chosen, m_needDiamond, this.WhileOpen<int>(type =>
        {
            if (type != Palace)
            {
                OnUpgrade(type);
                return;
            }
            OnCloseBtnDown();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
        }));
    }

    /// <summary>Asks before diamonds are paid; without enough of them it leads to the shop.</summary>
    public static void Ask(RoomManage kind, long cost, Action<int> done)
    {
        if (PlayerData.Inst.diamond < cost)
            UIHelper.GoToStore(MoneyType.DIAMOND);
        else
            UIHelper.ShowUINormalSelect("cr_upgradecontent", () => RoomLogic.Inst.RequestRoomUpgrade(kind.RoomType, done), null, MsgValueFrom.Toast, parameters: $"{cost:N0}");
    }
}
