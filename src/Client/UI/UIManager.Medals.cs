namespace Vorna;

public sealed partial class UIManager
{
    /// <summary>The medals of a player. One's own can be worn, and from the ranking there is no way to the ranking.</summary>
    public void ShowUIMedal(int playerId, bool fromMedalRank)
    {
        var isMine = playerId == PlayerData.Inst.id;
        var window = fromMedalRank
            ? isMine ? UIDataMgr.UIMedalMyselfWithOutRank : UIDataMgr.UIMedalWithOutRank
            : isMine ? UIDataMgr.UIMedalMyselfWithRank : UIDataMgr.UIMedal;
        ShowUIForms(window, new UIMedalParam(playerId, fromMedalRank));
    }
}

/// <summary>Whose medals to show, and whether the ranking has asked for them.</summary>
public sealed record UIMedalParam(int playerId, bool fromMedalRank);
