using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;
using State = Xclient.BingoLotteryModel.State;

namespace ChatRoom;

/// <summary>The bingo draw: two cards and a stake for both, then the balls, then what they have won. It goes on by the clock, whoever looks.</summary>
public sealed class UIRoomBingoLottery : MovePopup
{
    const float Tick = 1 / 6f;
    const string AskedForOwn = "bingoLottery_pay", AskedForChance = "bingoLottery_pay_2";

    /// <summary>Seconds that a lesson leaves for buying.</summary>
    const int TimeToLearn = 30;

    /// <summary>With so many seconds left to buy the time beats.</summary>
    const int LastSeconds = 10;
    const float Beat = 1.15f, BeatTime = 0.5f;

    /// <summary>He reads what he has won before it flies to his diamonds.</summary>
    const float TimeToRead = 0.8f, FlightTime = 0.7f;

    static readonly string[] chipColours = ["green", "blue", "red", "plum", "ink"];

    [Bind("timeLeft")] readonly Text text_time = null!;
    [Bind] readonly Node settings = null!;
    [Bind] readonly Node running = null!;
    [Bind("settings/cards/one")] readonly BingoSmallCard cardOne = null!;
    [Bind("settings/cards/two")] readonly BingoSmallCard cardTwo = null!;
    [Bind] readonly Node betTabs = null!;
    [Bind] readonly Text stakeText = null!;
    [Bind] readonly Text text_balance = null!;
    [Bind] readonly Button btn_charge = null!;
    [Bind] readonly Button btn_prepare = null!;
    [Bind("btn_prepare/Label/Text")] readonly Text prepareText = null!;
    [Bind] readonly RoomBingoBetTips betTips = null!;
    [Bind("running/drawn")] readonly DrawnCards drawn = null!;
    [Bind] readonly BallStrip strip = null!;
    [Bind] readonly Node rail = null!;
    [Bind] readonly Node result = null!;
    [Bind("result/text_number")] readonly Text text_number = null!;
    [Bind] readonly Text wonText = null!;
    [Bind] readonly Node wonGem = null!;
    [Bind] readonly Text text_watch = null!;
    [Bind] readonly Text balanceAfter = null!;
    [Bind] readonly Node addTag = null!;
    [Bind("addTag/TxtAdd")] readonly Text TxtAdd = null!;
    [Bind] readonly Node moneyEffect = null!;
    [Bind] readonly Text text_game_id = null!;
    [Bind] readonly Text text_bingos_left = null!;
    [Bind] readonly Button btn_sound = null!;
    [Bind("btn_sound/icon")] readonly Image speaker = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_record = null!;
    [Bind] readonly BingoCardEditor editor = null!;
    [Bind] readonly RoomBingoLotteryHistory history = null!;

    int chip;
    long paidOut;
    bool isHurrying;
    State? phase;
    (State Phase, bool HasBought)? seen;

    static RoomBingoLotteryLogic Logic => RoomBingoLotteryLogic.Inst;

    static RoomBingoLotteryData Data => Logic.LogicData;

