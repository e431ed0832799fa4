using System.Collections;
using System.Globalization;
using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The table of the card party. It decides nothing: every state comes from <see cref="GamblingLogic"/>, and each status of the round is shown anew from it.
/// </summary>
public sealed partial class UIGambling : MainUIBase
{
    const string Settling = "gambling_settle_id", Jackpots = "jackpot_text_id";
    const int Second = 1000, Alarm = 3000, LastMoment = 500;

    [Bind("top/node_jackpot")] readonly Button btnJackpot = null!;
    [Bind("top/node_jackpot/text")] readonly Text txtJackpot = null!;
    [Bind("top/btn_history")] readonly Button btnHistory = null!;
    [Bind("top/btn_rank")] readonly Button btnRank = null!;
    [Bind("top/btn_pack")] readonly Button btnPack = null!;
    [Bind("top/btn_setting")] readonly Button btnSetting = null!;
    [Bind] readonly Button btn_chat = null!;
    [Bind] readonly Button btn_emoji = null!;
    [Bind] readonly Button btn_players = null!;
    [Bind("btn_players/badge/text")] readonly Text txtOnline = null!;
    [Bind("node_bet/currency")] readonly RollingMoney purse = null!;
    [Bind("node_bet/currency/btn_add")] readonly Button btnCurrency = null!;
    [Bind] readonly Node degree = null!;
    [Bind] readonly Toggle auto = null!;
    [Bind] readonly Node dealing = null!;
    [Bind] readonly Button btn_bankup = null!;
    [Bind] readonly Button btn_bankdown = null!;
    [Bind("btn_bankdown/txt_tip")] readonly Text txtBankDown = null!;
    [Bind] readonly Button btn_cancelqueue = null!;
    [Bind("btn_cancelqueue/txt_tip")] readonly Text txtQueue = null!;
    [Bind] readonly Node toast = null!;
    [Bind("toast/text")] readonly Text txtToast = null!;
    [Bind("toast/count")] readonly Text txtCountDown = null!;
    [Bind] readonly Node clock = null!;
    [Bind("clock/ring")] readonly CountdownRing ring = null!;
    [Bind("clock/text")] readonly Text txtClock = null!;
    [Bind] readonly Node node_num = null!;
    [Bind] readonly GamblingVfxWinner vfxWinner = null!;
    [Bind] readonly GamblingVfxWinner vfxBigWinner = null!;
    [Bind] readonly GamblingStarPlayer vfxStarPlayer = null!;
    [Bind] readonly GamblingNewDealer vfxBankup = null!;
    [Bind] readonly Text txt_bet = null!;
    [Bind] readonly Node dealPoint = null!;
    [Bind("chips")] readonly ChipMoveJobManager chipMoveJobManager = null!;
    [Bind("node_seats")] readonly GamblingPlayerChat gamblingPlayerChat = null!;
    [Bind("host")] readonly GamblingSeatWidget hostSeat = null!;
    [Bind("myself")] readonly GamblingSeatWidget myselfSeat = null!;
    [Bind("lucky")] readonly GamblingSeatWidget luckySeat = null!;
    [Bind] readonly Node rich = null!;
    [Bind] readonly Node fields = null!;
    [Bind] readonly PokerWidget hostPoker = null!;

    readonly Dictionary<SeatEnum, GamblingSeatWidget> seatWidgets = [];

    /// <summary>Who sits where, by his number; the luckiest one is 0.</summary>
    readonly Dictionary<int, MiniBetGame.SeatPlayer> playerInfos = [];

    readonly Dictionary<SeatEnum, MiniBetGame.SeatPlayer> seatPlayerInfos = [];
    readonly Dictionary<AreaFlagEnum, GamblingPlaceWidget> places = [];
    readonly Dictionary<AreaFlagEnum, PokerWidget> pokerWidgets = [];
    readonly MiniBetGame.SeatPlayer mySelfSeatPlayer = new();

    /// <summary>With what he came in: the news of it is still on its way when the window opens with it.</summary>
    MiniBetGameRoomData? shown;

    bool isBanking, isBankingChange, isClockCompleted = true, isSettling;
    long jackpotNum;

    static GamblingLogic Logic => GamblingLogic.Inst;

    public static MiniBetGameRoomData? GameData => Logic.RoomData;

    /// <summary>A chip that is to be shown on its way to a field.</summary>
    public sealed record PlayerBettingInfoNew(Vector2 Pos, Vector2 LuckyPos, DetailBetMoney Detail, bool IsLuckyStar);

