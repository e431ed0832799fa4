using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>The way to the ranking of the day, with the face of whoever leads it.</summary>
public sealed class SlotMachineRankEntrance : SlotMachinePart
{
    [Bind("head")] readonly HeadInfo imgHead = null!;
    [Bind("pool")] readonly Node poolEntrance = null!;

    /// <summary>Waits until the reels rest: it can be his own face.</summary>
    NotifySlotGameRank? news;

    protected override void OnCreated() => Bind(GetComponent<Button>(), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineRank));

    protected override void OnEnabled()
    {
        Hear<SlotGameShowRankRes?>(Pck.RECREATIONSlotRank, OnRankRes);
        Hear<NotifySlotGameRank?>(Pck.RECREATIONSlotNotifyRank, board => news = board);
    }

    protected override void OnUpdate()
    {
        if (news == null || Controller.State != SlotMachineState.Idle)
            return;
        ShowFirst(news.Users);
        news = null;
    }

    public void Show(SlotMachineModel model)
    {
        news = null;
        Node.SetActive(model.enableRankBoard);
        ShowFirst(model.Board?.Users);
    }

    void ShowFirst(List<SlotGameUser>? users)
    {
        var first = users?.FirstOrDefault();
        imgHead.Node.SetActive(first != null);
        poolEntrance.SetActive(first == null);
        if (first != null)
            imgHead.Show(first);
    }

    void OnRankRes(SlotGameShowRankRes? reply)
    {
        if (reply?.Code == (int)Code.RECSlotGameRankClosed)
            Node.SetActive(false);
    }
}
