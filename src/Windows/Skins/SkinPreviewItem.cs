using System.Globalization;
using GameHall;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>The card of one skin: how it looks in the game, how many parts the player has, and what he can do with it now.</summary>
public sealed class SkinPreviewItem : BaseBehaviour
{
    /// <summary>What the large button does.</summary>
    enum Way
    {
        None,
        Worn,
        TakeOff,
        ToRoyal,
        Subscribe,
        Use,
        Unlock,
        Buy,
    }

    const float OneButton = 600, TwoButtons = 392;

    /// <summary>Whoever takes these off wears none.</summary>
    static readonly SkinType[] withoutDefault =
    [
        SkinType.BingoBG, SkinType.BingoClick, SkinType.EntryAnimation, SkinType.ChessFightAnimation, SkinType.ChessEndAnimation, SkinType.ColorfulNickname, SkinType.Cover, SkinType.Decoration,
        SkinType.PlayerInfoTheme,
    ];

    static readonly Dictionary<Way, (string Style, string Key)> looks = new()
    {
        [Way.Worn] = ("btn white", "skin_in_use"),
        [Way.TakeOff] = ("btn white", "skin_take_off"),
        [Way.ToRoyal] = ("btn purple", "skin_royal"),
        [Way.Subscribe] = ("btn purple", "skin_vip"),
        [Way.Use] = ("btn green", "skin_wear"),
        [Way.Unlock] = ("btn green", "skin_unlock"),
        [Way.Buy] = ("btn saffron", "skin_buy"),
    };

    [Bind("Title")] readonly Text txtTitle = null!;
    [Bind] readonly SkinPreview preview = null!;
    [Bind] readonly Text txtDesc = null!;
    [Bind] readonly Node goTimeLimit = null!;
    [Bind("goTimeLimit/time")] readonly Text txtTimeLimit = null!;
    [Bind] readonly Node nodeValue = null!;
    [Bind("nodeValue/text")] readonly Text txtValue = null!;
    [Bind] readonly ItemTagWidget spineTag = null!;
    [Bind] readonly Node parts = null!;
    [Bind("parts/picture")] readonly Image part = null!;
    [Bind("parts/toGo")] readonly Text toGo = null!;
    [Bind("parts/slider")] readonly SkinParts slider = null!;
    [Bind] readonly Button btnJump = null!;
    [Bind] readonly Text txtFlag = null!;
    [Bind] readonly Node NotAvailable = null!;
    [Bind] readonly Button btnSynthesis = null!;
    [Bind("btnSynthesis/label")] readonly Text renew = null!;
    [Bind] readonly Button act = null!;
    [Bind("act/rows/label")] readonly Text label = null!;
    [Bind("act/rows/price")] readonly Node price = null!;
    [Bind("act/rows/price/picture")] readonly Image purchaseIcon = null!;
    [Bind("act/rows/price/number")] readonly Text txtPrice = null!;
    [Bind("act/rows/price/before")] readonly Text txtOriginalPrice = null!;

    SkinItem? skinItem;
    Way way;
    bool IsPreview;

    /// <summary>The skin that the server is asked about. Taps on it do nothing meanwhile.</summary>
    int asked;

    bool IsAsking => asked > 0 && asked == skinItem?.skinId;

    protected override void OnCreated()
    {
        Bind(act, Act);
        Bind(btnSynthesis, () => Ask(skin => SkinLogic.Inst.RequestUnlockSkin(skin.skinId)));
        Bind(btnJump, OnClickJump);
    }

