using System.Globalization;
using System.Text.Json.Serialization;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The player's past draws, and each with its balls and cards.</summary>
public sealed class RoomBingoLotteryHistory : BaseBehaviour
{
    [Bind] readonly List draws = null!;
    [Bind] readonly Button leaveHistory = null!;
    [Bind] readonly Node detail = null!;
    [Bind("detail/drawn")] readonly DrawnCards drawn = null!;
    [Bind("detail/text_id")] readonly Text text_id = null!;
    [Bind("detail/numberList")] readonly Text numberList = null!;
    [Bind("detail/leaveDetail")] readonly Button leaveDetail = null!;

    List<BingoLotteryData>? datas;

    sealed class BallHistory
    {
        public int DoubleNumber;
        public BallItem[] Balls = [];
    }

    sealed class BallItem
    {
        [JsonPropertyName("number")] public int Number;
    }

    protected override void OnCreated()
    {
        Bind(leaveHistory, () => WindowMotion.Lower(Node));
        Bind(leaveDetail, () => WindowMotion.Lower(detail));
        draws.Rows(() => datas, static game => game.GameId, (ListItem row, BingoLotteryData game) =>
        {
            row.Node.Find("text_time")!.GetComponent<Text>()!.Content = TimeHelper.OwnDateTime(game.Timestamp, "dd/MM HH:mm");
            row.Node.Find("text_id")!.GetComponent<Text>()!.Content = RoomBingoHistory.NumberOf($"{game.GameId}");
            row.Node.Find("text_rate")!.GetComponent<Text>()!.Content = $"×{game.TimesShow}";
            row.Node.FindBelow("text_win")!.GetComponent<Text>()!.Content = game.Win.ToString("N0", CultureInfo.InvariantCulture);
            row.GetComponent<Button>().AddClick(() => RoomLogic.Inst.RequestRoomBingoLotteryHistoryDetail(this, game.GameId, reply => Show(game, reply)), true);
        });
    }

    protected override void OnEnabled()
    {
        detail.SetActive(false);
        datas = null;
        draws.Refresh();
        RoomLogic.Inst.RequestRoomBingoLotteryHistory(this, reply =>
        {
            datas = reply.Lists;
            draws.Refresh(fromTop: true);
        });
    }

    void Show(BingoLotteryData game, RespBingoLotteryDetail reply)
    {
        if (JsonText.Read<BallHistory>(reply.Numbers) is not { } balls || JsonText.Read<List<BingoGameCard>>(reply.Cards) is not { } cards)
            return;
        WindowMotion.Raise(detail);
        text_id.Content = RoomBingoHistory.NumberOf($"{reply.GameId}");
        numberList.Content = string.Join("  ", balls.Balls.Select(ball => ball.Number == balls.DoubleNumber ? $"<color=#E03B82>{ball.Number}</color>" : $"{ball.Number}"));
        drawn.Show([.. cards.Select(static card => card.Numbers)], balls.Balls.Select(static ball => ball.Number).ToHashSet(), balls.DoubleNumber, game.Bet);
    }
}
