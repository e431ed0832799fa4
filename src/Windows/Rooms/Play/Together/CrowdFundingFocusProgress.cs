using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How far the chosen gift has come that many give together. A tap shows who has helped.</summary>
public sealed class CrowdFundingFocusProgress : BaseBehaviour
{
    [Bind] readonly Image bar = null!;
    [Bind] readonly Image imgGift = null!;
    [Bind] readonly Text txtProgress = null!;

    long gift;
    int most;

    protected override void OnCreated() => Bind(GetComponent<Button>(), () => UIHelper.ShowInRoom(UIDataMgr.UICrowdFundingList.With(gift)));

    protected override void OnEnabled() => Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => RefreshView());

    /// <param name="chosen">Hidden for any other gift.</param>
    public void Load(Prop? chosen)
    {
        Node.SetActive(chosen is { IsCrowdFund: > 0 });
        if (chosen is not { IsCrowdFund: > 0 })
            return;
        (gift, most) = (chosen.Id, chosen.CrowdNum);
        imgGift.LoadUrl(chosen.Icon);
        RefreshView();
    }

    void RefreshView()
    {
        var ball = CrowdFundingLogic.Inst.Find(gift);
        var (progress, total) = (ball?.Progress ?? 0, ball?.Total ?? most);
        txtProgress.Content = $"{progress}/{total}";
        bar.FillAmount = total == 0 ? 0 : (float)progress / total;
    }
}
