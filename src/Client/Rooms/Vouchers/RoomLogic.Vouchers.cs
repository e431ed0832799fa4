using Vorna;
using Web;

namespace ChatRoom;

// Tickets for the games of the rooms, and the draws that bring them.
public sealed partial class RoomLogic
{
    static GameVoucherManager Vouchers => GameVoucherManager.Inst;

    public static void GameTicker(Action<RespGameTicket>? success) =>
        Ask<ReqGameTicket, RespGameTicket>(RoomApiProtocal.game_ticket, new ReqGameTicket()).Then(reply =>
        {
            Vouchers.value = reply.GameTickets;
            Vouchers.BingoLotteryOn = reply.BingoLotteryOn == RespGameTicket.Status.On;
            Vouchers.IsGuessNumberOn = reply.GuessGameOn == RespGameTicket.Status.On;
            Vouchers.FruitPartyOn = reply.FruitPartyOn == RespGameTicket.Status.On;
            success?.Invoke(reply);
        });

    public static void LotteryMainPage(Action<RespLotteryMainPage>? success, Action<int>? fail) =>
        Ask<ReqLotteryMainPage, RespLotteryMainPage>(RoomApiProtocal.lottery_main_page, new ReqLotteryMainPage()).Then(reply => success?.Invoke(reply)).Catch(refusal => fail?.Invoke(CodeOf(refusal)));

    public static void DailyLottery(Action<RespDailyLottery>? success) =>
        Ask<ReqDailyLottery, RespDailyLottery>(RoomApiProtocal.lottery_daily, new ReqDailyLottery()).Then(reply => success?.Invoke(reply));

    public static void LotteryTakeAward(ReqLotteryTakeAward req, Action<RespLotteryTakeAward>? success, Action? fail) =>
        Ask<ReqLotteryTakeAward, RespLotteryTakeAward>(RoomApiProtocal.lottery_take_award, req).Then(reply =>
        {
            success?.Invoke(reply);
            EventManager.Invoke(EventEnum.UpdateVoucher);
        }).Catch(_ => fail?.Invoke());

    public static void LotteryProgressive(Action<RespLotteryProgressive>? success) =>
        Ask<ReqLotteryProgressive, RespLotteryProgressive>(RoomApiProtocal.lottery_progressive, new ReqLotteryProgressive()).Then(reply => success?.Invoke(reply));

    public static void LotteryWeekly(Action<RespLotteryWeekly>? success) =>
        Ask<ReqLotteryWeekly, RespLotteryWeekly>(RoomApiProtocal.lottery_weekly, new ReqLotteryWeekly()).Then(reply => success?.Invoke(reply));

    public static void LotteryDividend(Action<RespLotteryDividend>? success) =>
        Ask<ReqLotteryDividend, RespLotteryDividend>(RoomApiProtocal.lottery_dividend, new ReqLotteryDividend()).Then(reply => success?.Invoke(reply));

    public static void LotteryConfig(Action<RespLotteryConfig>? success) =>
        Ask<ReqLotteryConfig, RespLotteryConfig>(RoomApiProtocal.lottery_config, new ReqLotteryConfig()).Then(reply =>
        {
            (Vouchers.LotteryOpen, Vouchers.SwitchLists) = (reply.LotteryOpen, reply.SwitchLists);
            success?.Invoke(reply);
        });
}
