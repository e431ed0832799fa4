using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Where the gifts float that the room gives together. It asks for them whenever the player comes in.</summary>
public sealed class CrowdFundingEntranceObserver : BaseBehaviour
{
    Node? widget;

    protected override void OnEnabled()
    {
        Hear(RoomLogic.Inst.LogicData.roomLogined, _ => AskAgain());
        Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => Show());
    }

    protected override void Ask()
    {
        if (RoomLogic.Inst.LogicData is { roomLogined.Value: true } room)
            RoomLogic.RequestRoomCrowdFundingGift(this, room.roomId);
    }

    void Show()
    {
        var isOn = CrowdFundingLogic.Inst.Shown.Any();
        if (isOn)
            widget ??= Templates.Create("Blueprints/UI/Room/Widget/CrowdFundingWidget", Node);
        widget?.SetActive(isOn);
    }
}

/// <summary>The gifts that the room gives together just now. A finger moves them to another place.</summary>
public sealed class CrowdFundingWidget : BaseBehaviour
{
    const int Most = 3;

    [Bind] readonly Node goView = null!;
    [Bind] readonly Node items = null!;
    [Bind] readonly Button btnClose = null!;

    protected override void OnCreated() => Bind(btnClose, () => WindowMotion.Show(goView, false));

    protected override void OnEnabled()
    {
        Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => RefreshView());
        RefreshView();
    }

    /// <summary>Whoever has put it away sees it again when somebody helps.</summary>
    void RefreshView()
    {
        WindowMotion.Show(goView, true, goView);
        items.ShowRows([.. CrowdFundingLogic.Inst.Shown.Take(Most)], (node, ball) => node.GetComponent<CrowdFundingWidgetItem>()!.Load(ball, () =>
        {
            if (GetComponent<DragAndAdsorb>() is { IsGliding: false })
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, ball.giftId));
        }));
    }
}

/// <summary>One of them: it fills from below, and a tap leads to the gifts.</summary>
public sealed class CrowdFundingWidgetItem : Component
{
    const float Rise = 0.5f;

    [Bind] readonly Node water = null!;
    [Bind] readonly Image imgGift = null!;
    [Bind] readonly Text txtTime = null!;
    [Bind] readonly Button btnGiftDetail = null!;

    long end, gift;
    float level;

    public void Load(CrowdFundGiftBall ball, Action tap)
    {
        imgGift.LoadUrl(ball.Image);
        btnGiftDetail.AddClick(tap, true);
        var wanted = ball.Total == 0 ? 0 : Math.Clamp((float)ball.Progress / ball.Total, 0, 1);
        var from = ball.giftId == gift ? level : 0;
        (end, gift) = (ball.expiredAt, ball.giftId);
        water.KillTweens();
        Tweens.Value(from, wanted, Rise, part =>
        {
            level = part;
            water.AnchorMax = water.AnchorMax with { Y = part };
        }).With(Eases.OutCubic).On(water);
        Every(0, 1, Count);
    }

    void Count()
    {
        var left = end - TimeHelper.ServerSeconds;
        txtTime.Content = Util.ToMMSS(Math.Max(0, left));
        if (left <= 0)
            EventManager.Invoke(EventEnum.CrowdFundingWidgetRefreshView, gift);
    }
}
