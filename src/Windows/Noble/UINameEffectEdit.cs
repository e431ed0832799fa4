using System.Globalization;
using ChatRoom;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

public enum SkinStateEnum
{
    None = 0,
    Locked = 1,
    Using = 2,
    UnUse = 3,
}

/// <summary>The player chooses the colours of his name, or sees how he gets them.</summary>
public sealed class UINameEffectEdit : PopupUIBase
{
    const int LongestName = 30;

    /// <summary>In letters of full size, which become smaller until the name fits.</summary>
    const float NameRoom = 1600;

    static readonly NameEffectEnum[] effects = [NameEffectEnum.Vip3, NameEffectEnum.Royal3, NameEffectEnum.Royal4];

    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly VIPNameEffect _nameEffect = null!;
    [Bind] readonly Node rtContainer = null!;
    [Bind] readonly Button btnUse = null!;
    [Bind("btnUse/Label/Text")] readonly Text txtBtn = null!;
    [Bind] readonly Button btnLock = null!;
    [Bind] readonly Text txtLvLock = null!;

    readonly Dictionary<NameEffectEnum, NameEffectItem> _items = [];
    NameEffectEnum _curEffectEnum;

    protected override void InitComponent()
    {
        Bind(btnUse, OnClickButton);
        Bind(btnLock, OnClickButton);
        rtContainer.ShowRows(effects, (row, effect) =>
        {
            var item = _items[effect] = row.GetComponent<NameEffectItem>()!;
            item.Load(effect, OnSelectItem);
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnSkinResponse, OnSkinResponse);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, Sync);
        Hear(EventManager.Inst.onThemeSorted, Sync);
        Hear<AccountNobleModel?>(VornaSwaggerProtocal.AccountNoble, _ => Sync());
    }

    protected override void Ask()
    {
        SkinLogic.Inst.SendSkinRequest();
        StoreLogic.Inst.RequestRoyalInfo(false);
    }

    public override void Display()
    {
        base.Display();
        txtName.OptimizeName(PlayerData.Inst.name, LongestName, maxWidth: NameRoom);
        foreach (var item in _items.Values)
            item.ShowName(PlayerData.Inst.name);
        OnSelectItem(SyncItem());
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        EventManager.Inst.onNameEffectClose.Invoke();
    }

    void OnSkinResponse(int op, int skin) => Sync();

    void Sync()
    {
        SyncItem();
        OnSelectItem(_curEffectEnum);
    }

    /// <summary>The effect that is worn, or the first one.</summary>
    NameEffectEnum SyncItem()
    {
        var worn = NameEffectEnum.Vip3;
        foreach (var effect in effects)
        {
            var state = GetEffectState(effect);
            _items[effect].Sync(state);
            if (state == SkinStateEnum.Using)
                worn = effect;
        }
        return worn;
    }

    static SkinStateEnum GetEffectState(NameEffectEnum effect)
    {
        if (ThemeManager.Inst.GetSkinData((int)effect) is not { } skin
            || skin.IsRoyalType() && StoreLogic.Inst.RoyalInfo is { } royal && royal.level < skin.SkinConfig!.privilegeLevel)
            return SkinStateEnum.Locked;
        var isThere = (!skin.IsSubscribeType() || skin.IsSubscribeValide()) && skin.isUnlock || skin.IsSubscribeValide() || skin.IsRoyalValide();
        return !isThere ? SkinStateEnum.Locked : skin.IsWeared ? SkinStateEnum.Using : SkinStateEnum.UnUse;
    }

    void OnSelectItem(NameEffectEnum effect)
    {
        if (effect == NameEffectEnum.None)
            return;
        _curEffectEnum = effect;
        foreach (var (name, item) in _items)
            item.Select(name == effect);
        _nameEffect.ShowEffect(effect);
        SyncButton();
    }

    static (bool IsVip, int Level) SourceOf(NameEffectEnum effect) => effect switch
    {
        NameEffectEnum.Vip3 => (true, 3),
        NameEffectEnum.Royal3 => (false, 3),
        _ => (false, 4),
    };

    void SyncButton()
    {
        var state = GetEffectState(_curEffectEnum);
        btnLock.Node.SetActive(state == SkinStateEnum.Locked);
        btnUse.Node.SetActive(state != SkinStateEnum.Locked);
        txtBtn.Key = state == SkinStateEnum.Using ? "skin_take_off" : "skin_wear";
        txtLvLock.Content = NameEffectItem.Name(SourceOf(_curEffectEnum));
    }

    void OnClickButton()
    {
        var skin = ThemeManager.Inst.GetSkinData((int)_curEffectEnum);
        switch (GetEffectState(_curEffectEnum))
        {
            case SkinStateEnum.UnUse:
                SkinLogic.Inst.RequestUseSkin(skin!.skinType, skin.skinId);
                break;
            case SkinStateEnum.Using:
                SkinLogic.Inst.RequestTakeOffSkin(skin!.skinType, skin.skinId);
                break;
            case SkinStateEnum.Locked when SourceOf(_curEffectEnum).IsVip:
                UIManager.Inst.GoToStore(new StoreParam(VipType.Vip3));
                break;
            default:
                UIManager.Inst.GoToStore(new StoreParam(PrivilegeTab.Royal, SourceOf(_curEffectEnum).Level));
                TrackEventManager.TagClick("colorful_nickname", "colorful_nickname_click", "100515");
                break;
        }
    }
}

/// <summary>One of the colours, on the player's own name.</summary>
public sealed class NameEffectItem : Component
{
    const int LongestName = 8;

    [Bind] readonly EmojiText.EmojiText gName = null!;
    [Bind("gName")] readonly VIPNameEffect gradient = null!;
    [Bind] readonly Node goSelect = null!;
    [Bind] readonly Node goCheck = null!;
    [Bind] readonly Node goMask = null!;
    [Bind] readonly Node vip = null!;
    [Bind] readonly RoyalLevelShow royal = null!;

    NameEffectEnum _curNameEffectEnum;

    public static string Name((bool IsVip, int Level) source) =>
        source.IsVip ? string.Create(CultureInfo.InvariantCulture, $"VIP {source.Level}") : TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_level"), source.Level);

    public void Load(NameEffectEnum effect, Action<NameEffectEnum> onSelected)
    {
        _curNameEffectEnum = effect;
        vip.SetActive(effect == NameEffectEnum.Vip3);
        royal.Show(effect == NameEffectEnum.Royal3 ? 3 : effect == NameEffectEnum.Royal4 ? 4 : 0);
        GetComponent<Button>().AddClick(() => onSelected(_curNameEffectEnum), true);
    }

    public void ShowName(string name)
    {
        gName.OptimizeName(name, LongestName, maxWidth: 470);
        gradient.ShowEffect(_curNameEffectEnum);
    }

    public void Sync(SkinStateEnum state)
    {
        goMask.SetActive(state == SkinStateEnum.Locked);
        goCheck.SetActive(state == SkinStateEnum.Using);
    }

    public void Select(bool isSelected) => goSelect.SetActive(isSelected);
}
