using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What is announced in the room, beside what is said: a picture after another, each of which leads to its page.</summary>
public sealed class RoomActivityView : BasePageView<RoomActivity>
{
    const int LongestTitle = 20;

    static RoomData Room => RoomLogic.Inst.LogicData;

    string Place => $"{Util.GetVisibleSiblingRankFromBottom(Node)}";

    /// <summary>Asked by the room's screen, since it is hidden while there is nothing.</summary>
    public void RefreshView()
    {
        var before = lenght;
        RefreshView(GetActiveList());
        if (lenght > before)
            EventManager.Invoke(EventEnum.OnSidebarAddNewMessage);
    }

    protected override Node? Holder => Node;

    protected override List<RoomActivity>? GetActiveList() =>
        NewModuelLogic.Inst.IsModuleActive(GameHall.AccountAnimationType.ActivityOpenAnimation) ? Room.roomActivity.Value : null;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var activity = list![CaculateRealIndex(index)];
        if (view.NewItem("item") is not { } item)
            return null;
        item.Node.FindBelow("title")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(activity.Title ?? "", LongestTitle);
        var picture = item.Node.FindBelow("picture")!.GetComponent<RawImage>()!;
        picture.Texture = null;
        picture.LoadInPlace(activity.ImgUrl, ResEnum.ActivityIcon);
        item.GetComponent<Button>().AddClick(() => Open(activity, index), true);
        return item;
    }

    protected override void UpdatePage(int index)
    {
        base.UpdatePage(index);
        if (index >= 0 && index < lenght)
            TrackEventManager.TagExpo("3000091", "room_sidebar", "room_sidebar", "resource_position", Place, "resource_name", "activity", "resource_type", $"{list![index].Id}");
    }

    void Open(RoomActivity activity, int index)
    {
        if (!Uri.TryCreate(activity.Url, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, activity.Url);
        TrackEventManager.Tag("1000026", "res_click", "intoroom", 1, "res_id", $"{activity.Id}", "res_name", activity.Title ?? "", "res_position", $"{index}", "res_jump_url", activity.Url,
            "RoomID", $"{Room.roomId}", "current_page_name", "intoroom");
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", Place, "resource_name", "activity", "resource_type", $"{activity.Id}");
    }
}
