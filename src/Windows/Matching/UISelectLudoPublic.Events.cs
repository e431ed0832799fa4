using GameHallV2;
using Vorna.Engine;

namespace Vorna;

// Events and things to find, as marks on the ways to play.
public sealed partial class UISelectLudoPublic
{
    [Bind("Bets/node_LdActivityTip")] readonly Node activityTip = null!;
    [Bind("Bets/teamNote")] readonly Node teamNote = null!;
    [Bind("node_LdActivityTip/Text")] readonly Text textActivityTip = null!;
    [Bind("node_LdActivityTip/RawImage")] readonly Image activityIcon = null!;

    [Bind("newTeam/title")] readonly Text newTeamTitle = null!;
    [Bind("newTeam/picture")] readonly Image newTeamPicture = null!;

    bool IsNewTeam => matchData?.selectType == SelectLudoType.NewTEAMUP;

    void OnLdActivityRes(GameRankConfigResponse? response)
    {
        var config = response?.gameRankConfig;
        newTeamTitle.Key = config?.isOpenNewTeam == true ? "race_teams" : "hall_team_up";
        UpdateActivityTipStatus(config);
        UpdateLudoType(config);

        ModeMarks.Show(toggleHash, config, stakes.bet, hasEvents: playType != SelectLudoType.PRIVATE, isRace: config?.isOpenNewTeam == true == IsNewTeam);
    }

    void UpdateLudoType(GameRankConfig? config)
    {
        if (config == null)
            return;
        if (!config.isOpenNewTeam || !IsNewTeam)
        {
            foreach (var toggle in toggleHash.Values)
                toggle.Node.SetActive(true);
            UpdateGankMode();
            return;
        }
        if (config.modeConfig?.gameTypes is { Length: > 0 } types)
        {
            foreach (var (type, toggle) in toggleHash)
            {
                if (!types.Contains((int)type))
                    toggle.Node.SetActive(false);
            }
        }
        UpdateNewTeamUI();
    }

    void UpdateActivityTipStatus(GameRankConfig? config)
    {
        var isShown = m_bets.ActiveSelf && LdActivityLogic.Inst.IsBetValid(stakes.bet, gameType) && (config?.isOpenNewTeam != true || IsNewTeam);
        activityTip.SetActive(isShown);
        teamNote.SetActive(IsTeam && !isShown);
        if (!isShown)
            return;
        textActivityTip.Content = LdActivityLogic.Inst.GetActivityTips() ?? "";
        ModeMarks.ShowPicture(activityIcon.Node, config?.tipsIconUrl);
    }

    void OnNewTeamRuleRes(NewTeamModeConfigResponse res)
    {
        CheckNewTeamRulePop();
        UpdateNewTeamUI();
    }

    /// <summary>The newer way of playing in teams has a picture of its own, and is explained once.</summary>
    void UpdateNewTeamUI()
    {
        if (!IsNewTeam || MatchLogic.Inst.newTeamConfigData.resp == null)
            return;
        PictureDownloader.Inst.GetRes(MatchLogic.Inst.newTeamConfigData.GetBigUrl(), ResEnum.Pic, newTeamPicture, picture => newTeamPicture.Show(picture.sprite));
        if (PlayerPrefsUtil.HasKeyWithID(PPDefine.NEW_TEAM_RULE_POPPED2, "_"))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.NewTeamUp) { ParamsDict = { ["mode"] = "4" } });
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED2, true, "_");
    }
}
