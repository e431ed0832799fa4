using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;
using Text = Vorna.Engine.Text;

namespace ChatRoom;

/// <summary>
/// The wheel of numbers. Everything moves by the clock that all rooms share: who comes late, or comes back, is in step at once. The server is asked for each new round, and for
/// the number when the bets are closed.
/// </summary>
public sealed class UIGuessedNumber : MovePopup
{
    const int LeastTurns = 4;
    const float Tick = 0.1f;
    const float NumbersAt = 247, ShortestTurn = 1.2f, FlyTime = 0.5f, AskAfter = 1, RestTime = 2;

    /// <summary>Chips of one player on one field follow each other so quickly.</summary>
    const float ChipPause = 3;

    const string AskedToday = "Bet";

    static readonly string[] chipColours = ["blue", "green", "red", "plum", "ink"];

    [Bind] readonly Node wheel = null!;
    [Bind] readonly Node numbers = null!;
    [Bind] readonly Text stateText = null!;
    [Bind] readonly Text countDown = null!;
    [Bind("last/lastNumber")] readonly Text text_record = null!;
    [Bind] readonly Image last = null!;
    [Bind] readonly Text text_round = null!;
    [Bind] readonly Node UserRankList = null!;
    [Bind] readonly Node BetList = null!;
    [Bind] readonly Node moneyList = null!;
    [Bind] readonly Text text_balance = null!;
    [Bind] readonly Text text_add = null!;
    [Bind] readonly Text hint = null!;
    [Bind] readonly Node WinObject = null!;
    [Bind] readonly Text text_winCount = null!;
    [Bind] readonly Button btn_winOK = null!;
    [Bind] readonly Node moneyEffect = null!;
    [Bind] readonly Node effectNode = null!;
    [Bind] readonly Button Record = null!;
    [Bind("Record/lastNumbers")] readonly Node lastNumbers = null!;
    [Bind] readonly Button btn_empty = null!;
    [Bind] readonly Button btn_minimizeRoom = null!;
    [Bind] readonly Button btn_top5 = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_rank = null!;
    [Bind] readonly Button btn_record = null!;
    [Bind] readonly Button btn_lotteryRecord = null!;

    int chip;
    long shown = -1;
    GuessGameState? phase;
    GuessGameLotteryResultRes? result;

    static GuessedNumberLogic Logic => GuessedNumberLogic.Inst;

    static GuessedNumberData Data => Logic.LogicData;

