using System.Collections;
using BingoGame;
using Vorna.Engine;
using Grid = BingoGame.Grid;

namespace Vorna;

/// <summary>
/// The practice round: the numbers that are called make the diagonal of its only card full. Nothing is sent. <see cref="UILudoGuide"/> says what there is to
/// do, and between its steps the player marks by himself.
/// </summary>
public sealed class UIGuideBingo : MainUIBase
{
    const int Side = 5, FirstNumber = 11, StarNumber = 72, MarksOfRing = 3;
    const float CallEvery = 5, RestOfRing = 14, StarTime = 0.7f, HintDelay = 1;

    /// <summary>Column by column. But for the diagonal no line can become full.</summary>
    static readonly int[] numbers = [11, 6, 2, 13, 4, 25, 17, 21, 29, 30, 34, 41, 38, 33, 42, 46, 49, 47, 55, 60, 61, 74, 68, 66, 72];

    /// <summary>What is called until the ring is full, and what after that.</summary>
    static readonly int[] firstCalls = [17, 29, 8, 53, 59, 45, 37, 66, 24, 62], lastCalls = [55, 1, 70, 50, 44, 63, 16, 20];

    static readonly string[] trackedPoints = ["show_rule", "fill_num1", "fill_num2", "fill_num3", "user_prop", "fill_num4", "bingo"];

    [Bind] readonly BingoRail rail = null!;
    [Bind] readonly BingoMapWidget card = null!;
    [Bind("ring/progress")] readonly Image progress = null!;
    [Bind("ring/icon")] readonly Image helper = null!;
    [Bind] readonly Text charge = null!;
    [Bind] readonly BingoMoment great = null!;

    readonly HashSet<int> called = [];

    GuideSteps steps = null!;
    int marks, trackedPoint;
    bool isRingUsed;

    protected override void InitComponent()
    {
        (card.OnMark, card.OnCall, card.HasHints) = (Mark, static _ => { }, static () => true);
        helper.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, (int)Prop.Star);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.LudoGuidePress, GuidePress);

    protected override void RemoveEvents() => StopRoutines();

    protected override void UpdateInfo()
    {
        (marks, trackedPoint, isRingUsed) = (0, 0, false);
        called.Clear();
        rail.Show([]);
        card.InitMap(new GameMap
        {
            Grids = [.. numbers.Select(static (number, place) => new Grid { X = place / Side, Y = place % Side, Num = number, Click = place == numbers.Length / 2 })],
        }, called.Contains);
        card.Find(0, 0)!.Node.Name = "first";
        Tweens.Kill(progress);
        progress.FillAmount = 0;
        // First it is said how it goes.
        LetMark(false);
        ShowRing();
        steps = new GuideSteps(LudoGuideConfig.ReadAll(AssetLoader.LoadText("Txts/bingoGuide")), GuideGameMode.BINGO);
        steps.ShowNext();
    }

    void LetMark(bool isFree) => card.Node.GetOrAddComponent<AlphaGroup>().BlocksTouches = isFree;

    Grid CellOf(int number) => card.GameMap.Grids.Find(cell => cell.Num == number)!;

    /// <summary>He can mark another number meanwhile, and misses no step by it.</summary>
    void GoOn()
    {
        StopRoutines();
        After(steps.Pause, () => steps.ShowNext(), nameof(GoOn));
    }

    void GuidePress(int step)
    {
        GuideSteps.Clear();
        switch (step)
        {
            case 1:
                Track(1);
                Call(FirstNumber);
                GoOn();
                break;
            case 2:
                LetMark(true);
                Mark(CellOf(FirstNumber));
                StartRoutine(CallAll(firstCalls));
                break;
            case 3:
                Track(5);
                UseStar();
                StartRoutine(CallAll(lastCalls));
                break;
            case 4:
                Track(7);
                card.GameMap.Bingo = 1;
                card.SetBingoState(false);
                great.Play(1);
                MusicManager.Inst.PlaySoundClip(BingoVoice.Bingo);
                GoOn();
                break;
        }
    }

    // The numbers

    IEnumerator CallAll(int[] balls)
    {
        foreach (var ball in balls)
        {
            yield return Wait.Seconds(ball == balls[0] ? HintDelay : CallEvery);
            Call(ball);
        }
    }

    void Call(int ball)
    {
        called.Add(ball);
        rail.RollIn(ball);
        EventManager.Inst.BingoBallOut.Invoke(ball, HintDelay);
    }

    void Mark(Grid cell)
    {
        if (cell.Click || !called.Contains(cell.Num))
            return;
        card.Confirm(new ClickResponse { Place = new Place { X = cell.X, Y = cell.Y } });
        marks++;
        Track(isRingUsed ? 6 : 1 + marks);
        ShowRing();
        if (isRingUsed ? card.IsBingo : marks == MarksOfRing)
            GoOn();
    }

    // The ring

    void ShowRing()
    {
        if (isRingUsed)
            return;
        var done = Math.Min(marks, MarksOfRing);
        Tweens.Kill(progress);
        Tweens.Value(progress.FillAmount, done / (float)MarksOfRing, 0.3f, value => progress.FillAmount = value).Named(progress);
        charge.Key = done == 0 ? "" : done < MarksOfRing ? "bingo_ring" : "bingo_ready";
        if (done == MarksOfRing)
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_PROP_CAN_USE);
    }

    /// <summary>A star falls on a number that nobody has called, and it counts.</summary>
    void UseStar()
    {
        isRingUsed = true;
        charge.Key = "";
        Tweens.Kill(progress);
        Tweens.Value(1, 0, RestOfRing, value => progress.FillAmount = value).With(Eases.Linear).Named(progress);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_PROP_USE + "star");
        var cell = CellOf(StarNumber);
        cell.isStar = true;
        card.Take(cell);
        After(StarTime, () => card.Confirm(new ClickResponse { Place = new Place { X = cell.X, Y = cell.Y } }));
    }

    // What the statistics are told

    void Track(int point)
    {
        if (point != trackedPoint + 1)
            return;
        trackedPoint = point;
        TrackEventManager.PostGuideImmediately("game_guide_bingo", "btn_name", $"guide_{point}_{trackedPoints[point - 1]}", "btn_id", $"{100316 + point}");
    }
}
