using Vorna;
using VornaSwagger;

namespace Game.Hall;

/// <summary>The rankings and their notes in the hall.</summary>
public sealed class GameRankMgr
{
    /// <summary>The ranking of the running event.</summary>
    public ActivitySeasonInfoModel? ActivityRankShowData { get; private set; }

    public int IsTip { get; private set; }

    public void Init()
    {
    }

    public void Uninit()
    {
    }

    public void ShowTip()
    {
    }

    public void CloseTip()
    {
    }

    /// <summary>Opens the way to the rankings.</summary>
    public void EnterRankPanel() => UIManager.Inst.ShowUIForms(UIDataMgr.UIRankEnterNew);
}