    static string Plain(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    bool IsTurning => phase is GuessGameState.Step2 or GuessGameState.Step3;

    bool IsWithoutBets => Data.GameMode.Value is { } game && game.bureauId == shown && game.Areas.TrueForAll(static area => area.totalBetDiamond == 0);

    protected override void InitComponent()
    {
        // A tap beside it must not take what comes from him. The room's own button shines through there, and works.
        Bind(btn_empty, () =>
        {
            if (!IsTurning || WindowMotion.IsShown(Record.Node))
                GoBack();
        }, clear: true);
        Bind(btn_minimizeRoom, () =>
        {
            CloseUIForm();
            if (IsTurning)
                RoomCloseGroup.Quit();
        });
        Bind(btn_top5, static () => UIHelper.ShowInRoom(UIDataMgr.UIGuessedNumberRank));
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.GuessedNumber)));
        Bind(btn_rank, static () => UIHelper.ShowInRoom(UIDataMgr.UIGuessedNumberRank));
        Bind(btn_record, static () => UIHelper.ShowInRoom(UIDataMgr.UIGuessedNumberGameRecord));
        Bind(btn_lotteryRecord, GuessedNumberLogic.RequestLotteryHistory);
        Bind(Record, () => WindowMotion.Show(Record.Node, false));
        Bind(btn_winOK, () => WindowMotion.Show(WinObject, false));
        numbers.ShowRows([.. GuessWheel.Order.Index()], static (node, number) =>
        {
            var angle = number.Index * MathF.Tau / GuessWheel.Numbers;
            node.AnchoredPosition = new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * NumbersAt;
            node.Angle = -angle * 180 / MathF.PI;
            node.GetComponent<Text>()!.Content = Plain(number.Item);
        });
        moneyList.ShowRows([.. GuessWheel.Chips.Index()], (node, money) =>
        {
            node.FindBelow("chip")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Look/chip-{chipColours[money.Index]}");
            node.GetComponentInChildren<Text>()!.Content = Short(money.Item);
            Bind(node.GetComponent<Button>(), () => Choose(money.Index));
        });
    }

    static string Short(int money) => money >= 1000 ? $"{money / 1000}K" : Plain(money);

    protected override void RegisterEvents()
    {
        Hear(Data.GameMode, Refresh);
        Hear(Data.LotteryResult, Take);
        Hear(Data.Histories, ShowLast);
        Every(0, Tick, FollowClock);
        Hear<NotifyGameBet>(Enums.Pck.RecreationGuessNotifyBet, OnBet);
        Hear(EventManager.Inst.moneyChanged, (_, _) => ShowBalance());
        Hear(EventManager.Inst.OnRoomLoginSuccess, _ => GuessedNumberLogic.RequestGame());
        Hear(EventManager.Inst.onApplicationResume, _ => shown = -1);
    }

    protected override void UpdateInfo()
    {
        (shown, phase, result) = (-1, null, null);
        Record.Node.SetActive(false);
        text_add.Node.SetActive(false);
        WinObject.SetActive(false);
        Choose(chip);
        ShowBalance();
    }

    protected override void BeforeHide() => GuessedNumberLogic.LookAway();

    void Choose(int index)
    {
        chip = index;
        foreach (var (place, node) in moneyList.Children.Index())
        {
            node.FindBelow("chosen")!.SetActive(place == index);
            node.FindBelow("chip")!.ScaleTo(place == index ? 1.2f : 1, 0.15f);
        }
    }

    // The clock

    void FollowClock()
    {
        var time = TimeHelper.ServerMilliseconds;
        if (GuessWheel.RoundAt(time) is var round && round != shown)
        {
            (shown, result) = (round, null);
            GuessedNumberLogic.RequestGame();
        }
        var (now, left) = GuessWheel.PhaseAt(time);
        if (now == GuessGameState.Step1 || now == GuessGameState.Step5)
            countDown.Content = Plain(left);
        if (now == phase)
            return;
        phase = now;
        ShowPhase(now);
    }

    void ShowPhase(GuessGameState now)
    {
        stateText.Content = Say(now switch { GuessGameState.Step1 => "gn_place", GuessGameState.Step4 => "gn_came", GuessGameState.Step5 => "gn_next", _ => "gn_turns" });
        hint.Content = Say(now == GuessGameState.Step1 ? "gn_hint" : now == GuessGameState.Step4 && IsWithoutBets ? "gn_nobody" : "gn_closed");
        countDown.Node.Scale = Vector2.One;
        // Too late for whoever still thinks about his bet.
        if (now != GuessGameState.Step1)
            EventManager.Inst.CloseYesAndNoUI.Invoke(AskedToday);
        if (now is GuessGameState.Step2 or GuessGameState.Step3)
        {
            countDown.Content = "…";
            AskResult();
        }
        if (now == GuessGameState.Step4)
        {
            WindowMotion.Show(WinObject, false);
            AskResult();
            Settle();
        }
        if (now == GuessGameState.Step1)
            foreach (var field in BetList.Children)
                field.Find("won")!.SetActive(false);
    }

    /// <summary>Until it is there.</summary>
    void AskResult()
    {
        if (result != null || phase is null or GuessGameState.Step1 or GuessGameState.Step5)
            return;
        GuessedNumberLogic.RequestLotteryResult(shown);
        AfterIfSeen(AskAfter, AskResult);
    }

    /// <summary>The wheel turns until the clock says that it stops.</summary>
    void Take(GuessGameLotteryResultRes? res)
    {
        if (res == null || res.bureauId != shown || result != null)
            return;
        result = res;
        var left = (GuessWheel.BeginOf(shown) + GuessWheel.StopsAfter * GuessWheel.Second - TimeHelper.ServerMilliseconds) / (float)GuessWheel.Second;
        var end = Array.IndexOf(GuessWheel.Order, res.Result.Number) * 360f / GuessWheel.Numbers;
        wheel.KillTweens();
        if (left < ShortestTurn)
        {
            wheel.Angle = end;
            if (phase == GuessGameState.Step4)
                Settle();
            return;
        }
        var from = wheel.Angle % 360;
        Tweens.Value(from, end + 360 * LeastTurns + (end < from ? 360 : 0), left, angle => wheel.Angle = angle).With(Eases.OutCubic).On(wheel).Then(() => wheel.Angle = end);
    }

    void Settle()
    {
        if (result == null)
            return;
        countDown.Content = Plain(result.Result.Number);
        countDown.Node.Scale = new Vector2(1.6f);
        countDown.Node.ScaleTo(1, 0.4f).With(Eases.OutBack);
        ShowLastNumber(result.Result);
        foreach (var area in result.Details)
        {
            if (FieldOf(area.areaId) is not { } field)
                continue;
            field.Find("won")!.SetActive(true);
            if (area.isSelfWin)
                Fly(field, text_balance.Node);
            if (area.isOtherWin)
                Fly(field, UserRankList);
        }
        if (result.totalWinDiamond <= 0)
            return;
        text_add.Node.SetActive(true);
        text_add.Content = $"+{Plain(result.totalWinDiamond)}";
        text_add.Node.Scale = default;
        text_add.Node.ScaleTo(1, 0.35f).With(Eases.OutBack);
        text_winCount.Content = Say("gn_you_won", result.totalWinDiamond);
        // It waits there for whoever looked away.
        After(RestTime * 2, () =>
        {
            text_add.Node.SetActive(false);
            WindowMotion.Show(WinObject, true);
        });
        MusicManager.Inst.PlaySoundCleverly("Sound/bingo/gather_diamond");
    }

    // What lies where

    Node? FieldOf(int area) => area is >= 1 and <= GuessWheel.Areas ? BetList.Children.ElementAtOrDefault(area - 1) : null;

    void Refresh(GuessGameModel? game)
    {
        if (game == null)
            return;
        text_round.Content = Say("gn_round", game.currentNo);
        if (phase != GuessGameState.Step4)
            ShowLastNumber(game.lastResult);
        foreach (var area in game.Areas)
            ShowField(area);
        UserRankList.ShowRows([.. game.Top5s.Take(3)], static (node, user) => node.GetComponent<HeadInfo>()!.Show((int)user.userId, user.headUrl));
        ShowBalance();
    }

    void ShowBalance() => text_balance.Content = Plain(PlayerData.Inst.diamond);

    void ShowLastNumber(GameDivision division)
    {
        last.Style = StyleOf(division.Color);
        text_record.Content = Plain(division.Number);
    }

    public static string StyleOf(GameNumberColor colour) => colour switch { GameNumberColor.Red => "btn red", GameNumberColor.Green => "btn green", _ => "btn black" };

    void ShowField(GameBetArea area)
    {
        if (FieldOf(area.areaId) is not { } field)
            return;
        field.Find("text_value")!.GetComponent<Text>()!.Content = GuessedNumberData.Bet(area.areaId);
        field.Find("text_rate")!.GetComponent<Text>()!.Content = $"×{area.rewardMultiple}";
        field.Find("text_pot")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(area.totalBetDiamond);
        field.Find("mine")!.SetActive(area.userBetDiamond > 0);
        field.FindBelow("text_mine")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(area.userBetDiamond);
        var button = field.GetComponent<Button>()!;
        button.About = area.areaId;
        Bind(button, () => Tap(area), clear: true);
    }

    void ShowLast(List<GameDivision>? list)
    {
        if (list == null)
            return;
        WindowMotion.Show(Record.Node, true);
        lastNumbers.ShowRows(list, static (node, division) =>
        {
            node.GetComponent<Image>()!.Style = StyleOf(division.Color);
            node.GetComponentInChildren<Text>()!.Content = Plain(division.Number);
        });
    }

    // Bets

    void Tap(GameBetArea area)
    {
        if (phase != GuessGameState.Step1)
            return;
        var money = GuessWheel.Chips[chip];
        var paysVouchers = GameVoucherManager.Pays(money, GameVoucherManager.Inst.IsGuessNumberOn);
        if (GameVoucherManager.IsAnswered(AskedToday, paysVouchers))
        {
            Logic.RequestBet(area.areaId, money);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            tag = AskedToday,
            title = Say("note"),
            content = GameVoucherManager.WithHint(Say("gn_content1", money, GuessedNumberData.Bet(area.areaId)), paysVouchers),
            yes = Say("confirm"),
            no = Say("cancel"),
            yesStyle = "btn green",
            OnDontPromptAgain = isSet =>
            {
                if (isSet)
                    GameVoucherManager.KeepAnswer(AskedToday, paysVouchers);
            },
            OnYes = () =>
            {
                Logic.RequestBet(area.areaId, money);
                return true;
            },
        });
    }

    void OnBet(NotifyGameBet bet)
    {
        if (Data.GameMode.Value?.Areas.Find(area => area.areaId == bet.areaId) is not { } area || FieldOf(bet.areaId) is not { } field)
            return;
        var isOwn = bet.userId == PlayerData.Inst.id;
        if (isOwn || TimerUtil.CD($"{bet.userId}bet{bet.areaId}", ChipPause))
            Fly(isOwn ? text_balance.Node : UserRankList, field, () => ShowNow(bet.areaId));
        else
            ShowField(area);
    }

    /// <summary>A bet counts once it lies on its field. A new round may have begun meanwhile.</summary>
    void ShowNow(int field)
    {
        if (Data.GameMode.Value?.Areas.Find(area => area.areaId == field) is { } area)
            ShowField(area);
    }

    void Fly(Node from, Node to, Action? landed = null)
    {
        var flying = effectNode.Children.FirstOrDefault(static node => !node.ActiveSelf) ?? moneyEffect.Copy(effectNode);
        flying.SetActive(true);
        flying.Position = from.LocalToWorld(from.Rect.Centre);
        flying.MoveWorldTo(to.LocalToWorld(to.Rect.Centre), FlyTime).With(Eases.InOutQuad).Then(() =>
        {
            flying.SetActive(false);
            landed?.Invoke();
        });
    }
}
