using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>All mystery boxes with what can be in them. It opens at the box that was chosen.</summary>
public sealed class UIBlindboxRule : MovePopup, IOpensWith<Prop?>
{
    [Bind] readonly ScrollView view = null!;
    [Bind] readonly Node series = null!;

    public void Display(Prop? arg)
    {
        var boxes = RoomGiftLogic.Inst.LogicData.roomGifts.Value?.GetBlindboxConfig() ?? [];
        series.AddChildsMtp(series[0], boxes, static (row, box, _) => row.GetComponent<RoomBlindboxSeriesDetailsItem>()!.RefreshItem(box));
        LayoutRebuilder.Now(series);
        var chosen = boxes.FindIndex(box => box.boxId == arg?.boxId);
        var room = series.Size.Y - view.Viewport.Size.Y;
        view.VerticalPosition = chosen < 1 || room <= 0 ? 1 : Math.Clamp(1 - boxes.Take(chosen).Index().Sum(row => series[row.Index].Size.Y) / room, 0, 1);
    }
}

/// <summary>A box and its prizes.</summary>
public sealed class RoomBlindboxSeriesDetailsItem : Component
{
    [Bind] readonly Text txtBIindboxName = null!;
    [Bind] readonly RawImage box = null!;
    [Bind] readonly Node rtBox = null!;

    public void RefreshItem(BoxPropConf conf)
    {
        var gift = RoomGiftLogic.Inst.LogicData.GetPropById(conf.boxId);
        txtBIindboxName.Content = Text.Literal(gift == null ? conf.boxName : $"{conf.boxName} · {gift.Price:N0}");
        box.LoadGift(conf.boxId);
        rtBox.AddChildsMtp(rtBox[0], conf.Cells, (cell, prize, _) => cell.GetComponent<BoxPrize>()!.Show(prize, prize.Prob == conf.Cells.Min(other => other.Prob)));
    }
}

public sealed class BoxPrize : Component
{
    [Bind] readonly Text Text_detailName = null!;
    [Bind] readonly Text Text_detailProbability = null!;
    [Bind] readonly Text diamondCount = null!;
    [Bind] readonly RawImage ImgGift = null!;
    [Bind] readonly Node ImgDefault = null!;
    [Bind] readonly Node best = null!;
    [Bind] readonly Node hidden = null!;

    /// <param name="isBest">The rarest of its box, the hidden edition.</param>
    public void Show(BoxPropCell prize, bool isBest)
    {
        Text_detailName.Content = Text.Literal(prize.propName);
        Text_detailProbability.Content = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{prize.Prob / 100.0:0.00}%");
        diamondCount.Content = $"{prize.getDiam:N0}";
        best.SetActive(isBest);
        hidden.SetActive(isBest);
        ImgDefault.SetActive(true);
        ImgGift.LoadUrl(prize.propImg, onFinish: isThere => ImgDefault.SetActive(!isThere));
    }
}
