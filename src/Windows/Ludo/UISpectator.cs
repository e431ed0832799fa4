using Vorna.Engine;

namespace Vorna;

/// <summary>Who watches the game.</summary>
public sealed class UISpectator : PopupUIBase
{
    [Bind] readonly Node nodeScroll = null!;
    [Bind("NoPeople")] readonly Node placeholder = null!;

    protected override void RegisterEvents() => Hear(EventManager.Inst.OnUpdateSpectators, SetBasicInfos);

    protected override void UpdateInfo() => SetBasicInfos();

    void SetBasicInfos()
    {
        var watching = LDGameManager.Inst.InSitePlayers.Values.Where(static player => player.SitId == LDConfig.InvaildSitId && player.ShowInfo != null).ToList();
        nodeScroll.AddChildsMtp(nodeScroll[0], watching, static (row, player, _) => row.GetComponent<SpectatorItem>()!.SetBasicInfos(player.ShowInfo!), 1);
        placeholder.SetActive(watching.Count == 0);
    }
}
