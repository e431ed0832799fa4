using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A hosted round of bingo as others see it. Not all of its seats fit side by side.</summary>
public sealed class UIVipBingoRoomItem : HostedRow
{
    /// <summary>The first seat of the second half.</summary>
    const int SecondHalf = 4;

    [Bind("top/bet")] readonly Text m_bet = null!;
    [Bind("top/hard")] readonly HardStars hard = null!;
    [Bind("prize/rank")] readonly Text m_winmony = null!;
    [Bind("facts/cards")] readonly Text m_bingo = null!;
    [Bind("facts/players")] readonly Text m_number = null!;
    [Bind("player")] readonly Node player = null!;
    [Bind("more")] readonly Button m_rightBtn = null!;
    [Bind("more/icon")] readonly Node arrow = null!;

    int first;

    protected override void OnCreated() => m_rightBtn.onClick.Add(() =>
    {
        first = first == 0 ? SecondHalf : 0;
        ShowSeats();
    });

    protected override void Show(VipRoomData info)
    {
        m_bet.Content = RollingMoney.Write(info.gamePay);
        hard.Show(info.Degree);
        m_winmony.Content = RollingMoney.Write(info.rank1Coin);
        m_bingo.Content = VipMyBingoRoom.WriteCards(info);
        m_number.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_players"), info.Players.Count, info.maxPlayerNum);
        first = info.Players.Count > player.Children.Count ? SecondHalf : 0;
        ShowSeats();
    }

    void ShowSeats()
    {
        arrow.Scale = new Vector2(first == 0 ? 1 : -1, 1);
        foreach (var (index, seat) in player.Children.Index())
            seat.GetComponent<UIVipBingoRoomPlayerItem>()!.SetInfo(m_roomData, m_roomData.Players.ElementAtOrDefault(first + index), first + index + 1, isOwn: false);
    }
}