    protected override void InitComponent()
    {
        seatWidgets[SeatEnum.OwnSeat] = myselfSeat;
        seatWidgets[SeatEnum.DealerSeat] = hostSeat;
        seatWidgets[SeatEnum.LuckSeat] = luckySeat;
        foreach (var (place, seat) in rich.Children.Index())
            seatWidgets[SeatEnum.RichSeat + place] = seat.GetComponent<GamblingSeatWidget>()!;
        foreach (var (seat, widget) in seatWidgets)
            widget.Init(seat);
        gamblingPlayerChat.Init(seatPlayerInfos, seatWidgets, btn_players.Node, dealing);
        pokerWidgets[AreaFlagEnum.Dealer] = hostPoker;
        foreach (var (place, field) in fields.Children.Index())
        {
            var area = AreaFlagEnum.LeftOne + place;
            var widget = places[area] = field.GetComponent<GamblingPlaceWidget>()!;
            widget.chipJobSystem = chipMoveJobManager;
            pokerWidgets[area] = field.GetComponentInChildren<PokerWidget>(true)!;
            Bind(field.GetComponent<Button>(), () => OnClickArea(area));
        }
        chipMoveJobManager.places = [.. places.Values];
        BindButtons();
        InitBets();
    }

    protected override void RegisterEvents()
    {
        Hear<LoginResponse>(MessageTypeV2.MinibetLoginGame, _ => ShowMyself());
        Hear<QuickEnterRoomResponse>(MessageTypeV2.MinibetQuickEnter, room => OnEnter(room.Result == Common.OperateResult.Success && room.Data != shown));
        Hear<GameChaneStatusResponse>(MessageTypeV2.MinibetGameStatus, _ => OnStatus());
        Hear<BankUpResponse>(MessageTypeV2.MinibetBankUp, OnBankUp);
        Hear<BankDownResponse>(MessageTypeV2.MinibetBankDown, _ => RefreshBanking());
        Hear<DealerChangeResponse>(MessageTypeV2.MinibetDealerChange, _ => RefreshBanking());
        Hear<DealerLeftCountResponse>(MessageTypeV2.MinibetDealerLeftCount, _ => RefreshBanking());
        Hear<PlayerChangeResponse>(MessageTypeV2.MinibetPlayerChange, OnPlayerChange);
        Hear<OnlinePlayersResponse>(MessageTypeV2.MinibetOnlinePlayers, reply => ShowOnline(reply.playerCount));
        Hear(EventManager.Inst.moneyChanged, (_, _) => ShowGold());
        Hear(EventEnum.GamblingClickExit, AskToLeave);
        Hear(EventManager.Inst.GatewayStartConnect, () => GatewayOverlay.Show(Leave));
        Hear(EventManager.Inst.GatewayConnected, GatewayOverlay.Hide);
        RegisterBets();
    }

    protected override void UpdateInfo()
    {
        ChatRoom.RoomBreak.Inst.Begin();
        UIManager.Inst.HideBigLoading();
        foreach (var node in (Node[])[toast, clock, vfxWinner.Node, vfxBigWinner.Node, vfxStarPlayer.Node, vfxBankup.Node])
            node.SetActive(false);
        ResetBets();
        ShowGold();
        ShowMyself();
        OnEnter(GameData != null);
        MusicManager.Inst.PlayMusic(SoundDefine.GamblingBGM);
        GameWindow.StaysOpen = AskToClose;
        TutorialController.Inst.StartTutorial(TutorialEnum.Gambling);
    }

    protected override void RedisplayOnce()
    {
        UpdateInfo();
        GatewayOverlay.ShowIfBroken(Leave);
    }

    protected override void BeforeHide()
    {
        base.BeforeHide();
        GameWindow.StaysOpen = null;
        Tweens.Kill(Settling);
        Tweens.Kill(Jackpots);
        toast.KillTweens();
        StopRoutines();
        CancelScheduled();
        isSettling = false;
        chipMoveJobManager.ClearJobSystem(false);
        foreach (var place in places.Values)
            place.Release();
        MusicManager.Inst.StopPlayMusic();
    }

    // The state of the round

    void OnEnter(bool isThere)
    {
        if (!isThere || GameData is not { } data)
            return;
        shown = data;
        TakeData(data, turnRound: false);
        RefreshBetting(data, forced: true);
    }

