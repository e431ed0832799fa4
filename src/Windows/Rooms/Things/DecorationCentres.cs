using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Things of several kinds: a tab for each, its rules, and dots for its pages.</summary>
public abstract class DecorationCentre : MovePopup, IOpensWith<int?>
{
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly TabGroup tabGroup = null!;
    [Bind] readonly LoopListViewPage loopListViewPage = null!;
    [Bind] readonly Node[] pages = [];

    protected abstract H5RuleType[] Rules { get; }

    protected override void InitComponent()
    {
        Bind(btn_rule, ShowRules);
        tabGroup.OnValueChanged.Add(_ => ShowPage());
    }

    /// <summary>Where things of this kind come from, and what they do.</summary>
    public void ShowRules()
    {
        if (Rules[tabGroup.index] == H5RuleType.Badge)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBadgeRule);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(Rules[tabGroup.index]));
    }

    public void Display(int? arg)
    {
        tabGroup.index = arg ?? 0;
        if (tabGroup.selectedTab == null)
            ShowPage();
    }

    void ShowPage()
    {
        foreach (var (place, page) in pages.Index())
            page.SetActive(place == tabGroup.index);
        var shown = pages[tabGroup.index].GetComponent<ThingsPage>()!;
        loopListViewPage.SetNewView(shown.View);
        shown.Open();
    }
}

/// <summary>What others see of the player: his vehicle, the badge beside his name, and the waves round his voice. Opened with the number of a tab.</summary>
public sealed class UICRDecorateCenter : DecorationCentre
{
    public enum DecorateType { Vehicle = 0, Badge = 1, MicRipple = 2 }

    public static class CRRoomcarOP
    {
        public static readonly UIMessage CLOSE = new();
        public static readonly UIMessage ADD_PAGE_INDEX = new();
        public static readonly UIMessage CHECK_EXPIRE = new();
    }

    [Bind("Vehicle")] readonly UIVehicle m_UIVehicle = null!;

    protected override H5RuleType[] Rules => [H5RuleType.CRTransportations, H5RuleType.Badge, H5RuleType.MicRipple];

    protected override void RegisterEvents() => Hear(CRRoomcarOP.CHECK_EXPIRE, m_UIVehicle.CheckCarExpireTime);
}

/// <summary>What hangs round the picture of the player's own room.</summary>
public sealed class UICRRoomDecorateCenter : DecorationCentre
{
    public enum DecorateType { RoomFrame = 0 }

    protected override H5RuleType[] Rules => [H5RuleType.Frame];
}
