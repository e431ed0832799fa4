using System.Globalization;
using BingoGame;
using Vorna.Engine;
using Grid = BingoGame.Grid;
using SkinType = GameHall.SkinType;

namespace Vorna;

/// <summary>One of the player's cards: its marks, its lines, and what has come of its bingo.</summary>
public sealed class BingoMapWidget : BaseBehaviour
{
    const int Medals = 3, Side = 5, Second = 1000;
    const float TapAgain = 0.5f, FlyTime = 0.9f, FlyHeight = 110, AboveFound = 60, FoundComes = 0.2f, FoundGoes = 0.08f;

    /// <summary>Rows, columns, diagonals, and the corners with the middle; x + 5 y.</summary>
    public static readonly int[][] BingoOrder =
    [
        .. Enumerable.Range(0, Side).Select(static y => Enumerable.Range(0, Side).Select(x => x + y * Side).ToArray()),
        .. Enumerable.Range(0, Side).Select(static x => Enumerable.Range(0, Side).Select(y => x + y * Side).ToArray()),
        [0, 6, 12, 18, 24], [4, 8, 12, 16, 20], [0, 4, 12, 20, 24],
    ];

    [Bind] readonly Node ready = null!;
    [Bind] readonly Node cells = null!;
    [Bind] readonly Button btnBingo = null!;
    [Bind("btnBingo/text")] readonly Text btnText = null!;
    [Bind] readonly Node bad = null!;
    [Bind("bad/text")] readonly Text txtBackward = null!;
    [Bind] readonly Node won = null!;
    [Bind("won/medal")] readonly Image medal = null!;
    [Bind("won/place")] readonly Text place = null!;
    [Bind("won/txtRank")] readonly Text txtRank = null!;

    /// <summary>The player's own look of his cards; what is played in rooms has none.</summary>
    [Bind] readonly Image? skin = null;

    readonly List<Node> experiences = [];
    BingoGridWidget[] grids = [];
    Sprite? stamp;
    Func<int, bool> isCalled = static _ => false;
    long shownSeconds;

    public GameMap GameMap { get; private set; } = new();

    /// <summary>Who judges the marks and the bingos of this card; the server, except in the practice round.</summary>
    public Action<Grid> OnMark { get; set; } = static cell => BingoLogic.Inst.RequestGridClick(cell);

    public Action<int> OnCall { get; set; } = static card => BingoLogic.Inst.RequestBingo(card);

    /// <summary>Whether called numbers blink until they are marked.</summary>
    public Func<bool> HasHints { get; set; } = static () => BingoLogic.Inst.LogicData.PlayerInfo is { tipProp: true };

    /// <summary>The player doesn't want to hear his cards.</summary>
    public Func<bool> IsSilent { get; set; } = static () => false;

    /// <summary>In seconds, the last one to its end.</summary>
    long PenaltyLeft => (GameMap.punishTime - TimeHelper.ServerMilliseconds + Second - 1) / Second;

    public bool IsCalled(int number) => isCalled(number);

