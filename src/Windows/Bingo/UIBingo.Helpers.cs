using System.Globalization;
using System.Numerics;
using BingoGame;
using Vorna.Engine;

namespace Vorna;

// The helper that marks charge, and the one that can be bought once.
public sealed partial class UIBingo
{
    const float AutoDelay = 0.5f, PurchaseTipTime = 20, FoldDelay = 1, MomentTime = 1.4f;

    static readonly SkiaSharp.SKColor grey = new(153, 153, 153), white = SkiaSharp.SKColors.White;

    [Bind] readonly Node node_prop = null!;
    [Bind("node_prop/btn_prop")] readonly Button btnProp = null!;
    [Bind("node_prop/btn_prop/progress")] readonly Image progress = null!;
    [Bind("node_prop/btn_prop/slice_2")] readonly Node slice2 = null!;
    [Bind("node_prop/btn_prop/slice_3")] readonly Node slice3 = null!;
    [Bind("node_prop/btn_prop/icon")] readonly Image propIcon = null!;
    [Bind("node_prop/charge")] readonly Text charge = null!;
    [Bind("node_prop/auto_toggle")] readonly Toggle autoToggle = null!;
    [Bind("node_prop/btn_purchase")] readonly Button btnPurchase = null!;
    [Bind("node_prop/btn_purchase/icon")] readonly Image purchaseIcon = null!;
    [Bind("node_prop/btn_purchase/txt_value")] readonly Text purchasePrice = null!;
    [Bind("node_prop/btn_arrow")] readonly Button btnArrow = null!;
    [Bind("node_prop/btn_arrow/icon")] readonly Node arrow = null!;
    [Bind] readonly Node node_purchase_tip = null!;
    [Bind("node_purchase_tip/btn_close")] readonly Button closePurchaseTip = null!;
    [Bind] readonly Text moment = null!;

    static PropData? Prop => Logic.LogicData.PropData;

    static DiamondUseProp? Offer => Logic.LogicData.DiamondUseProp;

    static bool IsReady => Prop is { Progress: >= 1 } prop && TimeHelper.ServerMilliseconds >= prop.propTime;

    void InitHelpers()
    {
        Bind(btnProp, UseProp);
        Bind(autoToggle, OnAutoToggleChange);
        Bind(btnPurchase, OnClickPurchase);
        Bind(closePurchaseTip, HidePurchaseTip);
        Bind(btnArrow, () => Unfold(!WindowMotion.IsShown(btnPurchase.Node)));
    }

    /// <summary>They serve only cards that have no bingo yet.</summary>
    void ShowHelpers()
    {
        node_prop.KillTweens();
        node_prop.AnchoredPosition = default;
        node_prop.SetActive(AreHelpersNeeded);
    }

    static void Leave(Node bar) => bar.MoveTo(new Vector2(0, -bar.Rect.Height), WindowMotion.EnterTime).With(Eases.InQuad).Then(() => bar.SetActive(false));

    bool AreHelpersNeeded => Cards.Any(static card => card.GameMap.Bingo == 0);

    /// <summary>A helper that was ready when the player went away is used as he comes back.</summary>
    void ShowAutoUse()
    {
        autoToggle.SetWithoutEvent(Logic.LogicData.AutoUseProp);
        if (Logic.LogicData.AutoUseProp)
            UseProp();
    }

    void OnAutoToggleChange(bool isOn)
    {
        Logic.LogicData.AutoUseProp = isOn;
        if (isOn)
            UseProp();
    }

