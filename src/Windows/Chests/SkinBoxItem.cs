using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>One of the places for chests. The last one is rented.</summary>
public sealed class SkinBoxItem : BaseBehaviour
{
    [Bind] readonly Image back = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Text note = null!;

    /// <summary>VIP are faster, also with the chests that still wait.</summary>
    [Bind] readonly Node speed = null!;
    [Bind("speed/number")] readonly Text speedNumber = null!;

    SkinChestModel? model;
    bool isClosed, isTaken, isRented;

    /// <summary>The server was asked whether the rent has really ended.</summary>
    bool hasAsked;

    static SkinBoxLogic Logic => SkinBoxLogic.Inst;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnBtnAddDown);

    protected override void OnEnabled()
    {
        Hear(EventEnum.TIMEPASS, ShowTime);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, ShowSpeed);
    }

    /// <param name="isTop">Its chest stands in front.</param>
    public void Show(SkinChestModel? chest, bool isTop, bool isRent)
    {
        (model, isTaken) = (chest, isTop);
        var wasClosed = isClosed;
        isRented = isRent && Logic.LogicData.IsValidSkinSlot();
        isClosed = isRent && chest is not { startTimeBool: true } && !isTop && !isRented;
        hasAsked &= !isRented;
        if (wasClosed && !isClosed)
            PlaySuikuai();
        back.Style = chest == null ? "well" : "card";
        locked.SetActive(isClosed);
        picture.Node.SetActive(!isClosed || chest != null);
        picture.Sprite = Pictures.Load(chest?.Picture ?? "Textures/Look/chest-wood");
        picture.Color = SkiaSharp.SKColors.White.WithAlpha((byte)(chest == null ? 60 : 255));
        time.Color = chest?.TimeColour("ink", "leaf-deep") ?? StyleSheet.TextColour("ink")!.Value;
        ShowSpeed();
        ShowTime();
    }

    void ShowSpeed()
    {
        var vip = SkinScribeVIPModel.Inst.vipInfo;
        var times = model switch
        {
            null => 1,
            { startTimeBool: true } started => started.speedNum ?? 1,
            _ => vip.IsInSubscibe() ? vip.skinChestSpeed.Value : 1,
        };
        speed.SetActive(times > 1);
        speedNumber.Content = string.Create(CultureInfo.InvariantCulture, $"×{times:0.#}");
    }

    /// <summary>The place opens with a jump.</summary>
    void PlaySuikuai()
    {
        picture.Node.Scale = Vector2.Zero;
        picture.Node.ScaleTo(1, 0.5f).With(Eases.OutBack);
    }

    bool IsReady => model is { startTimeBool: true } && model.GetLeftTime() < 1;

    void ShowTime()
    {
        CheckRent();
        time.Node.SetActive(model == null ? isClosed || isRented && !isTaken : !IsReady);
        if (model == null && isRented && !isTaken)
        {
            ShowRent();
            return;
        }
        if (model == null)
        {
            time.Key = "chest_extra_place";
            note.Key = isClosed ? "chest_extra_days" : isTaken ? "chest_in_front" : "chest_win_game";
            return;
        }
        var left = model.GetLeftTime();
        var isOpening = model.startTimeBool && model.GetStartTime() >= 0;
        time.Content = isOpening && left > 0 ? TimeHelper.ConvertToTimeSpan(left, "00:00", false) ?? "" : model.Duration;
        note.Key = !model.startTimeBool ? "chest_waiting" : !isOpening ? "chest_in_line" : left > 0 ? "chest_opening" : "chest_ready";
    }

    static double RentLeft => Logic.LogicData.ChestSlotExpireTimeSpan - TimeHelper.ServerSeconds;

    /// <summary>How long the place is still his.</summary>
    void ShowRent()
    {
        time.Content = TimeHelper.GetShortDurationString(Math.Max(0, RentLeft));
        note.Key = "chest_win_game";
    }

    /// <summary>The server says when it isn't any more. A chest that has begun opens there all the same.</summary>
    void CheckRent()
    {
        if (!isRented || isTaken || hasAsked || model is { startTimeBool: true } || RentLeft > 0)
            return;
        hasAsked = true;
        Logic.RequestSkinChestSlot(() => Logic.RequestSkinChests());
    }

    void OnBtnAddDown()
    {
        var hasTop = Logic.GetTopChest() != null;
        if (isClosed)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBuySlot);
        else if (model == null)
            UIManager.Inst.ToastByID(isTaken ? "ids_toast_chest_in_front" : "ids_toast_chest_win_game");
        else if (hasTop && IsReady)
            UIManager.Inst.ToastByID("ids_toast_cantsetchest_01");
        else if (!model.startTimeBool && !hasTop && Logic.AnyIsQueueChest_Has_IsCompletedOrCompletedState(BoxItemStatus.EMPTY) is > 0 and var reason)
            UIManager.Inst.ToastByID(reason == 2 ? "ids_toast_cantsetchest_02" : "ids_toast_cantsetchest_06");
        else if (!hasTop)
            Logic.RequestSkinChestStartTiming(model.id);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIConfirmQueuing, model);
    }
}
