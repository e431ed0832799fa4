using GameHall;
using GameHallV2;
using Net.Message;

namespace Vorna;

// Teams, and the rules that a server turns on for them.
public sealed partial class MatchLogic
{
    public NewTeamConfigCache NewTeamConfig { get; } = new();

    public NewTeamConfigData newTeamConfigData { get; } = new();

    public void CreateTeam(long bets, GameType type, bool isNewTeam) => SendTeam(TeamOp.Create, OwnId, type, team => SetStake(team, bets, isNewTeam));

    public void QuickTeam(long bets, GameType type, bool isNewTeam) => SendTeam(TeamOp.Quick, OwnId, type, team => SetStake(team, bets, isNewTeam));

    public void CancelTeam(int idx, string teamCode, GameType gameType, int teamType) => SendTeam(TeamOp.Dissolve, idx, gameType, team => SetTeam(team, teamCode, teamType));

    public void JoinTeam(int idx, string teamCode, GameType gameType, int teamType) => SendTeam(TeamOp.Join, idx, gameType, team => SetTeam(team, teamCode, teamType));

    public void LeaveTeam(int idx, string teamCode, GameType gameType, int teamType) => SendTeam(TeamOp.Leave, idx, gameType, team => SetTeam(team, teamCode, teamType));

    public void StartTeamMatch(int idx, string teamCode, GameType type, int teamType) => SendTeam(TeamOp.Search, idx, type, team => SetTeam(team, teamCode, teamType));

    public void InviteFriendsToTeam(int idx, int toId, string teamCode, int gamePay, GameType gameType, int teamType) =>
        SendTeam(TeamOp.Invite, idx, gameType, team =>
        {
            SetTeam(team, teamCode, teamType);
            (team.Idx2, team.gamePay) = (toId, gamePay);
        });

    public void KickOutTeam(int idx, int toId, string teamCode, GameType gameType) =>
        SendTeam(TeamOp.SendOut, idx, gameType, team => (team.Idx2, team.teamCode) = (toId, teamCode));

    public void CancelTeamMatch(int idx, int gamepay, GameType gameType, int teamType) =>
        SendTeam(TeamOp.CancelSearch, idx, gameType, team => (team.gamePay, team.teamType) = (gamepay, teamType));

    public void CancelQuickMatch(int idx, string teamCode, int gamepay, GameGroup gameGroup, int gameID, GameType gameType, int teamType) =>
        SendTeam(TeamOp.CancelQuick, idx, gameType, team =>
        {
            SetTeam(team, teamCode, teamType);
            (team.gamePay, team.gameGroup, team.gameId) = (gamepay, gameGroup, gameID);
        });

    static void SetStake(TeamRequest team, long bets, bool isNewTeam) => (team.gamePay, team.teamType) = ((int)bets, (int)(isNewTeam ? TeamType.New : TeamType.Classic));

    static void SetTeam(TeamRequest team, string teamCode, int teamType) => (team.teamCode, team.teamType) = (teamCode, teamType);

    static void SendTeam(TeamOp operation, int idx, GameType gameType, Action<TeamRequest> complete)
    {
        var team = new TeamRequest { Op = (int)operation, Idx = idx, gameId = (int)GameID.LUDO, gameType = gameType };
        complete(team);
        // A friend waits for him. All else ends with the line, and his own team too.
        if (operation == TeamOp.Join)
            HallNet.Inst.Ask(Command.Team, team, HallNet.Inst.CanShowInvite);
        else
            HallNet.Inst.SendMsg(Command.Team, team);
    }

    // The newer team rules

    public IEnumerable<int> NewRuleTypes => (NewTeamConfig.Value ?? []).Where(config => config.Value).Select(config => config.gameType);

    public bool IsAnyNewTeamRule => NewRuleTypes.Any();

    public bool IsNewTeamRule(GameType gameType) => NewRuleTypes.Contains((int)gameType);

    public bool NeedShowNewTeamRule(GameType gameType) => !HasSeenNewRule && IsNewTeamRule(gameType);

    public bool NeedShowNewTeamRule() => !HasSeenNewRule && IsAnyNewTeamRule;

    static bool HasSeenNewRule => PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_");

    public void RequestNewTeamRuleInfo()
    {
        if (NewTeamConfig.NeedUpdate)
            HallNet.Inst.AskV2(MessageTypeV2.NewTeamModeConfigCmd, new NewTeamModeConfigRequest());
    }

    [HallMessageBody(MessageTypeV2.NewTeamModeConfigCmd, "team rules")]
    void OnNewTeamModeConfigRes(NewTeamModeConfigResponse res)
    {
        if (res.Result != Common.OperateResult.Success)
            return;
        NewTeamConfig.Value = res.Configs;
        newTeamConfigData.resp = res;

        var wasOn = PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_CACHE, false, "_");
        if (IsAnyNewTeamRule && !wasOn)
            PlayerPrefsUtil.DeleteKeyWithID(PPDefine.H5_NEW_RULE_STATUS, "_");
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_CACHE, IsAnyNewTeamRule, "_");
    }
}
