using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// The stake, and what can be won with it.
public sealed partial class UISelectLudoPublic
{
    const float TurnTime = 0.18f;

    readonly StakeSelection stakes = new();

    [Bind("Bets")] readonly Node m_bets = null!;
    [Bind("Bets/Reduce")] readonly Button m_btnReduce = null!;
    [Bind("Bets/Add")] readonly Button m_btnAdd = null!;
    [Bind("Bets/Golds")] readonly RollingMoney m_txtBet = null!;
    [Bind("node_button/Start")] readonly RollingMoney startPrice = null!;
    [Bind("node_button/Start")] readonly Image startFace = null!;

    [Bind("Bets/shut")] readonly Button shut = null!;
    [Bind("Bets/prizes")] readonly Button prizes = null!;
    [Bind("Bets/prizes/title")] readonly Text prizeTitle = null!;
    [Bind("Bets/prizes")] readonly RollingMoney firstPrize = null!;
    [Bind("Bets/prizeList")] readonly Node prizeList = null!;
    [Bind] readonly Node[] places = null!;
    [Bind("Bets/chest")] readonly Button chest = null!;
    [Bind("Bets/chestList")] readonly Node chestList = null!;

    void InitStakes()
    {
        Bind(m_btnAdd, () => OnStep(PlayerData.Inst.CostMoney(MoneyType.GOLD, stakes.NextBet, LackCurrencyTip.Toast) && stakes.Add()));
        Bind(m_btnReduce, () => OnStep(stakes.Reduce()));
        Bind(shut, ShutLists);
        Bind(prizes, () => Turn(prizes, prizeList));
        Bind(chest, OnChestDown);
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
        startFace.Style = stakes.IsOpenTo(PlayerData.Inst.gold) ? "btn saffron" : "btn grey";
        (m_btnAdd.Interactable, m_btnReduce.Interactable) = (stakes.CanAdd, stakes.CanReduce);
        ShowPrizes();
        OnLdActivityRes(LdActivityLogic.Inst.ActivityConfig.Value);
    }

    // What can be won

    void ShowPrizes()
    {
        var won = GameData.Inst.GetRankInfo(playerNum, (long)stakes.bet * playerNum);
        prizeTitle.Key = IsTeam ? "match_winners_get" : won.Count == 1 ? "match_winner_gets" : "match_first_gets";
        firstPrize.Show(won[0]);
        for (var i = 0; i < places.Length; i++)
        {
            places[i].SetActive(i < won.Count);
            if (i < won.Count)
                places[i].Find("prize")!.GetComponent<Text>()!.Content = RollingMoney.Write(won[i]);
        }
    }

    void OnChestDown()
    {
        if (Game.GameHallMgr.Inst?.MiniModeMgr?.GetSkinChest((int)GameID.LUDO, stakes.bet, false) is { Count: > 0 })
            Turn(chest, chestList);
        else
            UIManager.Inst.NotOpenYet();
    }

    void Turn(Button opener, Node list)
    {
        var isOpen = !list.ActiveSelf;
        list.KillTweens();
        list.SetActive(isOpen);
        if (isOpen)
        {
            list.Scale = new Vector2(0.86f);
            list.ScaleTo(1, ArriveTime).With(Eases.OutBack);
        }
        opener.Node.Find("open")!.SetActive(isOpen);
        opener.Node.Find("shut")!.SetActive(!isOpen);
        var caret = opener.Node.Find("caret")!;
        caret.KillTweens();
        caret.TurnTo(isOpen ? 180 : 0, TurnTime);
        shut.Node.SetActive(prizeList.ActiveSelf || chestList.ActiveSelf);
    }

    void ShutLists()
    {
        if (prizeList.ActiveSelf)
            Turn(prizes, prizeList);
        if (chestList.ActiveSelf)
            Turn(chest, chestList);
    }
}