    static string Plain(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    bool CanBuy => phase == State.Settings && Data.gameModel.Value is { Stage: State.Settings, User.betDiamond: 0 };

    /// <summary>What he has bought counts, also before he is answered.</summary>
    bool CanChoose => CanBuy && !btn_prepare.IsBusy;

    protected override void InitComponent()
    {
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.CRBingoLottery)));
        Bind(btn_record, () => WindowMotion.Raise(history.Node));
        Bind(btn_charge, static () => UIManager.Inst.GoToStore(MoneyType.DIAMOND));
        Bind(btn_prepare, Prepare);
        Bind(btn_sound, () =>
        {
            Data.setting.soundMute = !Data.setting.soundMute;
            Data.setting.Save();
            ShowSound();
        });
        (editor.OnRandom, editor.OnConfirm, editor.AsksForEmpty) = (Logic.RandomCard, Logic.CardSubmit, true);
        strip.onCalled.Add(_ => ShowDrawn());
        betTabs.ShowRows([.. BingoDraw.Chips.Index()], (node, money) =>
        {
            node.FindBelow("chip")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Look/chip-{chipColours[money.Index]}");
            node.FindBelow("text_num")!.GetComponent<Text>()!.Content = money.Item >= 1000 ? $"{money.Item / 1000}K" : Plain(money.Item);
            node.Find("text_rate")!.GetComponent<Text>()!.Content = $"×{money.Item / BingoDraw.Chips[0]}";
            Bind(node.GetComponent<Button>(), () =>
            {
                if (CanChoose)
                    Choose(money.Index);
            });
        });
    }

    protected override void RegisterEvents()
    {
        Hear(Data.gameModel, Show);
        Every(0, Tick, FollowClock);
        Hear(EventManager.Inst.moneyChanged, (_, _) => ShowBalance());
        Hear(EventManager.Inst.OnRoomLoginSuccess, _ => RoomBingoLotteryLogic.BingoView());
        // It can be the same phase of another draw.
        Hear(EventManager.Inst.onApplicationResume, _ => phase = null);
        Hear<BingoLotteryRandomCardRes>(Enums.Pck.RECREATIONBINGORandomCard, reply =>
        {
            if (reply.Code == (int)Enums.Code.Succ)
                editor.TakeRandom(reply.Card);
        });
        // What he has chosen stays until the room has it.
        Hear<BingoLotteryCardSettingsRes>(Enums.Pck.RECREATIONBINGOCardSubmit, reply =>
        {
            if (reply.Code == (int)Enums.Code.Succ)
                editor.Close();
        });
    }

    protected override void UpdateInfo()
    {
        (phase, seen) = (null, null);
        foreach (var page in (Node[])[settings, running, editor.Node, history.Node, moneyEffect])
            page.SetActive(false);
        text_time.Content = Util.ToMMSS(BingoDraw.PhaseAt(TimeHelper.ServerMilliseconds).Left);
        Choose(chip);
        ShowBalance();
        ShowSound();
    }

    protected override void BeforeHide() => RoomBingoLotteryLogic.LotteryExit();

    void ShowSound()
    {
        speaker.Sprite = Pictures.Load(Data.setting.soundMute ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");
        strip.IsSilent = Data.setting.soundMute;
    }

    // The clock

    void FollowClock()
    {
        var (now, _, left) = BingoDraw.PhaseAt(TimeHelper.ServerMilliseconds);
        text_time.Content = Util.ToMMSS(left);
        Hurry(now == State.Settings && left <= LastSeconds);
        if (now == phase)
            return;
        phase = now;
        // Too late for whoever still thinks about his cards: the next draw has others.
        if (now != State.Settings)
        {
            editor.Close();
            EventManager.Inst.CloseYesAndNoUI.Invoke(AskedForOwn);
        }
        RoomBingoLotteryLogic.BingoView();
    }

    void Hurry(bool isOn)
    {
        if (isOn == isHurrying)
            return;
        isHurrying = isOn;
        text_time.Node.KillTweens();
        text_time.Node.Scale = Vector2.One;
        if (isOn)
            text_time.Node.ScaleTo(Beat, BeatTime).With(Eases.InOutSine).Repeat(backAndForth: true);
    }

    void Show(BingoLotteryModel? game)
    {
        if (game?.User == null)
            return;
        var isDrawing = game.Stage is State.Running or State.Result;
        GiveWay((game.Stage, game.User.betDiamond > 0));
        // He was looking at balls, and cards are sold there now.
        if (!isDrawing && !settings.ActiveSelf)
            Surprise.Note(settings);
        settings.SetActive(!isDrawing);
        running.SetActive(isDrawing);
        if (isDrawing)
            ShowDraw(game);
        else
            ShowCards(game);
    }

    /// <summary>One page fades into the next, unless a sheet over them is on its way.</summary>
    void GiveWay((State Phase, bool HasBought) next)
    {
        if (seen is { } last && last != next && !editor.Node.ActiveSelf && !history.Node.ActiveSelf)
            WindowMotion.Dissolve(Node);
        seen = next;
    }

    // Buying

    void ShowCards(BingoLotteryModel game)
    {
        ShowBalance();
        betTips.Follow(game.bingoId);
        foreach (var (sn, view) in new[] { cardOne, cardTwo }.Index())
        {
            var card = game.User.GetCard(sn);
            view.Show(card?.Numbers);
            view.OfferEdit(CanBuy ? () => Edit(card ?? new BingoGameCard { Sn = sn }) : null, card is not { IsFilled: true });
        }
        betTips.Node.SetActive(CanBuy);
        btn_prepare.Interactable = CanBuy;
        prepareText.Key = game.User.betDiamond > 0 ? "draw_bought" : game.Stage == State.Countdown ? "draw_soon" : "draw_buy";
        stakeText.Key = game.User.betDiamond > 0 ? "draw_good_luck" : "draw_stake";
        if (game.User.betDiamond > 0 && Array.IndexOf(BingoDraw.Chips, game.User.betDiamond) is >= 0 and var bought)
            Choose(bought);
        Teach();
    }

    void Teach()
    {
        var lessons = TutorialController.Inst;
        if (CanBuy && !lessons.InTheTutorial && BingoDraw.PhaseAt(TimeHelper.ServerMilliseconds).Left > TimeToLearn
            && RoomLogic.Inst.LogicData.CurrentRoomContainer == RoomContainerEnum.Default && lessons.StartTutorial(TutorialEnum.ChatBingoLottery))
            betTips.Close();
    }

    void Edit(BingoGameCard card)
    {
        if (CanChoose)
            editor.Edit(card, BingoDraw.PhaseAt(TimeHelper.ServerMilliseconds).Left, Data.setting.cardHistory);
    }

    void Choose(int index)
    {
        chip = index;
        btn_prepare.About = BingoDraw.Chips[index];
        foreach (var (place, node) in betTabs.Children.Index())
        {
            node.FindBelow("chosen")!.SetActive(place == index);
            node.Find("check")!.SetActive(place == index);
        }
    }

    void ShowBalance() => text_balance.Content = Plain(PlayerData.Inst.diamond);

    void Prepare()
    {
        betTips.Close();
        var stake = BingoDraw.Chips[chip];
        var paysVouchers = GameVoucherManager.Pays(stake, GameVoucherManager.Inst.BingoLotteryOn);
        if (!CanBuy || !paysVouchers && PlayerData.Inst.diamond < stake && OfferDiamonds(stake))
            return;
        // Cards of his own, and cards that are filled by chance: he is asked for each.
        var isFilled = Data.gameModel.Value!.User.Cards.Count(static card => card.IsFilled) == 2;
        var asked = isFilled ? AskedForOwn : AskedForChance;
        if (GameVoucherManager.IsAnswered(asked, paysVouchers))
        {
            Logic.BuyCard(stake, btn_prepare.AwaitAnswer());
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            tag = AskedForOwn,
            title = Say("note"),
            content = GameVoucherManager.WithHint(Say(isFilled ? "bingo_tips_2" : "sure_pay_tips1", stake), paysVouchers),
            yes = Say("confirm"),
            no = Say("cancel"),
            yesStyle = "btn green",
            isOnceByDefault = true,
            OnDontPromptAgain = isSet =>
            {
                if (isSet)
                    GameVoucherManager.KeepAnswer(asked, paysVouchers);
            },
            OnYes = () =>
            {
                Logic.BuyCard(stake, btn_prepare.AwaitAnswer());
                return true;
            },
        });
    }

    /// <summary>Either the room's own offer, or the way to the shop.</summary>
    bool OfferDiamonds(int stake)
    {
        RoomRechargeLogic.Inst.CheckGiftBag(isShown =>
        {
            if (!isShown && !IsDestroyed)
                PlayerData.Inst.CostMoney(MoneyType.DIAMOND, stake, LackCurrencyTip.MsgBox, CloseUIForm);
        });
        return true;
    }

    // The balls

    void ShowDraw(BingoLotteryModel game)
    {
        strip.Show([.. game.Cells.Select(static cell => cell.Number)], BingoDraw.BeginOf(game.bingoId) + BingoDraw.BallsFrom * BingoDraw.Second, BingoDraw.Pause * BingoDraw.Second);
        text_game_id.Content = RoomBingoHistory.NumberOf($"{game.bingoId}");
        rail.SetActive(game.Stage == State.Running);
        result.SetActive(game.Stage == State.Result);
        var stake = game.User.betDiamond;
        text_watch.Content = game.User.Target == PlayerData.Inst.id ? Say("draw_your_stake", stake, stake / BingoDraw.Chips[0]) : Say("draw_watching");
        ShowDrawn();
    }

    void ShowDrawn()
    {
        if (Data.gameModel.Value is not { User: { Cards.Count: > 0 } user } game)
            return;
        var won = drawn.Show([.. user.Cards.Select(static card => card.Numbers)], strip.Called, game.doubleNumber, user.betDiamond);
        var isOwn = user.Target == PlayerData.Inst.id;
        wonText.Key = won == 0 ? "draw_lost" : isOwn ? "draw_won" : "draw_others_won";
        wonGem.SetActive(won > 0);
        text_number.Content = won > 0 ? Plain(won) : "";
        text_bingos_left.Content = game.Stage == State.Result ? Say("draw_over") : Say("draw_balls_left", Math.Max(0, game.Cells.Count - strip.Current - 1));
        addTag.SetActive(isOwn && won > 0);
        TxtAdd.Content = $"+{Plain(won)}";
        balanceAfter.Content = Plain(user.Balance + (paidOut == game.bingoId ? won : 0));
        if (game.Stage != State.Result || !addTag.ActiveSelf || moneyEffect.ActiveSelf || paidOut == game.bingoId)
            return;
        After(TimeToRead, PayOut);
    }

    /// <summary>What he has won goes to his diamonds, once for each draw. Whoever comes at its very end sees the next one instead.</summary>
    void PayOut()
    {
        if (Data.gameModel.Value is not { Stage: State.Result, bingoId: var round })
            return;
        moneyEffect.SetActive(true);
        Tweens.Value(wonGem.Position, balanceAfter.Node.Position, FlightTime, place => moneyEffect.Position = place).With(Eases.InCubic).On(moneyEffect).Then(() =>
        {
            moneyEffect.SetActive(false);
            paidOut = round;
            ShowDrawn();
            addTag.Scale = new(Beat);
            addTag.ScaleTo(1, BeatTime);
        });
    }
}