    void OnStatus()
    {
        if (GameData is not { } data)
            return;
        TakeData(data, turnRound: true);
        RefreshBetting(data, forced: false);
        CheckAutoBet(data);
    }

    /// <param name="turnRound">The round has just gone on; otherwise everything is shown as it stands.</param>
    void TakeData(MiniBetGameRoomData data, bool turnRound)
    {
        StopPhase(data.gameStatus.Status);
        ShowPhase(data, turnRound);
        UpdateSeats(data, turnRound);
        RefreshBanking();
        if (data.gameStatus.Status != GameStatus.GameResult || !turnRound)
        {
            ShowJackpot(data.luckMoney);
            ShowDealerMoney(data);
        }
        ShowOnline(data.onlineNum);
        UpdateTables(data, turnRound);
    }

    void StopPhase(GameStatus next)
    {
        Tweens.Kill(Settling, complete: true);
        // While the news was on its way, the clock has told that the cards turn.
        if (next != GameStatus.GameResult || !isClockCompleted)
        {
            toast.KillTweens();
            toast.SetActive(false);
        }
        WindowMotion.Show(clock, false);
        StopRoutines();
    }

    void ShowPhase(MiniBetGameRoomData data, bool turnRound)
    {
        switch (data.gameStatus.Status)
        {
            case GameStatus.GameCountDown:
                CountDown((int)Math.Round((data.gameStatus.endTime - TimeHelper.ServerMilliseconds) / (double)Second));
                break;
            case GameStatus.GameStart:
                if (turnRound)
                    ShowToast("gambling_start", "start_game");
                StartRoutine(RunClock(data.gameStatus));
                break;
            case GameStatus.GameResult:
                if (turnRound && !isClockCompleted)
                    ShowToast("gambling_settle", "show_card");
                break;
            case GameStatus.Publish:
                ShowToast("activity_expired", stays: true);
                break;
        }
    }

    void CountDown(int seconds)
    {
        if (seconds <= 1)
            return;
        txtToast.Key = "gambling_waitting";
        txtCountDown.Node.SetActive(true);
        ShowNumber(seconds);
        Speak("ready_go");
        FadeToast(0, 1);
        for (var left = seconds - 1; left > 0; left--)
        {
            var number = left;
            Tweens.Delay(seconds - left, () => ShowNumber(number)).On(toast);
        }
        Tweens.Delay(seconds - 0.35f, () => FadeToast(1, 0)).On(toast);
    }

