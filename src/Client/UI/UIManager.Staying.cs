namespace Vorna;

// Whoever would lose something by going elsewhere stays where he is.
public sealed partial class UIManager
{
    /// <summary>Whoever talks from a table would lose his game by going elsewhere. Then he is told that he still plays.</summary>
    public bool StaysAtTable()
    {
        const int StillPlays = 20001;
        var hasNothingToLose = LDGameManager.Inst.IsWatching || ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss);
        if (hasNothingToLose || !IsAtTable)
            return false;
        ToastSocketError(StillPlays);
        return true;
    }

    bool IsAtTable => ExistUIs(UIKind.Table) || pagesBehind.Exists(static page => page.Opening.Data.Is(UIKind.Table));

    /// <summary>It is open, also behind another page.</summary>
    internal bool IsAt(UIData table) => ExistUI(table) || IsCovered(table);

    /// <summary>He waits with friends for a game. A team ends with the line, of which its page hears only when it is seen again.</summary>
    internal bool IsWithFriends => IsAt(UIDataMgr.UIPrivateMatching) || IsAt(UIDataMgr.UITeamReady) && GameData.Inst.Team != null;

    /// <summary>Whoever waits with friends for a game, also behind another page, would not find back to them from the hall. Then he is told that he sits at a table.</summary>
    public bool StaysWithFriends()
    {
        if (!IsWithFriends)
            return false;
        ToastByID("ids_toast_viproom4");
        return true;
    }
}
