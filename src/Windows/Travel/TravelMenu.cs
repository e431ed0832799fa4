using Vorna.Engine;

namespace Vorna;

/// <summary>The ways from the road to the other windows of the journey.</summary>
public sealed class TravelMenu : TravelPart
{
    [Bind] readonly Node box = null!;
    [Bind("box/btn_map")] readonly Button btnMap = null!;
    [Bind("box/btn_ranking")] readonly Button btnRanking = null!;
    [Bind("box/btn_friends")] readonly Button btnFriends = null!;
    [Bind("box/btn_messages")] readonly Button btnMessages = null!;
    [Bind("box/btn_rules")] readonly Button btnRules = null!;

    public bool IsOpen => WindowMotion.IsShown(Node);

    protected override void OnCreated()
    {
        Bind(GetComponent<Button>(), HideMenu);
        Bind(btnRanking, OpenRanking);
        Bind(btnMap, OpenMap);
        Bind(btnFriends, () => Open(UIDataMgr.UITravelFriend));
        Bind(btnMessages, () => Open(UIDataMgr.UITravelMessage));
        Bind(btnRules, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.TravelEntry));
            HideMenu();
        });
    }

    void Open(UIData window)
    {
        UIManager.Inst.ShowUIForms(window);
        HideMenu();
    }

    public void OnClickMenu()
    {
        if (IsOpen || Rules.pvpState != TravelPvpState.None)
            return;
        Screen.Cars.HideCarList();
        WindowMotion.Show(Node, true, box);
        TravelSellingPoints.ClickMenu();
    }

    public void HideMenu() => WindowMotion.Show(Node, false);

    public void OpenRanking()
    {
        if (Data.IsCompleteBeginner)
            Open(UIDataMgr.UITravelRank);
    }

    void OpenMap()
    {
        if (Data.SpotConfigs.Count == 0)
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_map_loading"));
        else
            Open(UIDataMgr.UITravelMap);
    }
}
