using Vorna.Engine;

namespace Vorna;

/// <summary>What the windows on the way to a team game share.</summary>
public abstract class TeamWindow : WaitingForPlayers
{
    const int NewTeam = 2;

    [Bind("Close")] protected readonly Button m_close = null!;
    [Bind("TeamType/rules")] readonly Text rules = null!;
    [Bind("TeamType/picture")] readonly Image picture = null!;

    protected static int OwnId => PlayerData.Inst.id;

    /// <summary>A team in a race has a picture of its own.</summary>
    protected void ShowTeamType(int teamType)
    {
        rules.Key = teamType == NewTeam ? "race_teams" : "match_two_teams";
        picture.LoadMark(teamType == NewTeam ? MatchLogic.Inst.newTeamConfigData.GetBigUrl() : null);
    }

    /// <summary>Gives the team or the search up.</summary>
    protected abstract void Leave();

    protected override void OnPlaceLost()
    {
        Leave();
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_noNet" });
    }
}