    protected override void OnCreated() => btnBingo.onClick.Add(OnClickBingo);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnBingoRes, OnBingoRes);
        if (skin != null)
            Wear(skin);
    }

    void Wear(Image ground)
    {
        var (card, mark, bundles) = (SkinLogic.Inst.GetWearedSkinId(SkinType.BingoBG), SkinLogic.Inst.GetWearedSkinId(SkinType.BingoClick), AssetBundleManager.Inst);
        ground.Hide();
        Stamp(null);
        if (card > 0)
            bundles.LoadAssetBundle<BingoMapBundle>(card, ground, bundle => ground.Show(bundle.borad));
        if (mark > 0)
            bundles.LoadAssetBundle<BingoClickBundle>(mark, cells, bundle => Stamp(bundle.background));
    }

    void Stamp(Sprite? own)
    {
        stamp = own;
        foreach (var cell in grids)
            cell.Stamp(own);
    }

    protected override void OnDisabled() => btnBingo.Interactable = true;

    public void InitMap(GameMap card, Func<int, bool> wasCalled)
    {
        (GameMap, isCalled) = (card, wasCalled);
        // Cells come column by column, and are shown row by row.
        cells.ShowRows([.. Enumerable.Range(0, Side * Side)], static (_, _) => { });
        grids = [.. cells.Children.Select(static cell => cell.GetComponent<BingoGridWidget>()!)];
        foreach (var cell in card.Grids)
            grids[cell.X + cell.Y * Side].SetInfo(this, cell);
        Stamp(stamp);
        ShowLines();
        SetBingoState(true);
    }

    public BingoGridWidget? Find(int x, int y) => x is >= 0 and < Side && y is >= 0 and < Side ? grids.ElementAtOrDefault(x + y * Side) : null;

    public void Confirm(ClickResponse mark)
    {
        Find(mark.Place.X, mark.Place.Y)?.Confirm(mark);
        ShowLines();
    }

    public void Take(Grid cell) => Find(cell.X, cell.Y)?.Take(cell, isNew: true);

    /// <summary>Whether one of the lines is full.</summary>
    public bool IsBingo => Array.Exists(BingoOrder, line => Array.TrueForAll(line, cell => grids[cell].Info.Click));

    void ShowLines()
    {
        foreach (var line in BingoOrder)
        {
            var missing = line.Where(cell => !grids[cell].Info.Click).ToArray();
            if (missing is [var last])
                grids[last].ShowLack();
            else if (missing.Length == 0)
                foreach (var (turn, cell) in line.Index())
                    grids[cell].ShowLine(turn);
        }
        SetBingoButtonState(IsBingo);
    }

    /// <summary>What lay on a cell flies up and is his.</summary>
    public void Collect(Node cell, Reward found)
    {
        var flying = Templates.Create("Blueprints/UI/Bingo/Found", Node)!;
        flying.Find<Image>("icon")!.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoReward, (int)found.Enum);
        var isExperience = found.Enum == RewardEnum.Exp;
        flying.GetComponentInChildren<Text>()!.Content = isExperience ? TextFormat.Fill(LocalizationManager.GetLocalizationData("exp_gained"), found.Num) : $"+{found.Num}";
        flying.Position = cell.Position;
        flying.ClampToParent();
        // It comes with every mark, and flies above what else lay there.
        if (isExperience)
        {
            flying.AnchoredPosition += new System.Numerics.Vector2(0, AboveFound);
            MakeWay(flying);
        }
        flying.Scale = default;
        flying.ScaleTo(1, FoundComes).With(Eases.OutBack);
        var group = flying.GetOrAddComponent<AlphaGroup>();
        Tweens.Value(1, 0, FoundComes, alpha => group.Alpha = alpha).After(FlyTime - FoundComes).On(flying);
        flying.MoveTo(flying.AnchoredPosition + new System.Numerics.Vector2(0, FlyHeight), FlyTime).With(Eases.OutQuad).Then(flying.Destroy);
    }

    /// <summary>Whoever marks quickly reads the newest sign: an older one that would lie under it goes.</summary>
    void MakeWay(Node flying)
    {
        experiences.RemoveAll(older =>
        {
            if (older.Alive() == null)
                return true;
            var apart = System.Numerics.Vector2.Abs(older.AnchoredPosition - flying.AnchoredPosition);
            var isInTheWay = apart.X < flying.Size.X && apart.Y < flying.Size.Y + FlyHeight;
            if (isInTheWay)
            {
                older.KillTweens();
                older.ScaleTo(0, FoundGoes).Then(older.Destroy);
            }
            return isInTheWay;
        });
        experiences.Add(flying);
    }

    // Bingo

    void SetBingoButtonState(bool isBingo)
    {
        var isReady = isBingo && GameMap.Bingo == 0 && PenaltyLeft <= 0;
        WindowMotion.Show(ready, isReady);
        btnBingo.GetComponent<Image>()!.Style = isReady ? "btn saffron" : "btn white";
        btnText.Key = isReady ? "bingo_called" : "bingo_call";
    }

    /// <summary>It can be called at any time; whoever is too early has to wait.</summary>
    void OnClickBingo()
    {
        if (GameMap.Bingo != 0 || PenaltyLeft > 0)
            return;
        btnBingo.Interactable = false;
        After(TapAgain, () => btnBingo.Interactable = true);
        OnCall(GameMap.Index);
    }

    void OnBingoRes(BingoResponse reply)
    {
        if (reply.Index != GameMap.Index)
            return;
        SetBingoState(false);
        MusicManager.Inst.PlaySoundClip(reply.winIndex < 1 ? SoundDefine.BINGO_FAIL : BingoVoice.Bingo);
    }

    /// <param name="init">It was so when the card was shown, so nothing moves.</param>
    public void SetBingoState(bool init)
    {
        var hasWon = GameMap.Bingo > 0;
        CancelScheduled(nameof(ShowMedal));
        // Until the answer it was off, and now it gets another look.
        btnBingo.Interactable = true;
        if (hasWon)
            SetOrder(GameMap.Bingo);
        if (init)
            won.SetActive(hasWon);
        else if (hasWon)
            After(BingoMoment.LightFrom, ShowMedal);
        ShowPenalty();
        SetBingoButtonState(IsBingo);
    }

    /// <summary>Until then the great moment lies over the card.</summary>
    void ShowMedal()
    {
        WindowMotion.Show(won, true);
        btnBingo.Node.SetActive(false);
        medal.Node.Scale = default;
        medal.Node.ScaleTo(1, 0.4f).With(Eases.OutBack);
    }

    void SetOrder(int order)
    {
        medal.Sprite = Pictures.Load(order <= Medals ? $"Textures/Emoji/medal{order}" : "Textures/Look/medal-off");
        place.Node.SetActive(order > Medals);
        place.Content = order.ToString(CultureInfo.InvariantCulture);
        txtRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData($"bingo_place_{EndingOf(order)}"), order);
    }

    static string EndingOf(int order) => (order < 20 ? order : order % 10) switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" };

    // The penalty

    void ShowPenalty()
    {
        var left = PenaltyLeft;
        var isResting = GameMap.Bingo == 0 && left > 0;
        bad.SetActive(isResting);
        btnBingo.Node.SetActive(!isResting && !won.ActiveSelf);
        if (isResting && shownSeconds != left)
            txtBackward.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_too_soon"), shownSeconds = left);
    }

    /// <summary>Called now and then while the round is played.</summary>
    public void Tick()
    {
        if (!bad.ActiveSelf)
            return;
        ShowPenalty();
        if (bad.ActiveSelf)
            return;
        SetBingoButtonState(IsBingo);
        if (!IsSilent())
            MusicManager.Inst.PlaySoundClip(SoundDefine.BINGO_PUNISH_END);
    }
}
