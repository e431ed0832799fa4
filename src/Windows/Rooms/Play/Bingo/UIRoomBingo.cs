using Vorna;
using Vorna.Engine;
using Xclient;
using Pck = Enums.Pck;
using State = Xclient.BingoGameModel.State;

namespace ChatRoom;

/// <summary>The bingo of a room. Each phase has its page, and the server says which it is.</summary>
public sealed class UIRoomBingo : MovePopup
{
    /// <summary>His own great moment, and his medal, come before the winners.</summary>
    const float MomentTime = 4;

    [Bind] readonly BingoSettingsPage settings = null!;
    [Bind] readonly Node empty = null!;
    [Bind] readonly Text emptyText = null!;
    [Bind] readonly Button btn_urge = null!;
    [Bind] readonly Button btn_winners = null!;
    [Bind] readonly BingoWaitingPage waiting = null!;
    [Bind] readonly BingoPlayPage play = null!;
    [Bind] readonly Node countdown = null!;
    [Bind] readonly CountDownTimer GameStartCountDown = null!;
    [Bind] readonly BingoCardEditor editor = null!;
    [Bind] readonly RoomBingoHistory history = null!;
    [Bind] readonly BingoWinnersPage winners = null!;
    [Bind] readonly Button btn_record = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_sound = null!;
    [Bind("btn_sound/icon")] readonly Image speaker = null!;
    [Bind] readonly Button btn_rank_more = null!;

    bool hasAsked;
    (State Phase, bool HasGame, bool IsEnrolled, bool IsReady)? seen;

    static RoomBingoLogic Logic => RoomBingoLogic.Inst;

