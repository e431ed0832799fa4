using System.Globalization;
using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

// The end of a round: the cards turn, and the chips fly to whom they belong. Who comes late sees what is still to come.
public sealed partial class UIGambling
{
    const float LeakPokerTime = 0.4f, DrawTableTime = 1, ChipGap = 0.05f, AllChips = 0.8f, AmountTime = 1.3f;
    const int TurnedBy = 500, LitBy = 900, PaidBy = 4900, ManyChips = 16, NumberPadding = 20;

    const float BoxFlight = 0.3f, BoxTime = 2, BelowCards = 40;

    const string LuckyBox = "Blueprints/UI/Gambling/Game/vfx_lucky_box";

    void Settle(MiniBetGameRoomData data, bool turnRound)
    {
        isSettling = true;
        var steps = Tweens.Sequence();
        steps.IsUnscaled = true;
        steps.Named(Settling).Then(() =>
        {
            isSettling = false;
            ShowGold();
            ShowDealerMoney(data);
            ShowJackpot(data.luckMoney);
        });
        var passed = TimeHelper.ServerMilliseconds - data.gameStatus.startTime;
        var tables = data.carTables.OrderBy(static table => table.Area).ToArray();
        var areas = tables.Where(static table => table.Area != AreaFlagEnum.Dealer).ToLookup(static table => table.Win == 1, table => places[table.Area]);

        TurnCards(steps, tables, isAnimated: turnRound || passed <= TurnedBy);
        foreach (var table in tables)
        {
            if (passed > LitBy)
                Light(table);
            else
                steps.Call(() => Light(table, withSound: true)).Pause(DrawTableTime);
        }
        var end = PaidBy;
        if (passed <= PaidBy)
            end += Pay(steps, [.. areas[true]], [.. areas[false]]);
        else
            ClearChips();
        if (data.Result is { } result)
            Celebrate(steps, result, end, passed);
    }

