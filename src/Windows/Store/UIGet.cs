using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Tells the player what he has got, in the words of whichever feature gave it.
/// </summary>
public sealed class UIGet : PopupUIBase, IOpensWith<UIGetData>
{
    const string Sums = "SetUIGetParas", Picture = "SetBasicInfo", RoomCar = "SetRoomCar";
    const float PictureSize = 620;

    /// <summary>Calls whose fifth value is the key of a tip.</summary>
    static readonly string[] withTip = ["SetBingoProps", "SetLimitGiftPack", "SetLimitPointSelection"];

    [Bind] readonly Node Box = null!;
    [Bind] readonly RewardCards Scroll = null!;
    [Bind] readonly Node thing = null!;
    [Bind] readonly RawImage Image_Get = null!;
    [Bind] readonly Text Slot = null!;
    [Bind] readonly Button CloseButton = null!;
    [Bind("CloseButton/Text")] readonly Text closeBtnTxt = null!;

    /// <summary>What comes while something else waits to be collected: whoever has shown that may wait for it.</summary>
    readonly Queue<UIGetData> next = [];

    Action? m_disableCallBack;
    UIGetType uiGetType;
    bool isWaiting;

    /// <summary>A callback may open the window again.</summary>
    int displays;

    protected override void InitComponent() => Bind(CloseButton, Collect);

    protected override void RegisterEvents() => Hear(EventManager.Inst.CheckNeedHideUI, CloseUIForm);

    /// <summary>Whoever leaves takes what he has got.</summary>
    public override bool GoBack()
    {
        TapByKey(CloseButton);
        return true;
    }

    /// <summary>Another page has taken its place, or a game has begun.</summary>
    protected override void RemoveEvents()
    {
        if (isWaiting)
            next.Clear();
        isWaiting = false;
    }

    public bool TakesNow(UIGetData got)
    {
        if (isWaiting)
            next.Enqueue(got);
        return !isWaiting;
    }

    public void Display(UIGetData got)
    {
        displays++;
        isWaiting = true;
        (m_disableCallBack, uiGetType) = (got.Collected, got.After);
        Box.SetActive(got.IsFirstPurchase);
        Image_Get.Hide();
        closeBtnTxt.Content = LocalizationManager.GetLocalizationData("result_collect");
        Say(withTip.Contains(got.Call) && got.Tip.Length > 0 ? LocalizationManager.GetLocalizationToastData(got.Tip) : got.For);
        ShowGot(got);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
    }

    void ShowGot(UIGetData got)
    {
        var items = RewardItems.Of(got.What);
        Scroll.Show(items);
        RewardCards.Arrive(thing);
        RewardItems.Refresh(items);
        if (got is { Call: Sums, What: UIGetParas sums })
            Say(TextOf(sums.buySlotType));
        else if (got is { Call: Picture, What: SampleGet sample })
        {
            Say(sample.context);
            closeBtnTxt.Content = sample.closeButtonName;
            Image_Get.LoadUrl(sample.imgUrl, true, PictureSize);
        }
        else if (got.Call == RoomCar)
            ShowCar(Convert.ToInt64(got.What));
    }

    void Say(string text)
    {
        Slot.Content = text;
        Slot.Node.SetActive(text.Length > 0);
    }

    static string TextOf(BuySlotType? bought) => bought switch
    {
        BuySlotType.FOR7 => LocalizationManager.GetLocalizationData("ids_ui_payment_chestslot_7"),
        BuySlotType.FOR30 => LocalizationManager.GetLocalizationData("ids_ui_payment_chestslot_30"),
        BuySlotType.VIP2 or BuySlotType.VIP3 or BuySlotType.Subscribe => LocalizationManager.GetLocalizationData("ids_ui_subscribe_07"),
        BuySlotType.Passactivitie => LocalizationManager.GetLocalizationData("ids_ui_goldpass_08"),
        _ => "",
    };

    void ShowCar(long id)
    {
        Say(LocalizationManager.GetLocalizationData("bag_get_car"));
        Image_Get.LoadGift(id, _ => KestroHelper.SetClampSize(Image_Get, PictureSize));
    }

    void Collect()
    {
        var display = displays;
        Scroll.FlyToBalance();
        isWaiting = false;
        m_disableCallBack?.Invoke();
        if (display != displays)
            return;
        if (next.TryDequeue(out var waiting))
        {
            Display();
            Display(waiting);
        }
        else if (uiGetType == UIGetType.NEVERCLOSE)
            return;
        else if (uiGetType == UIGetType.CLOSE)
            CloseUIForm();
        else
            DestroyUIForm();
    }
}