    static RoomBingoData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_record, () => WindowMotion.Raise(history.Node));
        Bind(btn_rule, static () => UIHelper.ShowInRoom(UIDataMgr.UIRoomBingoRule));
        Bind(btn_sound, SwitchSound);
        Bind(btn_urge, Urge);
        Bind(btn_winners, ShowRank);
        Bind(btn_rank_more, ShowRank);
        waiting.OnEdit = (card, seconds) => editor.Edit(card, seconds);
        (editor.OnRandom, editor.OnConfirm) = (Logic.RandomCard, Logic.FillCard);
        // The game begins in place of a zero.
        GameStartCountDown.OnTimerOverEvent = () => GameStartCountDown.SetStringTime("");
        history.OnDetail = members => winners.Show(Say("bingo_winners"), [.. members.Select(static member => new BingoWinnersPage.Winner(member.Rank, member.UserId, member.UserName, member.UserImg, member.SkinId))], false);
    }

    protected override void RegisterEvents()
    {
        Hear(Data.state, OnStateValueChanged);
        Hear<BingoGameBingoRes>(Pck.ROOMBINGOBingo, OnBingo);
        Hear<NotifyBingoGameEnd>(Pck.ROOMBINGONOTIFYEnd, OnGameEnd);
        Hear<BingoGameShowRankRes>(Pck.ROOMBINGOShowRank, reply =>
        {
            if (reply.Page == 1)
                winners.Show(Say("bingo_winners"), Of(reply.Users), false);
            else
                winners.Add(Of(reply.Users));
            winners.More = reply.isMore ? done => Logic.ShowRank(reply.Page + 1, done) : null;
        });
        Hear<BingoGameRandomCardRes>(Pck.ROOMBINGORandomCard, reply =>
        {
            if (reply.Code == (int)Enums.Code.Succ)
                editor.TakeRandom(reply.Card);
        });
        Hear<BingoGameFillCardRes>(Pck.ROOMBINGOFillCard, _ => editor.Close());
        Hear<BingoGameOpeningHopeRes>(Pck.ROOMBINGOOpeningHope, OnWished);
        Hear(EventManager.Inst.RoomRoleChanged, () => OnStateValueChanged(Data.state.Value));
    }

    protected override void Ask() => RoomBingoLogic.RequestGameView();

    protected override void UpdateInfo()
    {
        (hasAsked, seen) = (false, null);
        winners.OnLeave = null;
        foreach (var page in (Node[])[settings.Node, empty, waiting.Node, play.Node, countdown, editor.Node, history.Node, winners.Node])
            page.SetActive(false);
        ShowSound();
    }

    protected override void BeforeHide()
    {
        Data.setting.Save();
        RoomBingoLogic.LookAway();
    }

    // Pages

    void OnStateValueChanged(State phase)
    {
        var game = Data.gameModel;
        WindowMotion.Show(countdown, phase == State.Countdown);
        if (phase != State.Filling)
        {
            editor.Close();
            EventManager.Inst.CloseYesAndNoUI.Invoke(BingoWaitingPage.EmptyCells);
        }
        if (phase == State.Countdown)
        {
            GameStartCountDown.Play(Math.Clamp(game!.beginAt + RoomBingoTimes.Countdown - TimeHelper.ServerSeconds, 1, RoomBingoTimes.Countdown));
            return;
        }
        GiveWay((phase, game != null, game is { isEnrolled: true }, game is { isReady: true }));
        var isManager = RoomLogic.Inst.LogicData.isOwnerOrAdmin;
        settings.Node.SetActive(game == null && !Data.isGamePlaying && isManager);
        empty.SetActive(game == null && (Data.isGamePlaying || !isManager));
        waiting.Node.SetActive(phase is State.Enrolling or State.Filling);
        play.Node.SetActive(phase == State.Running);
        if (empty.ActiveSelf)
            ShowEmpty();
        if (game != null && waiting.Node.ActiveSelf)
            waiting.Show(game);
        if (game != null && play.Node.ActiveSelf)
            play.Show(game);
    }

    /// <summary>One page fades into the next, unless a sheet over them is on its way.</summary>
    void GiveWay((State Phase, bool HasGame, bool IsEnrolled, bool IsReady) next)
    {
        if (seen is { } last && last != next && !winners.Node.ActiveSelf && !history.Node.ActiveSelf && !editor.Node.ActiveSelf)
            WindowMotion.Dissolve(Node);
        seen = next;
    }

    void ShowEmpty()
    {
        emptyText.Content = Say(Data.isGamePlaying ? "bingo_others_play" : hasAsked ? "bingo_asked" : "bingo_no_game");
        btn_urge.Node.SetActive(!Data.isGamePlaying && !hasAsked);
        btn_winners.Node.SetActive(Data.isGamePlaying);
    }

    void Urge() => RoomBingoLogic.GameOpeningHope(false, btn_urge.AwaitAnswer());

    /// <summary>Whoever may not write here now has read why, and can ask later.</summary>
    void OnWished(BingoGameOpeningHopeRes res)
    {
        hasAsked |= res.Code == (int)Enums.Code.Succ;
        ShowEmpty();
    }

    // Sound

    void SwitchSound()
    {
        Data.setting.soundMute = !Data.setting.soundMute;
        Data.setting.Save();
        ShowSound();
    }

    void ShowSound()
    {
        speaker.Sprite = Pictures.Load(Data.setting.soundMute ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");
        play.SetSilent(Data.setting.soundMute);
    }

    // Who wins

    static List<BingoWinnersPage.Winner> Of(IEnumerable<BingoGameUser> users) =>
        [.. users.Select(static user => new BingoWinnersPage.Winner(user.Rank, user.UserId, user.NickName, user.Head, user.headStyle))];

    static void ShowRank() => Logic.ShowRank(1);

    void OnBingo(BingoGameBingoRes res)
    {
        if (res.isFinished)
            After(MomentTime, ShowOwn);
    }

    /// <summary>All his cards have won; the others go on without him.</summary>
    void ShowOwn()
    {
        var own = PlayerData.Inst;
        ShowResult([.. (Data.gameModel?.Cards ?? []).Where(static card => card.IsBingo).OrderBy(static card => card.Rank)
            .Select(card => new BingoWinnersPage.Winner(card.Rank, own.id, own.name, own.avatarUrl, Math.Max(0, own.faceId)))], canGoOn: false);
        LookAgain();
    }

    static void LookAgain() => RoomBingoLogic.RequestGameView();

    void ShowResult(List<BingoWinnersPage.Winner> people, bool canGoOn)
    {
        var best = people.Find(static winner => winner.Player == PlayerData.Inst.id)?.Place ?? 0;
        winners.Show(best == 0 ? Say("bingo_winners") : Say("bingo_your_place", best), people, canGoOn);
        winners.CloseLater();
    }

    void OnGameEnd(NotifyBingoGameEnd notice)
    {
        CancelScheduled(nameof(ShowOwn));
        var people = Of(notice.Users);
        var hasWon = people.Exists(static winner => winner.Player == PlayerData.Inst.id);
        // Whoever reads of past games goes on reading, unless he has won something in this one and doesn't know it yet.
        if (WindowMotion.IsShown(history.Node) && (!hasWon || Data.isGamePlaying))
        {
            LookAgain();
            return;
        }
        var (canGoOn, hasLost) = (Data.IsOwn, !hasWon && Data.gameModel is { isEnrolled: true });
        After(hasWon && Data.gameModel?.Cards.Exists(static card => card.IsBingo) == true ? MomentTime : 0, () =>
        {
            // Who has lost, and doesn't want another round, has the room before him again, unless the next one has been opened: nothing else tells him of it.
            winners.OnLeave = goesOn =>
            {
                winners.OnLeave = null;
                if (hasLost && !goesOn && (Data.callingId.Length == 0 || Data.callingId == notice.bingoId))
                    CloseUIForm();
                else
                    LookAgain();
            };
            ShowResult(people, canGoOn);
        });
    }
}
