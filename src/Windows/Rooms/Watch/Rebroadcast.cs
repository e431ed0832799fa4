using ChessGame;
using Common;
using Vorna;
using Vorna.Engine;
using Xclient;
using PlayerShowInfo = ChessGame.PlayerShowInfo;

namespace ChatRoom;

/// <summary>
/// Where a room watches a board game: the board, and what there is to say before, between and after games. The board is there only while a game is,
/// so that a table of the player's own never meets a second one.
/// </summary>
public sealed class Rebroadcast : BaseBehaviour
{
    const string WatchedBoard = "Blueprints/UI/Room/Watch/WatchedBoard";

    /// <summary>How often the way to the game is asked for again, and after how many seconds.</summary>
    const int requestMaxCount = 3;
    const float time = 5;

    /// <summary>The way there is only spoken of when it takes longer.</summary>
    const float Moment = 0.4f;

    /// <summary>For so long everybody can read what is played.</summary>
    const float Introduction = 1.8f;

    /// <summary>The next game is mostly there sooner; the last one is seen until then, and fades away over it.</summary>
    const float Gap = 0.8f, FadeTime = 0.25f;

    [Bind] readonly Node place = null!;
    [Bind("place")] readonly AlphaGroup placeLook = null!;
    [Bind] readonly RawImage former = null!;
    [Bind] readonly Node gameView = null!;
    [Bind] readonly RebroadcastGameStart gameStart = null!;
    [Bind] readonly Node noLive = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text text_timer = null!;
    [Bind] readonly Node loadingError = null!;
    [Bind] readonly ManageLiveNotice manageLiveNotice = null!;

    Func<bool>? isReady;
    Node? board;
    LudoSimpleSettle? ludoSimpleSettle;
    int currentRequestCount;
    bool isLoading, isMissed;
    float timer = time;

    Node[] Notices => [noLive, loading, loadingError, manageLiveNotice.Node, gameStart.Node];

    /// <summary>No result is on the screen. In a small room nobody reads it.</summary>
    public bool isReadyNextGame => ludoSimpleSettle is not { Node.ActiveInHierarchy: true };

    protected override void OnCreated()
    {
        RebroadcastLogic.Inst.IsViewReady = isReady = () => isReadyNextGame;
        Hear(EventEnum.NoGameLive, NoLive);
        Hear<UserTinyModel?>(EventEnum.StopGameLive, StopLive);
        Hear<GameResults>(EventEnum.PelmarGameResult, PelmarGameResult);
        Hear(EventEnum.PelmarStartLoading, StartLoading);
        Hear(EventEnum.PelmarStopLoading, StopLoading);
        Hear(EventManager.Inst.PelmarStartSelectColor, Introduce);
        Hear(EventEnum.PelmarSettle, StopPelmarSettle);
        Show(null);
    }

    protected override void OnEnabled()
    {
        Hear<LDRoomInfo, List<FPlayerShowInfo>>(EventEnum.PelmarQuickStartTip, PelmarQuickStartTip);
        Hear<PlayerShowInfo, ChessMapArea>(EventEnum.ClickGamePlayer, ClickGamePlayer);
        if (!isMissed)
            return;
        isMissed = false;
        RebroadcastLogic.Inst.BeginAnew();
    }

    protected override void OnDisabled() => ForgetFormer();

    /// <summary>Whoever opens the room's screen again asks what is on.</summary>
    protected override void OnDestroyed()
    {
        if (RebroadcastLogic.Inst.IsViewReady != isReady)
            return;
        RebroadcastLogic.Inst.IsViewReady = null;
        RebroadcastLogic.Inst.Stop(false);
        RebroadcastLogic.Inst.ClearData();
    }

    static bool IsForRoom => LDGameManager.Inst.WatchType == WatchGameType.ChatRoom || RebroadcastLogic.Inst.LogicData.gameId != 0;

    /// <summary>One notice at a time lies over the board.</summary>
    void Show(Node? notice)
    {
        isLoading = notice == loading;
        foreach (var one in Notices)
            if (one != notice || !isLoading)
                WindowMotion.Show(one, one == notice);
        if (isLoading)
            After(Moment, () => WindowMotion.Show(loading, isLoading));
    }

