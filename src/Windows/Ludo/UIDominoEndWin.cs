using System.Numerics;
using ChessGame;
using GameHall;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The end of a game: who won what, and what it brought him besides. From here several ways lead on (Ways), and one who takes none goes home or plays again
/// by himself (Waiting). A part that the server says nothing of is not there.
/// </summary>
public sealed partial class UIDominoEndWin : PopupUIBase, IOpensWith<GameResults>
{
    const int MostCards = 4;

    [Bind] readonly Text txt_title = null!;
    [Bind] readonly Node hero = null!;
    [Bind] readonly Node prize = null!;
    [Bind("prize")] readonly Image prizeImage = null!;
    [Bind] readonly Node chest = null!;
    [Bind("chest")] readonly Image chestImage = null!;
    [Bind("btn_chest/Text")] readonly Text chestText = null!;

    [Bind("rows")] readonly ResultPlayers players = null!;
    [Bind] readonly BingoResult bingo = null!;
    [Bind] readonly ResultProgress experience = null!;
    [Bind] readonly ResultSavings savings = null!;
    [Bind] readonly Node tooShort = null!;
    [Bind] readonly Node found = null!;
    [Bind] readonly Node props = null!;
    [Bind] readonly Node node_task = null!;

    GameID game;
    bool isWatching, hasLeft;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.onApplicationResume, _ => GoOnWaiting());
        Hear(events.onWeakGuide, OnGuideEnded);
        Hear(events.dailyTaskEvent, OnDailyTasks);
        Hear(events.OnBingoPlayAgain, OnBingoAnswer);
        Hear<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, _ => isAskingBingo = false);
        Hear(EventEnum.InviteToChatRoom, GoToRooms);
    }

    public void Display(GameResults result)
    {
        UIManager.Inst.DestoryUIForms(UIKind.EndsWithGame, anim: false);
        isWatching = Game.IsWatching;
        Game.isMatchGuide = false;
        game = Game.lastGameId = result.gameID;
        hasLeft = result.hasLeft;
        SceneLoader.SetPlazaName(game, false);
        tooShort.SetActive(result.isTooShort);
        Guard.Run("showing the result", game == GameID.BINGO ? ShowBingo : ShowLudo, result);
        CountToNextGame();
    }

    // The result

    void ShowLudo(GameResults result)
    {
        RoomInvitation.Consider();
        VoiceFactory.Inst.QuitRoom();
        PlayerData.Inst.LastWinMoney = result.isWin ? result.infos.Find(static player => player.info?.fPlayerInfo?.Idx == PlayerData.Inst.id)?.money ?? 0 : 0;
        ShowEnd(result.isWin, isWatching ? "ids_ui_result_good_game" : result.isWin ? "ids_ui_result_win" : "ids_ui_result_loss", goesBack: isWatching || result.type == MatchType.TEAM);
        bingo.Node.SetActive(false);
        players.Show(result);
        ShowNextPlayers(result);
        experience.Node.SetActive(false);
        if (!isWatching && Game.m_playerInfo is { } player)
            experience.Show(player.Exp);
        // The first chest comes whoever has won.
        var isHis = !isWatching && (result.isWin || result.skinBoxInChessGame is { Id: VornaSwagger.NewAccountSkinChestModel.Chest });
        ShowGains(isHis ? result.skinBoxInChessGame : null, result.chessChatRoomProps, result.coinBox as CoinBox, result.TFPower);
    }

    /// <summary>The places of the finished cards, and what was found on them.</summary>
    void ShowBingo(GameResults result)
    {
        var (places, prizes) = (result.winsInBingoGame ?? [], result.rewardsInBingoGame ?? []);
        var isWin = places.Length + prizes.Count > 0;
        PlayerData.Inst.LastWinMoney = (int)(places.Sum(UIEndBingoRankItem.PrizeOf) + prizes.Where(static prize => prize.Enum == BingoGame.RewardEnum.Coin).Sum(static prize => prize.Num));
        ShowEnd(isWin, places.Length > 0 ? $"bingo_won_{Math.Min(places.Length, MostCards)}" : isWin ? "ids_ui_result_good_game" : "ids_ui_result_over", goesBack: false);
        players.Node.SetActive(false);
        vip_again.SetActive(false);
        bingo.Show(places, prizes);
        // Whoever still marks his cards when the round is over taps into its result.
        HoldExits();
        ShowGains(
            result.skinBoxInBingoGame is { } chest ? new SkinBox { Id = chest.Id, Index = chest.Index, isFirstAdd = chest.isFirstAdd } : null,
            result.bingoChatRoomProps?.ConvertAll(static prop => new ChatRoomProp { propPicUrl = prop.propPicUrl, Num = prop.Num }),
            result.coinBox is BingoGame.CoinBox box ? new CoinBox { limitNum = box.limitNum, beforeNum = box.beforeNum, currentNum = box.currentNum, addNum = box.addNum } : null,
            result.TFPower);
    }

    void ShowEnd(bool isWin, string title, bool goesBack)
    {
        MusicManager.Inst.PlayGameSound(isWin ? SoundDefine.gameWin : SoundDefine.ludoFail);
        txt_title.Key = title;
        if (!isWin)
            prizeImage.Sprite = Pictures.Load(game == GameID.BINGO ? "Textures/Look/bingo" : $"Textures/Look/piece-{LDTools.PictureName(Game.FirstPersonArea)}");
        hero.Scale = new Vector2(0.2f);
        hero.ScaleTo(1, 0.5f).With(Eases.OutBack);
        ShowWays(goesBack);
        node_task.SetActive(false);
        if (isWatching)
            return;
        HallNet.Inst.AskForDailyTasks();
        ShowTask(HallData.Inst.dailyTaskList);
    }

    // What the game brought besides

    void ShowGains(SkinBox? box, List<ChatRoomProp>? things, CoinBox? piggyBank, Common.GameTFPower? power)
    {
        ShowChest(box);
        if (box != null)
            LeadToChest(box.isFirstAdd);
        found.SetActive(things is { Count: > 0 });
        props.ShowRows(things ?? [], static (item, thing) =>
        {
            item.FindBelow("Icon")!.GetComponent<RawImage>()!.LoadUrl(thing.propPicUrl);
            item.FindBelow("Text")!.GetComponent<Text>()!.Content = thing.Num.ToString();
        });
        savings.Show(piggyBank, power);
        Arrange();
    }

    /// <summary>It stands where the prize would.</summary>
    void ShowChest(SkinBox? box)
    {
        const int NoFreePlace = 100002;
        btn_chest.Node.SetActive(box != null);
        chest.SetActive(box != null);
        prize.SetActive(box == null);
        if (box == null)
            return;
        var isLost = box.Index == NoFreePlace;
        chestImage.Sprite = Pictures.Load(new VornaSwagger.SkinChestModel { type = box.Id }.Picture);
        chestImage.Color = isLost ? SKColors.Gray : SKColors.White;
        chestText.Key = isLost ? "ids_ui_42" : "ids_ui_result_chest";
    }

    void OnDailyTasks(DailyTaskResponse reply)
    {
        var wasThere = node_task.ActiveSelf;
        ShowTask(reply.Tasks);
        Arrange();
        // All that stands above it has moved.
        if (!wasThere && node_task.ActiveSelf)
            Surprise.Note(m_panel);
    }

    /// <summary>One is done, and its reward waits.</summary>
    void ShowTask(List<DailyTask> tasks)
    {
        const int Done = 1;
        if (isWatching || node_task.ActiveSelf || Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode || !tasks.Exists(static task => task.State == Done))
            return;
        node_task.SetActive(true);
        TrackEventManager.TagExpo("3000028", "daily_task_bubbles_expo", "daily_task_bubbles");
    }
}
