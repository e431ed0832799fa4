using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A question about the room's knighthood, with what it brings.</summary>
public sealed class KnightTipsData
{
    public string content1 = "", content2 = "", title = "";
    public Action? OnButtonYesClick, OnButtonNoClick;
    public List<ItemsShowData> items = [];
    public string buttonYesName = LocalizationManager.GetLocalizationData("ok"), buttonNoName = "";

    /// <summary>A part of the box to show, which is then handed over.</summary>
    public string activeObject = "";

    public Action<Node>? activeCallback;
}

public sealed class ItemsShowData
{
    public string url = "";
    public int index;
    public long count, time;
    public Web.GoodsItem? item;
    public string tagUrl = "";
    public int width;

    public static List<ItemsShowData> Of(IEnumerable<Web.GoodsItem> items) =>
        [.. items.Select(item => new ItemsShowData { url = string.IsNullOrEmpty(item.ImgH5Url) ? item.ImgUrl : item.ImgH5Url, count = item.Num, time = item.ValidTimeSec, item = item })];
}