    protected override void OnEnabled()
    {
        // With the line the answer is lost too.
        asked = 0;
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, _ => asked = 0);
        Hear<SkinResponse>(Command.Skin, reply =>
        {
            if ((SkinOp)reply.Op != SkinOp.SList)
                asked = 0;
            if ((SkinOp)reply.Op is SkinOp.SUnlock or SkinOp.SUse)
                EventManager.Invoke(EventEnum.GuideFingerVisible, true);
        });
        Hear<PrivilegeInfoResponse>(MessageTypeV2.PlayerPrivilegeInfoCmd, _ => Refresh());
        Hear(EventEnum.TIMEPASS, CountDown);
    }

    /// <param name="isPreview">It is only looked at, not bought or worn.</param>
    public void UpdateInfo(SkinItem skin, bool isPreview)
    {
        if (skin.skinId != skinItem?.skinId)
            act.About = null;
        if (skin.skinId != skinItem?.skinId || preview.IsEmpty)
            preview.Show(skin);
        (skinItem, IsPreview) = (skin, isPreview);
        Refresh();
    }

    void Refresh()
    {
        if (skinItem is not { } skin)
            return;
        txtTitle.Content = skin.Name ?? "";
        txtDesc.Content = skin.Desc is { Length: > 0 } words ? words : LocalizationManager.GetLocalizationData($"skin_about_{(int)skin.skinType}");
        UpdateFragmentStatus(skin);
        SetButtonStatus(skin);
        LoadTag(skin);
        CountDown();
    }

    void UpdateFragmentStatus(SkinItem skin)
    {
        var isCollected = skin.SkinConfig is { count: > 1 } && skin.IsNeedShowFragment && !skin.IsForGood;
        parts.SetActive(isCollected);
        part.LoadUrl(skin.SkinConfig?.fragmentImageUrl);
        slider.Show(skin);
        toGo.Content = skin.LackFragments > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_to_go"), skin.LackFragments) : "";
        btnJump.Node.SetActive(skin.GotType != (int)SkinGotType.Unknown);
        txtFlag.Node.SetActive(!isCollected && skin is { isUnlock: true, currentFragmentCount: > 0 });
        txtFlag.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_spare"), skin.currentFragmentCount);
    }

    // What can be done

    static Way WayOf(SkinItem skin) => skin switch
    {
        { IsWeared: true } => withoutDefault.Contains(skin.skinType) ? Way.TakeOff : Way.Worn,
        _ when skin.IsRoyalType() && !skin.IsRoyalValide() && !skin.isUnlock => Way.ToRoyal,
        _ when skin.IsSubscribeType() && !skin.IsSubscribeValide() && !skin.isUnlock => Way.Subscribe,
        _ when IsUsable(skin) || skin.IsInLimitTime() => Way.Use,
        { CanSynthesis: true } => Way.None,
        { WaittingUnlock: true } => Way.Unlock,
        { SkinConfig.isCanBuy: true } => Way.Buy,
        _ => Way.None,
    };

    static bool IsUsable(SkinItem skin) => skin.isUnlock || skin.IsSubscribeValide() || skin.IsRoyalValide();

    void SetButtonStatus(SkinItem skin)
    {
        way = WayOf(skin);
        act.About = way == Way.None ? null : way;
        var canRenew = skin.CanSynthesis;
        btnSynthesis.Node.SetActive(canRenew || skin.SynthesisUnable);
        btnSynthesis.Interactable = canRenew;
        renew.Key = skin.isUnlock || skin.expireTime > 0 ? "skin_renew" : "skin_unlock";
        btnSynthesis.GetComponent<Image>()!.Style = canRenew ? "btn green" : "btn grey";
        act.Node.SetActive(way != Way.None && (!IsPreview || way is Way.Worn or Way.TakeOff));
        act.Interactable = way != Way.Worn;
        foreach (var button in (Node[])[act.Node, btnSynthesis.Node])
            button.SizeDelta = button.SizeDelta with { X = act.Node.ActiveSelf && btnSynthesis.Node.ActiveSelf ? TwoButtons : OneButton };
        NotAvailable.SetActive(way == Way.None && !canRenew && skin.IsFromActivity(out var isTimeout, out var hasUrl) && (isTimeout || !hasUrl));
        if (way == Way.None)
            return;
        var (style, key) = looks[way];
        act.GetComponent<Image>()!.Style = style;
        label.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(way == Way.Use && !skin.isUnlock ? "skin_wear_free" : key), skin.SkinConfig?.privilegeLevel ?? 0);
        price.SetActive(way == Way.Buy);
        purchaseIcon.Sprite = Pictures.Load(skin.SkinConfig?.CostType == MoneyType.GOLD ? "Textures/Look/coin" : "Textures/Look/gem");
        txtPrice.Content = skin.RealPrice.ToString("N0", CultureInfo.InvariantCulture);
        txtOriginalPrice.Node.SetActive(skin.OrignalPrice > skin.RealPrice);
        txtOriginalPrice.Content = skin.OrignalPrice.ToString("N0", CultureInfo.InvariantCulture);
    }

    /// <summary>How much cheaper it is now, or else its label.</summary>
    void LoadTag(SkinItem skin)
    {
        var isCheaper = way == Way.Buy && skin.FakeDisscount < 1;
        nodeValue.SetActive(isCheaper);
        txtValue.Content = string.Create(CultureInfo.InvariantCulture, $"−{MathF.Round((1 - skin.FakeDisscount) * 100)}%");
        spineTag.UpdateTag(isCheaper || skin.Tag <= SpineTag.None || skin.IsSubscribeType() ? null : (GoodsTagType)skin.Tag);
    }

    void CountDown()
    {
        var left = skinItem?.TimeLeft ?? 0;
        goTimeLimit.SetActive(left > 0);
        txtTimeLimit.Content = TimeHelper.GetShortDurationString(left);
        if (left == 0 && skinItem is { expireTime: > 0 } ended)
            SkinLogic.Inst.AskAfterEnd(ended);
    }

    // Doing it

    void Ask(Action<SkinItem> request)
    {
        if (IsAsking || skinItem == null)
            return;
        asked = skinItem.skinId;
        EventManager.Invoke(EventEnum.GuideFingerVisible, false);
        request(skinItem);
    }

    void Act()
    {
        if (IsAsking || skinItem is not { } skin)
            return;
        switch (way)
        {
            case Way.TakeOff:
                Ask(static skin => SkinLogic.Inst.RequestTakeOffSkin(skin.skinType, skin.skinId));
                break;
            case Way.ToRoyal:
                SkinSource.ToRoyal(skin);
                break;
            case Way.Subscribe:
                SkinSource.ToVip(skin);
                break;
            case Way.Use:
                Ask(static skin => SkinLogic.Inst.RequestUseSkin(skin.skinType, skin.skinId));
                break;
            case Way.Unlock:
                Ask(static skin => SkinLogic.Inst.RequestUnlockSkin(skin.skinId));
                break;
            case Way.Buy:
                OnClickPurchase(skin);
                break;
        }
    }

    void OnClickPurchase(SkinItem skin)
    {
        var read = skin.RealPrice;
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            TextValue = "ids_toast_wantbuyskin",
            MsgValueFrom = MsgValueFrom.Toast,
            FuncOK = () =>
            {
                // Only his first one was cheaper, and that was another. He reads on the button what this one costs.
                if (skin.RealPrice <= read && PlayerData.Inst.CostMoney(skin.SkinConfig!.CostType, skin.RealPrice))
                    Ask(SkinLogic.Inst.RequestBuySkin);
            },
        });
    }

    /// <summary>To where the skin, or its parts, can be had.</summary>
    void OnClickJump()
    {
        if (skinItem != null)
            SkinSource.Lead(skinItem);
    }
}