    void TurnCards(Sequence steps, CarTable[] tables, bool isAnimated)
    {
        foreach (var table in tables)
        {
            if (isAnimated)
                pokerWidgets[table.Area].LeadPoker(table);
            else
                pokerWidgets[table.Area].UpdatePoker(table.Pokers);
        }
        if (!isAnimated)
            return;
        steps.Pause(LeakPokerTime);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingShowCard);
    }

    void Light(CarTable table, bool withSound = false)
    {
        pokerWidgets[table.Area].SetHightlight(table);
        places.GetValueOrDefault(table.Area)?.ShowWin(table.Win);
        if (withSound && table.Area != AreaFlagEnum.Dealer && table.Win == 1)
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingGetAward);
    }

    void ClearChips()
    {
        chipMoveJobManager.ClearJobSystem(false);
        foreach (var place in places.Values)
            place.Release();
    }

    // Chips

    /// <summary>What is lost goes to the dealer, he pays the others, and they take it. Says how many milliseconds that is counted for.</summary>
    int Pay(Sequence steps, GamblingPlaceWidget[] won, GamblingPlaceWidget[] lost)
    {
        var time = 0;
        if (Most(lost) is > 0 and var gone)
        {
            var pause = Math.Min(gone * ChipGap, AllChips) + 0.3f;
            steps.Call(() => Fly(lost, complete: true, (place, sound) => place.ChipsFly2Host(hostSeat.GetHeadPos, sound))).Pause(pause);
            time += (int)(pause * 1000);
        }
        if (Most(won) is > 0 and var paid)
        {
            var pause = Math.Min(paid * ChipGap, AllChips);
            steps.Call(() => Fly(won, complete: true, (place, sound) => place.ChipsFly2Place(hostSeat.GetHeadPos, sound))).Pause(pause + 0.3f);
            steps.Call(() => Fly(won, complete: true, (place, sound) => place.ChipsFly2Players(SeatPlaceOf, sound))).Pause(Math.Min(2 * pause, AllChips) + 0.3f);
            time += 3000;
        }
        return time;
    }

    static int Most(GamblingPlaceWidget[] fields) => fields.Select(static place => place.GetChipCount).DefaultIfEmpty().Max();

    Vector2 SeatPlaceOf(int player) => SeatOf(player)?.GetHeadPos ?? btn_players.Node.Position;

    /// <summary>Many chips have one sound together.</summary>
    void Fly(GamblingPlaceWidget[] fields, bool complete, Action<GamblingPlaceWidget, bool> fly)
    {
        chipMoveJobManager.ClearJobSystem(complete);
        var isMany = Most(fields) > ManyChips;
        if (isMany)
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingChipsMove);
        foreach (var place in fields)
            fly(place, !isMany);
    }

    // People

    void Celebrate(Sequence steps, GameResult result, int end, long passed)
    {
        if (end >= passed && result.Players.Count > 0)
        {
            steps.Call(() => ShowAmounts(result.Players)).Pause(1.1f);
            end += 1100;
        }
        if (result.Winner is { } winner)
        {
            if (end >= passed)
                steps.Call(() =>
                {
                    (result.isBigWinner ? vfxBigWinner : vfxWinner).Show(winner);
                    MusicManager.Inst.PlaySoundCleverly(result.isBigWinner ? SoundDefine.GamblingShowSuperWin : SoundDefine.GamblingShowWin);
                    Speak(result.isBigWinner ? "super_winner" : "big_winner");
                }).Pause(3);
            end += 3000;
        }
        if (end < passed || result.luckyWinner is not { } lucky)
            return;
        if (result.luckyAreas.Count > 0)
        {
            steps.Call(() => ShareJackpot(result)).Pause(1);
            steps.Call(() => ShowAmounts(result.luckyPlayers)).Pause(0.7f);
        }
        steps.Call(() =>
        {
            vfxStarPlayer.Show(lucky);
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingShowLucky);
            Speak("lucky_star");
        }).Pause(GamblingStarPlayer.Length);
    }

    /// <summary>A box flies from the jackpot to each field that has won a part of it.</summary>
    void ShareJackpot(GameResult result)
    {
        ShowJackpot(result.luckyMoneyResult);
        foreach (var area in result.luckyAreas)
            if (places.TryGetValue(area, out var place))
                VFXController.Trigger(node_num, new VFXConfig
                {
                    res = LuckyBox,
                    Duration = BoxTime,
                    position = txtJackpot.Node.Position,
                    isWorldPosition = true,
                    startPlay = box =>
                    {
                        FadeAfter(box, BoxTime);
                        box.MoveWorldTo(place.Node.LocalToWorld(place.Node.Rect.Centre - new Vector2(0, BelowCards)), BoxFlight);
                        box.Scale = new Vector2(0.4f);
                        box.ScaleTo(1, BoxFlight).With(Eases.OutBack);
                    },
                }, this);
    }

    /// <summary>What each of those who can be seen has won or lost rises from his seat.</summary>
    void ShowAmounts(List<ResultPlayer> players)
    {
        foreach (var player in players.GroupBy(static player => player.Idx))
            if (SeatOf(player.Key) is { } seat && player.Sum(static part => part.Money) is not 0 and var sum)
                ShowAmount(seat.GetHeadPos, sum);
    }

    void ShowAmount(Vector2 at, long sum) => VFXController.Trigger(node_num, new VFXConfig
    {
        res = AssetDefine.GamblingNumber,
        Duration = AmountTime,
        position = at,
        isWorldPosition = true,
        startPlay = number =>
        {
            var text = number.GetComponentInChildren<Text>(true)!;
            text.Content = sum > 0 ? $"+{Write(sum)}" : Write(sum);
            text.Gradient = sum > 0 ? "text-gold" : "";
            text.Color = StyleSheet.Colour(sum > 0 ? "white" : "stone");
            var room = node_num.Size.X / 2 - text.PreferredWidth / 2 - NumberPadding;
            number.AnchoredPosition = number.AnchoredPosition with { X = Math.Clamp(number.AnchoredPosition.X, -room, room) };
            FadeAfter(number, AmountTime);
            number.MoveTo(number.AnchoredPosition + new Vector2(0, 70), AmountTime * 0.6f).With(Eases.OutBack);
        },
    }, this);

    static void FadeAfter(Node shown, float seconds) =>
        WindowMotion.Fade(shown.GetOrAddComponent<AlphaGroup>(), 1, 0, WindowMotion.LeaveTime).After(seconds - WindowMotion.LeaveTime);

    static string Write(long sum) => sum.ToString("N0", CultureInfo.InvariantCulture);
}