    void NoLive()
    {
        Show(noLive);
        // The next game has all its tries.
        (currentRequestCount, timer) = (0, time);
        PutBoardAway();
    }

    /// <summary>Somebody who runs the room has stopped the show.</summary>
    void StopLive(UserTinyModel? user)
    {
        Show(manageLiveNotice.Node);
        manageLiveNotice.SetInfo(user);
        PutBoardAway();
    }

    void PutBoardAway()
    {
        KeepInSight();
        board?.DestroyNow();
        board = null;
    }

    /// <summary>Between two games the board is empty, and turns: nobody sees that.</summary>
    void KeepInSight()
    {
        if (board == null || former.Node.ActiveSelf || !Node.ActiveInHierarchy)
            return;
        // Crowns and medals reach beyond the place.
        former.Texture = new Texture(Painter.Picture(place, 1, (former.Node.Size.X - place.Size.X) / 2), "watched board");
        former.Alpha = 1;
        former.Node.SetActive(true);
        place.KillTweens();
        placeLook.Alpha = 0;
        After(Gap, FadeFormer);
    }

    void FadeFormer()
    {
        CancelScheduled(nameof(FadeFormer));
        former.Node.KillTweens();
        if (!former.Node.ActiveSelf)
            return;
        placeLook.FadeTo(1, FadeTime).With(Eases.OutQuad);
        Tweens.Value(former.Alpha, 0, FadeTime, alpha => former.Alpha = alpha).With(Eases.InQuad).On(former.Node).Then(ForgetFormer);
    }

    void ForgetFormer()
    {
        placeLook.Alpha = 1;
        former.Node.SetActive(false);
        former.Texture?.Dispose();
        former.Texture = null;
    }

    // The way to the game

    void StartLoading()
    {
        if (!IsForRoom)
            return;
        if (!Node.ActiveInHierarchy)
        {
            // In a small room nothing is drawn: the line stays, and what comes over it waits.
            isMissed |= board == null;
            GameNet.Inst.ManaualPause();
            return;
        }
        board ??= Templates.Create(WatchedBoard, place);
        if (!isLoading)
            Show(loading);
    }

    void StopLoading()
    {
        // What is said about the game stays.
        WindowMotion.Show(loading, false);
        WindowMotion.Show(loadingError, false);
        (isLoading, currentRequestCount, timer) = (false, 0, time);
    }

    protected override void OnUpdate()
    {
        if (!isLoading)
            return;
        text_timer.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("seconds_in_brackets"), MathF.Ceiling(timer));
        timer -= (float)Clock.FrameTime;
        if (timer > 0)
            return;
        timer = time;
        if (currentRequestCount++ < requestMaxCount)
        {
            RebroadcastLogic.Inst.RepeatRequestRebroadcast();
            return;
        }
        currentRequestCount = 0;
        Show(loadingError);
    }

    // The game

    void PelmarQuickStartTip(LDRoomInfo roomInfo, List<FPlayerShowInfo> players)
    {
        WindowMotion.Show(noLive, false);
        WindowMotion.Show(manageLiveNotice.Node, false);
        if (players.Count == 0)
            return;
        WindowMotion.Show(gameStart.Node, true, gameStart.Node);
        gameStart.Refresh(roomInfo, players);
        FadeFormer();
    }

    void Introduce(GamePlayerColorSelectResponse colours) => After(Introduction, EndIntroduction);

    void EndIntroduction() => WindowMotion.Show(gameStart.Node, false);

    void ClickGamePlayer(PlayerShowInfo player, ChessMapArea area)
    {
        if (player.fPlayerInfo.noBroadcasting)
            UIHelper.Toast("mysterious");
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastPlayerCard, player);
    }

    void PelmarGameResult(GameResults result)
    {
        if (board == null)
            return;
        Show(null);
        ludoSimpleSettle ??= Templates.Create(AssetDefine.SimpleSettle, gameView)!.GetComponent<LudoSimpleSettle>()!;
        ludoSimpleSettle.Leaving = KeepInSight;
        ludoSimpleSettle.StartSimpleSettle(result);
    }

    void StopPelmarSettle()
    {
        if (ludoSimpleSettle != null && WindowMotion.IsShown(ludoSimpleSettle.Node))
            ludoSimpleSettle.Close();
    }
}