    void UpdateProp()
    {
        if (Prop is not { } prop)
            return;
        slice2.SetActive(prop.clickNumAll == 2);
        slice3.SetActive(prop.clickNumAll == 3);
        propIcon.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, (int)prop.Prop);
        Tweens.Kill(progress);
        if (prop.Cooldown > 0)
        {
            // The ring runs empty while the helper rests.
            progress.FillAmount = Math.Clamp(prop.CdProgress, 0, 1);
            Tweens.Value(progress.FillAmount, 0, prop.Cooldown, value => progress.FillAmount = value).With(Eases.Linear).Named(progress);
        }
        else
        {
            Tweens.Value(progress.FillAmount, prop.Progress, Math.Max(0, prop.Progress - progress.FillAmount) * 0.5f, value => progress.FillAmount = value).With(Eases.Linear).Named(progress);
        }
        ShowCharge();
    }

    void ShowCharge()
    {
        if (Prop is not { } prop)
            return;
        propIcon.Color = prop.Progress >= 1 ? white : grey;
        charge.Content = IsReady ? LocalizationManager.GetLocalizationData("bingo_ready")
            // Marks don't count meanwhile.
            : prop.Cooldown > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_rests"), (int)Math.Ceiling(prop.Cooldown))
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_marks"), prop.clickNum, prop.clickNumAll);
    }

    void UseProp()
    {
        if (!IsReady)
            return;
        Logic.RequestUseProp();
        var sound = Prop!.Prop switch { BingoGame.Prop.BoxProp => "box", BingoGame.Prop.Fill1 or BingoGame.Prop.Fill2 or BingoGame.Prop.Fill3 => "fill", BingoGame.Prop.Star => "star", _ => "other" };
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_PROP_USE + sound);
    }

    void OnPropMsgRes(PropMessageResponse news)
    {
        UpdateProp();
        if (news.propData.Progress < 1)
            return;
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_PROP_CAN_USE);
        btnProp.Node.ScaleTo(1.15f, 0.16f).Repeat(2, backAndForth: true);
        if (Logic.LogicData.AutoUseProp)
            After(AutoDelay, UseProp);
    }

    void OnUsePropRes(PropUseResponse used)
    {
        foreach (var cell in used.Grids)
            FindCard(cell.Index)?.Take(cell);
        if (used.Prop is BingoGame.Prop.CoinProp or BingoGame.Prop.DiamondProp or BingoGame.Prop.BoxProp or BingoGame.Prop.Star)
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_PROP_DROP);
        else if (used.Prop == BingoGame.Prop.ExpProp)
            Announce("bingo_double");
    }

    void Announce(string key)
    {
        moment.Key = key;
        WindowMotion.ShowFor(MomentTime, moment.Node, moment.Node);
    }

    // The helper for diamonds

    static long SecondsUntilOffer => Offer is { } offer ? Logic.LogicData.GameStartTime + offer.propTime - TimeHelper.ServerSeconds : 0;

    void UpdatePropByDiamond()
    {
        if (Offer is not { } offer || Room is not { } room)
            return;
        purchaseIcon.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, (int)offer.Prop);
        btnPurchase.About = offer.Count;
        purchasePrice.Content = offer.Count.ToString(CultureInfo.InvariantCulture);
        purchaseIcon.Color = SecondsUntilOffer > 0 || room.isUseProp ? grey : white;
        CancelScheduled(nameof(OpenOffer));
        if (!room.isUseProp && SecondsUntilOffer <= 0)
        {
            OpenOffer();
            return;
        }
        btnPurchase.Node.SetActive(false);
        Unfold(false);
        if (!room.isUseProp)
            After(SecondsUntilOffer, OpenOffer);
    }

    void OpenOffer()
    {
        Unfold(true);
        purchaseIcon.Color = white;
        if (PlayerPrefsUtil.GetBoolWithID(PPDefine.BINGO_PROP_PURCHASE_TIP, false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.BINGO_PROP_PURCHASE_TIP, true, "_");
        WindowMotion.ShowFor(PurchaseTipTime, node_purchase_tip);
    }

    void HidePurchaseTip() => WindowMotion.Show(node_purchase_tip, false);

    void OnClickPurchase()
    {
        if (Offer is not { } offer || Room is not { } room)
            return;
        if (SecondsUntilOffer >= 1)
            UIManager.Inst.ToastByID("ids_toast_bingo_p_not_available");
        else if (room.isUseProp)
            UIManager.Inst.ToastByID("ids_toast_bingo_p_purchased");
        else if (PlayerData.Inst.diamond < offer.Count)
            UIManager.Inst.ToastByID("ids_toast_outOfDiamond");
        else
        {
            HidePurchaseTip();
            Logic.RequestUsePropByDiamond();
        }
    }

    void OnBingoOperateRes(GameOperate operate)
    {
        if (operate != GameOperate.PropDiamond)
            return;
        purchaseIcon.Color = grey;
        After(FoldDelay, () => Unfold(false));
    }

    void Unfold(bool isOpen)
    {
        WindowMotion.Show(btnPurchase.Node, isOpen, btnPurchase.Node);
        // It points to the button.
        if (!isOpen)
            HidePurchaseTip();
        arrow.Scale = new Vector2(isOpen ? 1 : -1, 1);
    }
}
