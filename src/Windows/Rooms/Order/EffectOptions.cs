using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What this player wants to see and hear of in rooms. What he changes holds at once, and is kept when the box closes.</summary>
static class EffectOptions
{
    /// <summary>Below this level only those who have bought something may hear less of gifts.</summary>
    const int LevelForLess = 35;

    static ClientRoomLocalSetting Setting => ClientRoomLocalSetting.instance;

    /// <summary>A row of the box, what it stands for, and what the player is told: the key, with "on" or "off" behind it.</summary>
    static readonly (string Row, Func<bool> Get, Action<bool> Set, string Toast)[] options =
    [
        ("ShowGiftEffects", () => !Setting.hideGiftEffects, isOn => Setting.hideGiftEffects = !isOn, "effect_show"),
        ("ReduceGiftNotice", () => Setting.reduceGiftNotice, isOn => Setting.reduceGiftNotice = isOn, "effect_reduce"),
        ("GiftFly", () => Setting.giftFly, isOn => Setting.giftFly = isOn, "eg"),
        ("GuessedNumber", () => Setting.guessedNumber, isOn => Setting.guessedNumber = isOn, "gn_notice"),
        ("AnimationBackground", () => Setting.animationBackground, SetMoving, "dynamic_room_theme"),
        ("TransitionBackground", () => Setting.transitionBackground, isOn => Setting.transitionBackground = isOn, "bg_transsition"),
        ("RedPackThanksMessage", () => Setting.redPackThanksMessage, isOn => Setting.redPackThanksMessage = isOn, "red_pack_msg"),
    ];

    public static void Show() => UIManager.Inst.ShowUIForms(UIDataMgr.UIActiveTips, new ActiveTipsData
    {
        title = LocalizationManager.GetLocalizationData("effect_note"),
        setActiveName = "EffectDisplay",
        OnActiveObject = Bind,
        OnClose = Close,
    });

    static void Bind(Node panel)
    {
        foreach (var (row, get, set, toast) in options)
        {
            var toggle = panel.Find($"Content/{row}/Toggle")!.GetComponent<Toggle>()!;
            toggle.onChanged.Clear();
            toggle.SetWithoutEvent(get());
            toggle.onChanged.Add(isOn =>
            {
                if (isOn && row == "ReduceGiftNotice" && !PlayerData.Inst.IapRecharged && PlayerData.Inst.level <= LevelForLess)
                {
                    toggle.SetWithoutEvent(false);
                    UIHelper.Toast("effect_show_fail");
                    return;
                }
                set(isOn);
                UIHelper.Toast($"{toast}_{(isOn ? "on" : "off")}");
            });
        }
    }

    static void SetMoving(bool isOn)
    {
        Setting.animationBackground = isOn;
        EventManager.Invoke(EventEnum.UpdateAnimationBackgroundSetting);
    }

    static void Close()
    {
        Setting.Save();
        if (Setting.hideGiftEffects)
            GiftsEffectMananger.instance?.ClearGifts();
    }
}
