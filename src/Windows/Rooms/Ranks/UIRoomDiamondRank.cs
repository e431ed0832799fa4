using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>The ranks by diamonds: of rooms, of those who give and of those who are given.</summary>
public sealed class UIRoomDiamondRank : FixedUIBase
{
    static readonly DiamondRankType[] types = [DiamondRankType.RoomRank, DiamondRankType.BigSpender, DiamondRankType.CharmRank];

    [Bind("Panel/rules")] readonly Button m_rule = null!;
    [Bind("Panel/title")] readonly TabGroup title = null!;
    [Bind("Panel/RankView")] readonly ScrollPage scrollPage = null!;
    [Bind("Panel/RankView/content/*")] readonly UIDiamondRankBase[] diamondRankPage = null!;

    int seen = -1;

    protected override void InitComponent()
    {
        Bind(m_rule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRankRule, types[title.index]));
        title.OnValueChanged.Add(chosen =>
        {
            if (seen != chosen.Tab.index)
                scrollPage.LocatePage(chosen.Tab.index);
            ShowPage(chosen.Tab.index);
        });
        scrollPage.OnPageChanged = (_, page) =>
        {
            ShowPage(page);
            if (title.index != page)
                title.index = page;
        };
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.DayBegan, () =>
        {
            RoomLogic.Inst.LogicData.ClearDiamondRankData();
            AskAhead();
            ShowSeen();
        });
        Hear(EventManager.Inst.LineIsBack, ShowSeen);
    }

    void ShowSeen() => diamondRankPage[Math.Max(0, seen)].UpdateView();

    protected override void UpdateInfo()
    {
        RoomLogic.Inst.LogicData.ClearDiamondRankData();
        seen = -1;
        title.index = 0;
        scrollPage.LocatePage(0);
        AskAhead();
        ShowPage(0);
    }

    /// <summary>Nobody turns to an empty page, nor to one of yesterday.</summary>
    void AskAhead()
    {
        foreach (var (index, page) in diamondRankPage.Index())
            if (index != Math.Max(0, seen))
                page.UpdateView();
    }

    void ShowPage(int page)
    {
        if (seen == page)
            return;
        seen = page;
        diamondRankPage[page].UpdateView();
    }
}
