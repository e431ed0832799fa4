using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What a match can bring: coins and a chest. A tap on either opens a list above it. It follows what is chosen to play.</summary>
public class BaseGameRewardInfo : BaseBehaviour
{
    const int NewPlayersChest = 6;
    const float TurnTime = 0.18f, JumpTime = 0.16f;

    [Bind] readonly GameID gameID;
    [Bind] readonly bool vip;
    [Bind] readonly Button coinBtn = null!;
    [Bind] readonly Button boxBtn = null!;
    [Bind] readonly Button shut = null!;
    [Bind] readonly GameCoinDrop coinDrop = null!;
    [Bind] readonly ChestBoxDrop dropList = null!;
    [Bind("coinBtn/title")] readonly Text title = null!;
    [Bind("coinBtn")] readonly RollingMoney coinNumTxt = null!;
    [Bind("boxBtn/picture")] readonly Image imageBox = null!;

    GameType gameMode;
    int pay, number;

    /// <summary>Two win together.</summary>
    public bool IsForTeam { get; set; }

    List<long> Coins => Game.GameHallMgr.Inst?.MiniModeMgr?.GetCoins((int)gameID, pay, number, vip) ?? [];

    protected override void OnCreated()
    {
        coinDrop.OnTurned = () => Turn(coinBtn, coinDrop.IsOpen);
        dropList.OnTurned = () => Turn(boxBtn, dropList.IsOpen);
        Bind(coinBtn, OnCoinDown);
        Bind(boxBtn, OnBoxDown);
        Bind(shut, HideAll);
    }

    protected override void OnEnabled()
    {
        HideAll();
        Hear(EventManager.Inst.SwitchDegree, SwitchDegree);
        Hear<List<GoldCoinSkinChestModel>?>(vip ? VornaSwaggerProtocal.VipGoldCoinSkinChestModels : VornaSwaggerProtocal.GoldCoinSkinChestModels, _ => ShowPrizes());
    }

    protected virtual void SwitchDegree(GameType gameType, int bet, int players, bool playAnima)
    {
        (gameMode, pay, number) = (gameType, bet, players);
        HideAll();
        ShowPrizes();
        ChestBoxLogic.Inst.RequestChestBoxList(vip);
        if (playAnima)
            Jump(imageBox.Node);
    }

    /// <summary>Also when the chests arrive: who opens the page right after the login is here before the hall's managers.</summary>
    void ShowPrizes()
    {
        var coins = Coins;
        title.Key = IsForTeam ? "match_winners_get" : coins.Count > 1 ? "match_first_gets" : "match_winner_gets";
        if (coins.Count > 0)
            coinNumTxt.Show(coins[0]);
        ShowBox();
    }

    void ShowBox()
    {
        if (PlayerData.Inst.newAccountSkinChestModel is { isNewAccountSkinChest: true })
            imageBox.LoadBox(NewPlayersChest);
        else if (ChestBoxLogic.Inst.GetChestBoxInfo(vip).For(gameMode, pay) is { } chest)
            imageBox.LoadBox(chest.chestType);
    }

    static void Jump(Node picture)
    {
        picture.Scale = Vector2.One;
        picture.ScaleTo(1.18f, JumpTime).Repeat(2, backAndForth: true);
    }

    // The lists

    void OnCoinDown()
    {
        if (coinDrop.IsOpen)
            coinDrop.Hide();
        else
            coinDrop.Show(Coins);
    }

    void OnBoxDown()
    {
        if (dropList.IsOpen)
            dropList.Hide();
        else
            dropList.Show(gameMode, pay, vip);
    }

    void HideAll()
    {
        coinDrop.Hide();
        dropList.Hide();
    }

    void Turn(Button opener, bool isOpen)
    {
        shut.Node.SetActive(coinDrop.IsOpen || dropList.IsOpen);
        if (opener.Node.Find("open")!.ActiveSelf == isOpen)
            return;
        opener.Node.Find("open")!.SetActive(isOpen);
        opener.Node.Find("shut")!.SetActive(!isOpen);
        var caret = opener.Node.Find("caret")!;
        caret.TurnTo(isOpen ? 180 : 0, TurnTime);
    }
}

/// <summary>That of the board game.</summary>
public sealed class LdGameRewardInfo : BaseGameRewardInfo;
