using Vorna;
using Vorna.Engine;
using Xclient;
using State = Xclient.BingoGameModel.State;

namespace ChatRoom;

/// <summary>Before the numbers are called: people sign up, and perhaps choose their numbers.</summary>
public sealed class BingoWaitingPage : BaseBehaviour
{
    /// <summary>By this name the question about empty cells can be closed.</summary>
    public const string EmptyCells = "binigo_tip2";

    const int Fewest = 2;

    [Bind] readonly Node previews = null!;
    [Bind("timeLeft")] readonly CountDownTimer timeLeft = null!;
    [Bind] readonly Text hint = null!;
    [Bind] readonly Text text_player_num = null!;
    [Bind] readonly Text text_bingos = null!;
    [Bind] readonly Button btn_return_settting = null!;
    [Bind] readonly Button btn_game_start = null!;
    [Bind] readonly Button btn_sign_up = null!;
    [Bind("btn_sign_up/Label/Text")] readonly Text signUpText = null!;

    static RoomBingoLogic Logic => RoomBingoLogic.Inst;

    static RoomBingoData Data => Logic.LogicData;

    public Action<BingoGameCard, float>? OnEdit { get; set; }

    protected override void OnCreated()
    {
        Bind(btn_return_settting, static () => Ask("bingo_dissolve_ask", "bingo_dissolve", "btn red", Logic.GameReturn));
        Bind(btn_game_start, Start);
        Bind(btn_sign_up, GoOn);
    }

    protected override void OnEnabled()
    {
        Hear<NotifyBingoGameEnroll>(Enums.Pck.ROOMBINGONOTIFYEnroll, _ => ShowCounts());
        Hear(EventManager.Inst.OnRoomJoin, ShowAgain);
    }

    static void Ask(string question, string yes, string style, Action act, params object[] values) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        tag = question,
        title = LocalizationManager.GetLocalizationData("tip"),
        content = TextFormat.Fill(LocalizationManager.GetLocalizationData(question), values),
        yes = LocalizationManager.GetLocalizationData(yes),
        no = LocalizationManager.GetLocalizationData("cancel"),
        yesStyle = style,
        OnYes = () =>
        {
            act();
            return true;
        },
    });

    static bool MustJoin(BingoGameModel game) => game.Conf.gameUser == 1 && RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() is RoomEnum.UserRoleEnum.Guest or RoomEnum.UserRoleEnum.GuestSystem;

    public void Show(BingoGameModel game)
    {
        var isFilling = game.Stage == State.Filling;
        var time = isFilling ? RoomBingoTimes.FillOf(game.Conf) : RoomBingoTimes.SignUp;
        var left = game.beginAt + time - TimeHelper.ServerSeconds;
        timeLeft.Play(Math.Min(left, time));
        previews.ShowRows([.. Enumerable.Range(0, game.Conf.cardMode + 1)], (node, sn) =>
        {
            var (view, card) = (node.GetComponent<BingoSmallCard>()!, game.Cards.Find(own => own.Sn == sn));
            view.Show(card?.Numbers);
            view.OfferEdit(isFilling && !game.isReady && card != null ? () => OnEdit?.Invoke(card, Math.Min(time, game.beginAt + time - TimeHelper.ServerSeconds)) : null, card is { IsFilled: false });
        });
        hint.Key = isFilling ? game.isReady ? "bingo_wait_others" : "bingo_choose_hint"
            : !game.isEnrolled ? MustJoin(game) ? "bingo_members_hint" : "bingo_sign_up_hint" : game.Conf.cardNumber == 1 ? "bingo_numbers_next" : "bingo_you_are_in";
        btn_return_settting.Node.SetActive(!isFilling && Data.IsOwn);
        btn_game_start.Node.SetActive(!isFilling && Data.IsOwn);
        btn_sign_up.Node.SetActive(isFilling ? !game.isReady : !game.isEnrolled);
        signUpText.Key = isFilling ? "bingo_ready_go" : MustJoin(game) ? "room_join_now" : "bingo_sign_up";
        ShowCounts();
    }

    void ShowAgain()
    {
        if (Data.gameModel is { } game)
            Show(game);
    }

    void ShowCounts()
    {
        if (Data.gameModel is not { } game)
            return;
        text_player_num.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_joined"), game.Players, game.Conf.maxUser);
        text_bingos.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_bingos"), game.Bingos);
    }

    static void Start()
    {
        if (Data.gameModel is not { } game)
            return;
        if (game.Players < Fewest)
            UIHelper.Toast("start_only_2");
        else if (game.Players >= game.Conf.maxUser)
            Logic.GameStart();
        else
            Ask("bingo_start_ask", "confirm", "btn green", Logic.GameStart, game.Players);
    }

    static void GoOn()
    {
        if (Data.gameModel is not { } game)
            return;
        if (game.Stage == State.Filling)
        {
            if (game.Cards.TrueForAll(static card => card.IsFilled))
                Logic.GameFillReady();
            else
                Ask(EmptyCells, "confirm", "btn green", Logic.GameFillReady);
        }
        else if (MustJoin(game))
            MicOperateHelper.Join();
        else
            Logic.SignUp();
    }
}