    void ShowNumber(int number)
    {
        txtCountDown.Content = number.ToString(CultureInfo.InvariantCulture);
        txtCountDown.Node.Scale = new Vector2(1.35f);
        txtCountDown.Node.ScaleTo(1, 0.3f).With(Eases.OutBack);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.last_sec);
    }

    /// <summary>The voice of the party, in the player's language.</summary>
    static void Speak(string words) =>
        MusicManager.Inst.PlaySoundCleverly(string.Format(CultureInfo.InvariantCulture, SoundDefine.GamblingVoicePre, LanguageManager.Inst.LangID, words));

    void ShowToast(string key, string? words = null, bool stays = false)
    {
        if (words != null)
            Speak(words);
        toast.KillTweens();
        txtToast.Key = key;
        txtCountDown.Node.SetActive(false);
        FadeToast(0, 1);
        if (!stays)
            Tweens.Delay(1.4f, () => FadeToast(1, 0)).On(toast);
    }

    void FadeToast(float from, float to)
    {
        toast.SetActive(true);
        var group = toast.GetOrAddComponent<AlphaGroup>();
        Tweens.Value(from, to, 0.35f, alpha => group.Alpha = alpha).On(toast).Then(() => toast.SetActive(to > 0));
    }

    /// <summary>It follows the server's clock, also when the window was held up.</summary>
    IEnumerator RunClock(GameStatusMsg phase)
    {
        isClockCompleted = false;
        WindowMotion.Show(clock, true);
        var length = Math.Max(1, phase.endTime - phase.startTime);
        var second = long.MaxValue;
        while (phase.endTime - TimeHelper.ServerMilliseconds is var left && left >= LastMoment)
        {
            ring.Amount = left / (float)length;
            if (left / Second is var now && now < second)
            {
                second = now;
                txtClock.Content = (now + 1).ToString("00", CultureInfo.InvariantCulture);
                txtClock.Color = StyleSheet.Colour(left < Alarm ? "#FFA08A" : "white");
                if (left < Alarm)
                    MusicManager.Inst.PlaySoundCleverly(SoundDefine.last_sec);
            }
            yield return Wait.Seconds(0.1f);
        }
        yield return Wait.Seconds(Math.Max(0, phase.endTime - TimeHelper.ServerMilliseconds) / (float)Second);
        WindowMotion.Show(clock, false);
        ShowToast("gambling_settle", "show_card");
        isClockCompleted = true;
    }

    void UpdateTables(MiniBetGameRoomData data, bool turnRound)
    {
        var tables = data.carTables.ToDictionary(static table => table.Area);
        var status = data.gameStatus.Status;
        foreach (var (area, place) in places)
            place.UpdatePlace(tables.GetValueOrDefault(area), status, turnRound);
        if (status == GameStatus.GameResult)
        {
            Settle(data, turnRound);
            return;
        }
        foreach (var (area, hand) in pokerWidgets)
        {
            if (status == GameStatus.GameStart && turnRound && tables.GetValueOrDefault(area) is { } table)
                hand.DealerPoker(dealPoint.Position, table);
            else
                hand.UpdatePoker(tables.GetValueOrDefault(area)?.Pokers, fades: turnRound);
        }
    }

    // Who is there

    void ShowMyself()
    {
        mySelfSeatPlayer.playerInfo = Logic.PlayerInfo;
        myselfSeat.UpdatePlayerInfo(Logic.PlayerInfo);
    }

    void OnPlayerChange(PlayerChangeResponse change)
    {
        ShowOnline(change.onlineNum);
        if (change.gameStatus == GameStatus.GameCountDown && GameData is { } data)
            UpdateSeats(data, turnRound: true);
    }

    void UpdateSeats(MiniBetGameRoomData data, bool turnRound)
    {
        var before = seatPlayerInfos.GetValueOrDefault(SeatEnum.DealerSeat)?.playerInfo?.Idx ?? 0;
        playerInfos.Clear();
        seatPlayerInfos.Clear();
        seatPlayerInfos[SeatEnum.OwnSeat] = mySelfSeatPlayer;
        foreach (var seat in data.seatPlayers.Where(static seat => seat.playerInfo != null))
        {
            seatPlayerInfos[seat.Seat] = seat;
            playerInfos[seat.Seat == SeatEnum.LuckSeat ? 0 : seat.playerInfo.Idx] = seat;
        }
        var dealer = seatPlayerInfos.GetValueOrDefault(SeatEnum.DealerSeat)?.playerInfo;
        isBankingChange = isBanking != (dealer?.Idx == PlayerData.Inst.id);
        isBanking ^= isBankingChange;
        if (turnRound && dealer != null && dealer.Idx != before)
        {
            // He comes where the best of the last round may still stand.
            vfxWinner.Hide();
            vfxBigWinner.Hide();
            vfxBankup.Show(dealer);
        }
        if (isBankingChange && (turnRound || isBanking))
            UIManager.Inst.ToastByID(isBanking ? "ids_toast_you_are_banker" : "ids_toast_you_are_left_banker");
        foreach (var (seat, widget) in seatWidgets.Where(static seat => seat.Key != SeatEnum.OwnSeat))
            widget.UpdatePlayerInfo(seatPlayerInfos.GetValueOrDefault(seat)?.playerInfo);
    }

    void ShowOnline(int count) => txtOnline.Content = count > 50 ? "50+" : count.ToString(CultureInfo.InvariantCulture);

    // Money

    /// <summary>During a result it waits until the chips have landed.</summary>
    void ShowGold()
    {
        if (!isSettling)
            purse.Show(PlayerData.Inst.gold);
    }

    void ShowDealerMoney(MiniBetGameRoomData data) => txt_bet.Content = Short(data.dealerMoney);

    /// <summary>Thousands need no decimals.</summary>
    public static string Short(long money) => money < 10_000 ? money.ToString("N0", CultureInfo.InvariantCulture) : KestroHelper.OptimizeMoney(money, money < 1_000_000 ? 0 : 1);

    void ShowJackpot(long target)
    {
        Tweens.Kill(Jackpots);
        var from = jackpotNum == 0 ? target : jackpotNum;
        Tweens.Value(0, 1, 1, part =>
        {
            jackpotNum = part >= 1 ? target : from + (long)((target - from) * (double)part);
            txtJackpot.Content = jackpotNum.ToString("N0", CultureInfo.InvariantCulture);
        }).Named(Jackpots).On(txtJackpot.Node);
    }
}
