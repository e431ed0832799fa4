using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The own hosted round of bingo.</summary>
public sealed class VipMyBingoRoom : HostedPanel
{
    /// <summary>So many cards make a round.</summary>
    public const int canStartBingoNumber = 5;

    [Bind("node/top/hard")] readonly HardStars hard = null!;
    [Bind("node/count/text")] readonly Text m_bingos = null!;
    [Bind("node/player")] readonly Node player = null!;
    [Bind("node/least")] readonly Text least = null!;

    UIVipBingoRoomPlayerItem[] seats = [];

    int Cards => CardsOf(roomInfo);

    static int CardsOf(VipRoomData table) => table.Players.Sum(static seat => seat.Cards);

    /// <summary>What is still missing is told only until there are enough.</summary>
    public static string WriteCards(VipRoomData table) =>
        TextFormat.Fill(LocalizationManager.GetLocalizationData(CardsOf(table) < canStartBingoNumber ? "hosted_cards" : "hosted_enough_cards"), CardsOf(table), canStartBingoNumber);

    protected override bool IsBingo => true;

    protected override bool HasStart => true;

    protected override bool CanStart => roomInfo.Players.Count > 1 && Cards >= canStartBingoNumber;

    protected override long FirstPrize => roomInfo.rank1Coin;

    protected override void OnCreated()
    {
        base.OnCreated();
        seats = [.. player.GetComponentsInChildren<UIVipBingoRoomPlayerItem>(withInactive: true)];
    }

    protected override void Show(VipRoomData info)
    {
        hard.Show(info.Degree);
        m_bingos.Content = WriteCards(info);
        least.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_least_cards"), canStartBingoNumber);
        foreach (var (index, seat) in seats.Index())
            seat.SetInfo(info, info.Players.ElementAtOrDefault(index), index + 1, isOwn: true);
    }

    protected override HostedSeat? SeatOf(int idx) => Array.Find(seats, seat => seat.PlayerId == idx);
}
