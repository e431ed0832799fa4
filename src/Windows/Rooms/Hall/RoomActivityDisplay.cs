using System.Numerics;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace ChatRoom;

/// <summary>New events beside the list of rooms. They float, and lie folded at the edge until somebody wants to see them.</summary>
public sealed class RoomActivityDisplay : BaseBehaviour
{
    const float FoldTime = 0.5f, Away = 70;

    [Bind] readonly Node activeObject = null!;
    [Bind("activeObject/activityObject")] readonly Node activityObject = null!;
    [Bind("activeObject/btn_unfold")] readonly Button btn_unfold = null!;
    [Bind("activeObject/btn_unfold/body")] readonly Node body = null!;

    bool isUnfold;

    DragAndAdsorb dragAndAdsorb => field ??= GetComponent<DragAndAdsorb>()!;

    protected override void OnCreated()
    {
        activeObject.SetActive(false);
        Bind(btn_unfold, () => Tween(true));
        dragAndAdsorb.OnDirectionChanged.Add(OnDirectionChanged);
        dragAndAdsorb.checkOtherPosition = static () => UIManager.Inst.GetUI(UIDataMgr.UIRoomMinify)?.Node.FindBelow("floating")?.Position;
        Hear<List<HomeActivityInfoModel>?>(VornaSwaggerProtocal.HomeActivityModels, _ => Refresh(true));
        Hear<List<H5ActivityRedDotModel>?>(VornaSwaggerProtocal.H5ActivityRedPoint, _ => Refresh(true));
        Hear(EventEnum.RoomAllBeginDrag, () => Tween(false));
    }

    protected override void OnEnabled() => Refresh(false);

    /// <summary>The same as in the hall.</summary>
    static bool HasNews => ActivityLogic.Inst.LogicData.GetActiveActivities()?.Exists(static activity => ActivityLogic.Inst.GetH5State(activity.id)) == true;

    /// <summary>It is there only while an event has something new.</summary>
    public void Refresh(bool forceUpdate) => RoomLogic.Inst.RequestRoomActivityActive(this, forceUpdate, reply =>
    {
        activeObject.SetActive(reply is { Visible: true } && HasNews);
        ShowFold();
    });

    void OnDirectionChanged(DragAndAdsorb.Direction side)
    {
        body.Scale = new Vector2(side == DragAndAdsorb.Direction.Right ? -1 : 1, 1);
        Tween(isUnfold);
    }

    public void Tween(bool state)
    {
        isUnfold = state;
        ShowFold();
        activeObject.KillTweens();
        if (dragAndAdsorb.direction is var side && side != DragAndAdsorb.Direction.None)
            activeObject.MoveTo(new Vector2(state ? 0 : side == DragAndAdsorb.Direction.Right ? Away : -Away, 0), FoldTime).With(Eases.OutCubic);
    }

    void ShowFold()
    {
        btn_unfold.Node.SetActive(!isUnfold);
        activityObject.SetActive(isUnfold);
    }
}

/// <summary>The way to new events that stays in its place.</summary>
public sealed class RoomFixedActivityDisplay : BaseBehaviour
{
    [Bind] readonly Button activeObject = null!;

    protected override void OnCreated()
    {
        activeObject.Node.SetActive(false);
        Bind(activeObject, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS));
        Hear<List<HomeActivityInfoModel>?>(VornaSwaggerProtocal.HomeActivityModels, _ => Refresh(true));
        Hear<List<H5ActivityRedDotModel>?>(VornaSwaggerProtocal.H5ActivityRedPoint, _ => Refresh(true));
    }

    protected override void OnEnabled() => Refresh(false);

    public void Refresh(bool forceUpdate) => RoomLogic.Inst.RequestRoomActivityActive(this, forceUpdate,
        reply => activeObject.Node.SetActive(reply is { Visible: true } && ActivityLogic.Inst.HasEventH5Red()));
}
