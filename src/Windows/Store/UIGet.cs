using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Tells the player what he has got, in the words of whichever feature gave it. It is opened with a list: the name of the call, the feature's own
/// record, whether it came with the first purchase, what to do when he has collected it, and what only some calls have: the key of a tip, and what
/// happens to the window then.
/// </summary>
public sealed class UIGet : PopupUIBase
{
    const string Sums = "SetUIGetParas", Picture = "SetBasicInfo", RoomCar = "SetRoomCar";
    const float PictureSize = 620;

    /// <summary>Calls whose fifth value is the key of a tip.</summary>
    static readonly string[] withTip = ["SetBingoProps", "SetLimitGiftPack", "SetLimitPointSelection"];

    [Bind] readonly Node Box = null!;
    [Bind] readonly RewardCards Scroll = null!;
    [Bind] readonly RawImage Image_Get = null!;
    [Bind] readonly Text Slot = null!;
    [Bind] readonly Button CloseButton = null!;
    [Bind("CloseButton/Text")] readonly Text closeBtnTxt = null!;

    Action? m_disableCallBack;
    UIGetType uiGetType;

    /// <summary>A callback may open the window again.</summary>
    int displays;

    protected override void InitComponent() => Bind(CloseButton, Collect);

    protected override void RegisterEvents() => Hear(EventManager.Inst.CheckNeedHideUI, CloseUIForm);

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is not object?[] { Length: > 1 } call)
            return;
        displays++;
        var name = call[0] as string ?? "";
        m_disableCallBack = At<Action>(call, name == Sums ? 4 : 3);
        uiGetType = At<UIGetType?>(call, 5) ?? UIGetType.Destroy;
        Box.SetActive(At<bool>(call, 2));
        Image_Get.Node.SetActive(false);
        closeBtnTxt.Content = LocalizationManager.GetLocalizationData("result_collect");
        Say(withTip.Contains(name) && At<string>(call, 4) is { Length: > 0 } tip ? LocalizationManager.GetLocalizationToastData(tip) : "");
        ShowGot(name, call);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
    }

    static T? At<T>(object?[] call, int place) => place < call.Length && call[place] is T value ? value : default;

    void ShowGot(string name, object?[] call)
    {
        var items = RewardItems.Of(name == Sums ? call.ElementAtOrDefault(3) : call[1]);
        Scroll.Show(items);
        RewardItems.Refresh(items);
        if (name == Sums)
            Say(TextOf(At<UIGetParas>(call, 3)?.buySlotType));
        else if (name == Picture && call[1] is SampleGet sample)
        {
            Say(sample.context);
            closeBtnTxt.Content = sample.closeButtonName;
            Image_Get.LoadUrl(sample.imgUrl, true, PictureSize);
        }
        else if (name == RoomCar)
            ShowCar(Convert.ToInt64(call[1]));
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
        AssetBundleManager.Inst.LoadAssetBundle<CRGiftBundle>($"{id}", Image_Get.Node, bundle =>
        {
            Image_Get.Texture = bundle.PictureFor(LanguageManager.Inst.LangID);
            Image_Get.Node.SetActive(Image_Get.Texture != null);
            KestroHelper.SetClampSize(Image_Get, PictureSize);
        });
    }

    void Collect()
    {
        var display = displays;
        Scroll.FlyToBalance();
        m_disableCallBack?.Invoke();
        if (uiGetType == UIGetType.NEVERCLOSE || display != displays)
            return;
        if (uiGetType == UIGetType.CLOSE)
            CloseUIForm();
        else
            DestroyUIForm();
    }
}
