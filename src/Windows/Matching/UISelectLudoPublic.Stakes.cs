using Vorna.Engine;

namespace Vorna;

// The stake, and what can be won with it.
public sealed partial class UISelectLudoPublic
{
    readonly StakeSelection stakes = new();

    [Bind("Bets")] readonly Node m_bets = null!;
    [Bind("Bets/Reduce")] readonly Button m_btnReduce = null!;
    [Bind("Bets/Add")] readonly Button m_btnAdd = null!;
    [Bind("Bets/Golds")] readonly RollingMoney m_txtBet = null!;
    [Bind("node_button/Start")] readonly RollingMoney startPrice = null!;
    [Bind("node_button/Start")] readonly Image startFace = null!;

    [Bind("Bets/rewards")] readonly LdGameRewardInfo rewards = null!;

    void InitStakes()
    {
        Bind(m_btnAdd, () => OnStep(stakes.Add()));
        Bind(m_btnReduce, () => OnStep(stakes.Reduce()));
    }

    void ChooseStakes()
    {
        var only = playType == SelectLudoType.NewTEAMUP ? LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig?.modeConfig?.Bets : null;
        stakes.Choose(playType, gameType, PlayerData.Inst.gold, only);
        ShowStake();
    }

    void OnStep(bool hasMoved)
    {
        if (!hasMoved)
            return;
        ShowStake();
        TellDegree(true);
    }

    void ShowStake()
    {
        m_txtBet.Show(stakes.bet);
        startPrice.Show(stakes.bet);
        btnPublicStart.About = m_btnQuick.About = m_btnCreateTeam.About = stakes.bet;
        startFace.Style = stakes.IsOpenTo(PlayerData.Inst.gold) ? "btn saffron" : "btn grey";
        (m_btnAdd.Interactable, m_btnReduce.Interactable) = (stakes.CanAdd, stakes.CanReduce);
        OnLdActivityRes(LdActivityLogic.Inst.ActivityConfig.Value);
    }
}
