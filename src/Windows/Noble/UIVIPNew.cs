using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>The VIP levels, a page each.</summary>
public sealed class UIVIPNew : BaseBehaviour
{
    const float SnapTime = 0.2f;
    const int Usual = 2;

    [Bind] readonly List pages = null!;
    [Bind] readonly Button btnLeft = null!;
    [Bind] readonly Button btnRight = null!;
    [Bind] readonly Node goIndicateScroll = null!;

    int _curIndex;
    float _secondScrollValue = 1;

    static VipPrivilegesLogic Logic => VipPrivilegesLogic.Inst;

    static List<VipInfoData> Levels => Logic.LogicData.InfoDataList;

    /// <summary>There only VIP 2 is sold.</summary>
    static bool HasOneLevel => GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI;

    public int CurrentVip => HasOneLevel ? Usual : _curIndex + 1;

    protected override void OnCreated()
    {
        (pages.Snap, pages.SnapDamping) = (true, SnapTime);
        pages.onNearestChanged.Add(item => ShowArrows(item.Index));
        pages.onDragBegan.Add(AlignOthers);
        pages.onDragBegan.Add(EndHint);
        pages.onSnapped.Add(_ => EndHint());
        pages.Rows(() => Offered, static level => level, (VipPrivilegePage page, int level) => page.Load((VipType)level, Levels[level - 1]));
        Bind(btnLeft, () => Turn(-1));
        Bind(btnRight, () => Turn(+1));
    }

    protected override void OnEnabled()
    {
        Hear<float, int>(EventEnum.VipPrivilegePageScroll, (position, level) =>
        {
            if (level == CurrentVip)
                _secondScrollValue = position;
        });
        Hear(EventEnum.VipPrivilegePageBeginScroll, EndHint);
    }

    protected override void Ask()
    {
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        VIPLogic.Inst.RequestVipSubscriptionConfigs();
    }

    /// <summary>He knows the way by now.</summary>
    void EndHint()
    {
        if (Logic.EverScrollPrivilegePageCache.Value != 0)
            return;
        Logic.EverScrollPrivilegePageCache.Value = 1;
        WindowMotion.Show(goIndicateScroll, false);
    }

    /// <param name="vipLevel">None for the player's own level, or the one that most people take.</param>
    public void Display(VipType vipLevel)
    {
        var own = (int)PlayerData.Inst.GetUserVipLevel();
        var level = vipLevel is VipType.Vip1 or VipType.Vip2 or VipType.Vip3 ? (int)vipLevel : own < 1 ? Usual : Math.Min(own, Levels.Count);
        pages.Refresh(fromTop: true);
        ShowArrows(HasOneLevel ? 0 : level - 1);
        _secondScrollValue = 1;
        pages.MoveTo(_curIndex);
        foreach (var item in pages.Shown)
            item.GetComponent<VipPrivilegePage>()!.SetScrollValue(1);
        goIndicateScroll.SetActive(Logic.EverScrollPrivilegePageCache.Value == 0);
        TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", "6");
    }

    int[] Offered => Levels.Count == 0 ? [] : HasOneLevel ? [Usual] : [.. Enumerable.Range(1, Levels.Count)];

    void ShowArrows(int page)
    {
        _curIndex = page;
        btnLeft.Node.SetActive(page > 0);
        btnRight.Node.SetActive(page < pages.Count - 1);
    }

    void Turn(int way)
    {
        EndHint();
        AlignOthers();
        pages.SnapTo(pages.GoalIndex + way);
    }

    /// <summary>The page that comes stands as far down as the one that goes.</summary>
    void AlignOthers()
    {
        foreach (var item in pages.Shown.Where(item => item.Index != _curIndex))
            item.GetComponent<VipPrivilegePage>()!.SetScrollValue(_secondScrollValue);
    }
}
