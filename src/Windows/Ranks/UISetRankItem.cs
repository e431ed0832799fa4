using Game.Hall;

namespace Vorna;

/// <summary>What a ranking's lines can do: which places are told, and how the player shows his own to others.</summary>
/// <param name="Last">Places behind it are only "100+"; 0 tells all.</param>
/// <param name="Shared">Up to this place there is something to show.</param>
public readonly record struct UISetRankItem(int Last, ShareType Share, int Shared)
{
    public static UISetRankItem Of(RankBoard board) => board switch
    {
        RankBoard.Global => new(0, ShareType.Gobal, 1000),
        RankBoard.JoyMaker => new(0, ShareType.Amusement, 1000),
        RankBoard.LeagueStar => new(100, ShareType.LeagueStar, 100),
        RankBoard.Activity => new(200, ShareType.None, 0),
        _ => new(100, ShareType.None, 0),
    };

    public string? TextOf(int rank) => rank < 1 ? "–" : Last > 0 && rank > Last ? $"{Last}+" : null;

    public bool CanShare(int rank) => Share != ShareType.None && rank >= 1 && rank <= Shared;

    /// <summary>Shows others the place that the player has.</summary>
    public static void Open(ShareType kind)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (kind, true));
        var (button, id) = kind switch
        {
            ShareType.League => ("rank_share_click", "100552"),
            ShareType.Gobal => ("global_share_click", "100553"),
            ShareType.Amusement => ("amusement_share_click", "100554"),
            _ => ("", ""),
        };
        if (id.Length > 0)
            TrackEventManager.TagClick("share_pop", button, id);
    }
}
