using BingoGame;
using Vorna;
using Vorna.Engine;
using Xclient;
using Grid = BingoGame.Grid;
using Pck = Enums.Pck;

namespace ChatRoom;

/// <summary>The numbers are called, and the player marks them on his cards. The server judges each mark and each bingo.</summary>
public sealed class BingoPlayPage : BaseBehaviour
{
    const int Second = 1000;
    const float Tick = 1 / 6f;

    /// <summary>The best players who are shown, and how many of them have room for their names.</summary>
    const int Best = 3, Named = 2;

    [Bind] readonly BallStrip strip = null!;
    [Bind] readonly BingoMapWidget one = null!;
    [Bind] readonly Node two = null!;
    [Bind] readonly Text gameSpeed = null!;
    [Bind] readonly Text text_bingos_left = null!;
    [Bind] readonly Text text_game_id = null!;
    [Bind] readonly Node topPlayers = null!;
    [Bind] readonly BingoMoment great = null!;

    readonly List<BingoMapWidget> cards = [];

    static RoomBingoLogic Logic => RoomBingoLogic.Inst;

    static RoomBingoData Data => Logic.LogicData;

    protected override void OnEnabled()
    {
        Hear<BingoGameMatchRes>(Pck.ROOMBINGOMatch, OnBingoMatch);
        Hear<BingoGameBingoRes>(Pck.ROOMBINGOBingo, OnBingo);
        Hear<NotifyBingoGameBingo>(Pck.ROOMBINGONOTIFYBingo, _ => ShowBingos());
        Every(0, Tick, () => cards.ForEach(static card => card.Tick()));
        Hear<NotifyBingoGameEnd>(Pck.ROOMBINGONOTIFYEnd, _ => strip.Stop());
    }

    protected override void OnDisabled() => strip.Stop();

    public void Show(BingoGameModel game)
    {
        great.Node.SetActive(false);
        strip.IsSilent = Data.setting.soundMute;
        strip.Show([.. game.Cells.Select(static cell => cell.Number)], game.beginAt * Second, RoomBingoTimes.PauseOf(game.Conf.Rate) * Second);
        text_game_id.Content = RoomBingoHistory.NumberOf(game.bingoId);
        gameSpeed.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_speed_is"), game.Conf.Rate.ToString()[1..]);
        var hasTwo = game.Cards.Count > 1;
        one.Node.SetActive(!hasTwo);
        two.SetActive(hasTwo);
        cards.Clear();
        if (hasTwo)
            two.ShowRows(game.Cards, (node, card) => Fill(node.GetComponent<BingoMapWidget>()!, card));
        else if (game.Cards.Count > 0)
            Fill(one, game.Cards[0]);
        ShowBingos();
    }

    public void SetSilent(bool isSilent) => strip.IsSilent = isSilent;

    void Fill(BingoMapWidget widget, BingoGameCard card)
    {
        cards.Add(widget);
        widget.OnMark = cell => Logic.NumberMatch(card.Sn, cell.Num);
        widget.OnCall = static sn => Logic.Bingo(sn);
        widget.HasHints = static () => false;
        widget.IsSilent = static () => Data.setting.soundMute;
        // The second in which it ends was cut off.
        widget.InitMap(new GameMap
        {
            Index = card.Sn,
            Bingo = card.IsBingo ? card.Rank : 0,
            punishTime = (Data.dicLockBingo.GetValueOrDefault(card.Sn) + 1) * Second,
            Grids = [.. card.AllCells.Select(static (cell, index) => new Grid { X = index / BingoGameCard.Side, Y = index % BingoGameCard.Side, Num = cell.Number, Click = cell.Marked })],
        }, strip.Called.Contains);
    }

    void OnBingoMatch(BingoGameMatchRes res)
    {
        if (res.Marked && cards.ElementAtOrDefault(res.Card) is { } card && card.GameMap.Grids.Find(cell => cell.Num == res.Number) is { } cell)
            card.Confirm(new ClickResponse { Place = new Place { Index = res.Card, X = cell.X, Y = cell.Y } });
    }

    void OnBingo(BingoGameBingoRes res)
    {
        if (cards.ElementAtOrDefault(res.Card) is not { } card)
            return;
        var hasWon = res.Code == (int)Enums.Code.Succ;
        if (hasWon)
            card.GameMap.Bingo = res.Value;
        else
            card.GameMap.punishTime = TimeHelper.ServerMilliseconds + res.Value * Second;
        card.SetBingoState(false);
        Logic.PlaySound(hasWon ? BingoVoice.Bingo : SoundDefine.BINGO_FAIL);
        if (hasWon)
            great.Play(res.Value);
    }

    void ShowBingos()
    {
        if (Data.gameModel is not { } game)
            return;
        text_bingos_left.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_left_here"), Math.Max(0, game.Bingos - game.curBingos));
        topPlayers.ShowRows([.. game.Users.Take(Best)], (node, user) =>
        {
            node.Find("medal")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/medal{user.Rank}");
            node.GetComponentInChildren<HeadInfo>()!.Show((int)user.UserId, user.Head, user.headStyle);
            node.Find("name")!.SetActive(game.Users.Count <= Named);
            node.Find("name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(user.NickName ?? "", 10, maxWidth: 150);
        });
    }
}
