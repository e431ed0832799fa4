using System.Globalization;
using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One skin to try before it is bought or worn, with the others of its kind beside it.</summary>
public sealed class UIChooseTheme : PopupUIBase
{
    const float JoyTime = 0.35f;

    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly SkinPreview preview = null!;
    [Bind] readonly Node parts = null!;
    [Bind("parts/picture")] readonly Image part = null!;
    [Bind("parts/toGo")] readonly Text toGo = null!;
    [Bind("parts/slider")] readonly SkinParts slider = null!;
    [Bind("parts/get")] readonly Button get = null!;
    [Bind] readonly Text hint = null!;
    [Bind] readonly Button act = null!;
    [Bind("act/label")] readonly Text label = null!;
    [Bind("act/price")] readonly Node price = null!;
    [Bind("act/price/picture")] readonly Image money = null!;
    [Bind("act/price/number")] readonly Text amount = null!;
    [Bind("act/first")] readonly Node first = null!;
    [Bind] readonly Button Left = null!;
    [Bind] readonly Button Right = null!;
    [Bind] readonly Node joy = null!;

    SkinType type;
    int skinId;

    /// <summary>Taps while the server is asked do nothing.</summary>
    bool isAsking;

    List<SkinItem> Skins => ThemeManager.Inst.GetSkinItemList(type) ?? [];

    SkinItem? Skin => Skins.Find(skin => skin.skinId == skinId);

    protected override void InitComponent()
    {
        Bind(act, Act);
        Bind(Left, () => Turn(-1));
        Bind(Right, () => Turn(+1));
        Bind(get, () =>
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        });
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.OnSkinResponse += OnSkinResponse;
        EventManager.Inst.onThemeSorted += Refresh;
        AddEvent<SkinResponse>(Command.Skin, _ => isAsking = false);
    }

    protected override void RemoveEvents()
    {
        EventManager.Inst.OnSkinResponse -= OnSkinResponse;
        EventManager.Inst.onThemeSorted -= Refresh;
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is not SkinItem skin)
            return;
        (type, skinId, isAsking) = (skin.skinType, skin.skinId, false);
        joy.SetActive(false);
        Show();
    }

    void Turn(int way)
    {
        var at = Skins.FindIndex(skin => skin.skinId == skinId) + way;
        if (at < 0 || at >= Skins.Count)
            return;
        skinId = Skins[at].skinId;
        Show();
    }

    void Show()
    {
        if (Skin is not { } skin)
            return;
        title.Content = skin.Name ?? "";
        preview.Show(skin);
        part.LoadUrl(skin.SkinConfig?.fragmentImageUrl);
        Refresh();
    }

    void Refresh()
    {
        if (Skin is not { } skin)
            return;
        var at = Skins.IndexOf(skin);
        Left.Node.SetActive(at > 0);
        Right.Node.SetActive(at < Skins.Count - 1);
        var condition = skin.isUnlock ? null : GameSkinStoreItem.HintOf(skin);
        parts.SetActive(!skin.isUnlock && condition == null);
        hint.Node.SetActive(condition != null);
        hint.Content = condition ?? "";
        slider.Show(skin);
        toGo.Content = skin.WaittingUnlock ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_to_go"), skin.LackFragments);
        act.Node.SetActive(condition == null);
        var isForSale = skin is { isUnlock: false, WaittingUnlock: false };
        act.GetComponent<Image>()!.Style = skin.IsWeared ? "btn white" : isForSale ? "btn saffron" : "btn green";
        label.Key = skin.IsWeared ? "skin_take_off" : skin.isUnlock ? "skin_wear" : skin.WaittingUnlock ? "skin_unlock" : "skin_buy";
        price.SetActive(isForSale);
        first.SetActive(isForSale && skin.FirstPayDisscount < 1);
        money.Sprite = Pictures.Load(skin.SkinConfig?.CostType == MoneyType.GOLD ? "Textures/Look/coin" : "Textures/Look/gem");
        amount.Content = skin.RealPrice.ToString("N0", CultureInfo.InvariantCulture);
    }

    void Act()
    {
        if (isAsking || Skin is not { } skin)
            return;
        var logic = SkinLogic.Inst;
        if (skin is { isUnlock: false, WaittingUnlock: false } && !PlayerData.Inst.CostMoney(skin.SkinConfig!.CostType, skin.RealPrice))
            return;
        isAsking = true;
        if (skin.IsWeared)
            logic.RequestTakeOffSkin(type, skinId);
        else if (skin.isUnlock)
            logic.RequestUseSkin(type, skinId);
        else if (skin.WaittingUnlock)
            logic.RequestUnlockSkin(skinId);
        else
            logic.RequestBuySkin(skin);
    }

    void OnSkinResponse(int op, int skin)
    {
        isAsking = false;
        Refresh();
        if (skin != skinId || (SkinOp)op is not (SkinOp.SBuy or SkinOp.SUnlock))
            return;
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        joy.SetActive(true);
        joy.KillTweens();
        joy.Scale = Vector2.Zero;
        joy.ScaleTo(1, JoyTime).With(Eases.OutBack);
        After(JoyTime * 6, () => joy.SetActive(false), nameof(joy));
    }
}
