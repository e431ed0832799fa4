using MiniBetGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Cards
{
    const int Riches = 900_000;

    /// <summary>Somebody comes to the card party, looks round, stakes on hearts and spades, sees who wins, and is the dealer for a round.</summary>
    [Way(InRealTime = true)]
    public static async Task Party(Walker me)
    {
        await me.Go("hall");
        me.Server!.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "a rich aunt", Reason.Welcome, Amount.Coins(Riches)));
        EventManager.Invoke(EventEnum.HallScrollToBingo);
        await me.See("mini games");
        await me.Tap("m_pokerParty");
        await me.See(UIDataMgr.UIGambling);
        await LookRound(me);

        await At(me, GameStatus.GameStart);
        await Stake(me, 1);
        await Stake(me, 1);
        await Stake(me, 0);
        await me.Pause(1);
        me.Keep("chips");
        await At(me, GameStatus.GameResult);
        await me.Pause(0.6f);
        me.Keep("cards turn");
        await me.Pause(5.2f);
        me.Keep("chips fly");
        await me.Pause(1.4f);
        me.Keep("amounts");
        await me.Pause(2);
        me.Keep("winner");

        await BeDealer(me);
    }

    static Task At(Walker me, GameStatus status) => me.Until($"{status}", () =>
    {
        me.Hurry();
        return GamblingLogic.Inst.RoomData?.gameStatus?.Status == status;
    });

    static Task Stake(Walker me, int field) => me.Tap($"field {field}", () => Scene.Find("fields")?.Children[field]);

    static async Task LookRound(Walker me)
    {
        foreach (var (button, window) in ((string, UIData)[])[
            ("btn_players", UIDataMgr.UIGamblingPlayers), ("btn_rank", UIDataMgr.UIGamblingRank), ("btn_history", UIDataMgr.UITrendChart), ("btn_pack", UIDataMgr.UIGamblingPack),
            ("btn_setting", UIDataMgr.UIGamblingSetting), ("btn_chat", UIDataMgr.UILDMsgGambling), ("btn_emoji", UIDataMgr.UILDQuickChatGambling)])
        {
            await me.Tap(button);
            await me.See(window);
            UIManager.Inst.CloseUIForms(window);
            await me.Pause(0.4f);
        }
    }

    static async Task BeDealer(Walker me)
    {
        await me.Tap("btn_bankup");
        await me.See(UIDataMgr.UIGamblingBankupTip);
        await me.Tap("btn_continue");
        await me.Until("his turn as dealer", () =>
        {
            me.Hurry();
            return GamblingLogic.Inst.BankUpInfo.BankUpStatus == BankUpStatus.BankUping;
        });
        // From now on in life: a dealer whose client is silent for ten of the server's seconds has gone.
        await me.Pause(1.5f);
        me.Keep("new dealer");
        await me.Until("his cards", static () => GamblingLogic.Inst.RoomData?.gameStatus?.Status == GameStatus.GameResult);
        await me.Pause(6);
        me.Keep("dealer's round");
        await me.Tap("btn_bankdown");
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Until("the end of his turn", static () => GamblingLogic.Inst.BankUpInfo.BankUpStatus == BankUpStatus.None);
        me.Keep("guest again");
    }
}
