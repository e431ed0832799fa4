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

    SkinChestModel? model;
    bool isClosed, isTaken;

    static SkinBoxLogic Logic => SkinBoxLogic.Inst;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnBtnAddDown);

    protected override void OnEnabled() => Every(1, 1, ShowTime);

    /// <param name="isTop">Its chest stands in front.</param>
    public void Show(SkinChestModel? chest, bool isTop, bool isRent)
    {
        (model, isTaken) = (chest, isTop);
        isClosed = isRent && chest == null && !isTop && !Logic.LogicData.IsValidSkinSlot();
        back.Style = chest == null ? "well" : "card";
        locked.SetActive(isClosed);
        picture.Node.SetActive(!isClosed);
        picture.Sprite = Pictures.Load(chest?.Picture ?? "Textures/Look/chest-wood");
        picture.Color = SkiaSharp.SKColors.White.WithAlpha((byte)(chest == null ? 60 : 255));
        ShowTime();
    }

    void ShowTime()
    {
        time.Node.SetActive(model != null || isClosed);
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

    void OnBtnAddDown()
    {
        if (isClosed)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBuySlot);
        else if (model == null)
            UIManager.Inst.ToastByID(isTaken ? "ids_toast_chest_in_front" : "ids_toast_chest_win_game");
        else if (Logic.GetTopChest() == null)
            Logic.RequestSkinChestStartTiming(model.id);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIConfirmQueuing, model);
    }
}
