using System.Globalization;
using System.Numerics;
using Common;
using MiniGame;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna;

/// <summary>The game of fruits: a jar, the fruit that hangs over it, and three helpers.</summary>
public sealed class UISyntheticFruits : MainUIBase
{
    const float MergeTime = 0.7f, ScoreTime = 1.1f, MelonTime = 2.7f, BombTime = 1, PraisePause = 0.5f, PraiseBelow = 100;

    /// <summary>How large the merge effect is for a fruit of one unit's radius.</summary>
    const float EffectSize = 2 * FruitWidget.Scale / 200;

    const float NextRoom = 168;
    const int LeastPraised = 4;

    static readonly int[] praiseFrom = [8, 32, 256];
    static readonly Vector2 pointsRoom = new(110, 60), praiseRoom = new(210, 85);

    [Bind] readonly Text txtHistoryHighScore = null!;
    [Bind] readonly Text txtScore = null!;
    [Bind] readonly Image imgNextFruit = null!;
    [Bind] readonly Button btnSetting = null!;
    [Bind] readonly Button btnRank = null!;
    [Bind] readonly FruitDragWidget touch = null!;
    [Bind] readonly SyntheticFruitsEnvironmentView field = null!;
    [Bind] readonly Node aim = null!;
    [Bind] readonly Node deadLine = null!;
    [Bind] readonly Node effects = null!;
    [Bind("effects/merge")] readonly Node merge = null!;
    [Bind("effects/points")] readonly Node points = null!;
    [Bind("effects/bomb")] readonly Node bomb = null!;
    [Bind("effects/praise")] readonly EvaluationWidget evaluationWidget = null!;
    [Bind] readonly Node propSkilContainer = null!;
    [Bind] readonly Node choose = null!;
    [Bind] readonly SimpleVideoPlayer melon = null!;
    [Bind("melon/points")] readonly Text melonPoints = null!;

    SyntheticFruitsController controller = null!;
    EffectController<FruitsPool> mergeEffects = null!, pointEffects = null!;
    float fEvaluateWaitCountTime;
    double warnedAt;
    Vector2 lastScorePos;

    static SyntheticFruitsLogic Logic => SyntheticFruitsLogic.Inst;

    static SyntheticFruitsData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        mergeEffects = new(merge, effects, this, MergeTime);
        pointEffects = new(points, effects, this, ScoreTime);
        controller = new(this);
        Bind(btnSetting, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISynthetisFruitsSetting));
        Bind(btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruitsRank, Logic));
        field.Runs = () => controller.Runs;
        field.Show(Data.Jar);
        touch.Drag = point => controller.OnFruitWidgetDrag(InJar(point));
        touch.Drop = point => controller.OnFruitWidgetEndDrag(InJar(point));
    }

    Vector2 InJar(Vector2 point) => field.Node.WorldToLocal(point) / FruitWidget.Scale;

    protected override void RegisterEvents()
    {
        Hear<StartMiniGameResp>(MessageTypeV2.MiniGameStart, OnStarted);
        Hear<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, static _ =>
        {
            Logic.AskForStart();
            Logic.LookForHelper();
        });
        Hear<EndMiniGameResp>(MessageTypeV2.MiniGameEnd, OnEnded);
        Hear(EventManager.Inst.DayBegan, ShowHelpers);
    }

    public override void Display()
    {
        base.Display();
        InitAll();
        Logic.StartGame(controller);
        if (!TutorialController.Inst.IsTutorialFinish(TutorialEnum.SyntheticFruits))
            UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruitsGuide);
        MusicManager.Inst.PlayMusic(SoundDefine.SyntheticFruitsBGM);
    }

    protected override void RedisplayOnce()
    {
        MusicManager.Inst.PlayMusic(SoundDefine.SyntheticFruitsBGM);
        // The game has come while another page lay over the window.
        if (controller.CurState == MiniGameState.WaitingStart && Data.RoomId != 0)
            ShowGame();
        if (controller is { CurState: MiniGameState.WaitingRevive, Runs: false } && !UIManager.Inst.ExistUI(UIDataMgr.UISyntheticFruitsRevive))
            UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruitsRevive);
        controller.BringResultBack();
    }

    protected override void BeforeClose()
    {
        Logic.EndGame();
        ClearEffects();
        MusicManager.Inst.StopPlayMusic();
        SceneNodePoolManager.Inst.ClearPool<FruitsPool>();
    }

    protected override void BeforeDestroy() => controller.Dispose();

    protected override void OnQuit() => Logic.SaveOnTheWay();

    public void InitAll()
    {
        CancelScheduled();
        ClearEffects();
        txtScore.Node.SetActive(false);
        imgNextFruit.Node.Scale = default;
        fEvaluateWaitCountTime = 0;
    }

    void ClearEffects()
    {
        mergeEffects.ClearAllEffects();
        pointEffects.ClearAllEffects();
        evaluationWidget.Hide();
        bomb.SetActive(false);
        melon.Node.SetActive(false);
    }

    void OnStarted(StartMiniGameResp reply)
    {
        if (reply.gameType != SynthetisFruitsDefine.MiniGameType || reply.operateResult != OperateResult.Success || !Logic.IsInGame || controller.CurState != MiniGameState.WaitingStart)
            return;
        ShowGame();
    }

    void ShowGame()
    {
        txtHistoryHighScore.Content = Data.HighScore.ToString("N0", CultureInfo.InvariantCulture);
        ShowScore();
        WindowMotion.Show(txtScore.Node, true);
        ShowNextFruit(Data.NextFruitIndex);
        ShowHelpers();
        controller.ResumeHelper();
        BeginToPlay();
    }

    /// <summary>Play begins when the jar has come and the first lesson is read, in whatever order.</summary>
    public void BeginToPlay()
    {
        if (controller.CurState == MiniGameState.WaitingStart && Data.Jar.Held != null && !UIManager.Inst.ExistUI(UIDataMgr.UISyntheticFruitsGuide))
            controller.SetState(MiniGameState.Playing);
    }

    void ShowHelpers()
    {
        foreach (var helper in propSkilContainer.Children)
            helper.GetComponent<PropSkillWidget>()!.RefreshBtnShow();
    }

    void OnEnded(EndMiniGameResp reply)
    {
        if (reply.operateResult == OperateResult.Success)
            controller.OnGameEndRes(reply);
    }

    protected override void OnUpdate()
    {
        controller.OnUpdate(Clock.FrameTime);
        mergeEffects.Update();
        pointEffects.Update();
        ShowAim();
        Praise();
    }

    void ShowAim()
    {
        var held = field.HidesHeld ? null : Data.Jar.Held;
        WindowMotion.Show(aim, held != null && controller.CurState == MiniGameState.Playing);
        if (held != null)
            aim.AnchoredPosition = new Vector2(held.Place.X, held.Place.Y - held.Radius) * FruitWidget.Scale;
        var isWarning = controller.CurState == MiniGameState.Playing && Data.Jar.StackTop > FruitJar.Line * SynthetisFruitsDefine.WarningLine;
        if (!isWarning)
            warnedAt = Clock.Time;
        deadLine.SetActive((Clock.Time - warnedAt) % 1 < 0.5);
    }

    void Praise()
    {
        if (controller.CurState != MiniGameState.Playing || fEvaluateWaitCountTime <= 0 || Data.PeriodEvaluateScore < LeastPraised)
            return;
        fEvaluateWaitCountTime -= Clock.FrameTime;
        if (fEvaluateWaitCountTime > 0)
            return;
        evaluationWidget.Show(Data.PeriodEvaluateScore, lastScorePos, praiseFrom);
        Data.PeriodEvaluateScore = 0;
    }

    // What the controller has shown. Places are those of the jar.

    void ShowScore() => txtScore.Content = Data.Score.ToString("N0", CultureInfo.InvariantCulture);

    public void ShowNextFruit(int level)
    {
        imgNextFruit.Sprite = FruitWidget.PictureOf(level);
        imgNextFruit.Node.SizeDelta = FruitWidget.SizeOf(level) * Math.Min(1, NextRoom / FruitWidget.SizeOf(level).Y);
        imgNextFruit.Node.Scale = default;
        imgNextFruit.Node.ScaleTo(1, 0.2f);
    }

    /// <param name="above">How far over the place they rise.</param>
    public void AddScore(int score, Vector2 place, float above)
    {
        ShowScore();
        var top = (place + new Vector2(0, above)) * FruitWidget.Scale;
        // Praise leaves the points in sight: they rise over a fruit that has grown, and stand where one was let go.
        lastScorePos = Vector2.Min(place * FruitWidget.Scale, top - new Vector2(0, PraiseBelow));
        fEvaluateWaitCountTime = PraisePause;
        pointEffects.MakeWay(top, pointsRoom);
        evaluationWidget.MakeWay(top, praiseRoom);
        if (pointEffects.PlayEffect() is not { } effect)
            return;
        effect.GetComponent<Text>()!.Content = "+" + score.ToString("N0", CultureInfo.InvariantCulture);
        (effect.LocalPosition, effect.Scale) = (top, default);
        effect.ScaleTo(1, 0.25f).With(Eases.OutBack);
        effect.ScaleTo(0, 0.25f).After(ScoreTime - 0.3f);
    }

    void PlayEffect(Fruit fruit)
    {
        if (mergeEffects.PlayEffect() is not { } effect)
            return;
        (effect.LocalPosition, effect.Scale, effect.Angle) = (fruit.Place * FruitWidget.Scale, new Vector2(SynthetisFruitsDefine.Radii[fruit.Level] * EffectSize), 0);
        effect.GetComponent<SimpleVideoPlayer>()!.OnOpenVideoFile("Effects/merge");
    }

    /// <summary>Two have become one, or a helper has made it bigger.</summary>
    public void ShowGrown(Fruit fruit, int score)
    {
        PlayEffect(fruit);
        if (fruit.Level != SynthetisFruitsDefine.Watermelon)
        {
            AddScore(score, fruit.Place, SynthetisFruitsDefine.Radii[fruit.Level]);
            return;
        }
        // The film tells the points of a melon, and is its praise.
        ShowScore();
        Data.PeriodEvaluateScore = 0;
        melon.Node.SetActive(true);
        melonPoints.Content = "+" + score.ToString("N0", CultureInfo.InvariantCulture);
        melon.OnOpenVideoFile("Effects/melon");
        After(MelonTime, EndMelon);
    }

    void EndMelon() => melon.Node.SetActive(false);

    public void PlayDisappearVFX(Fruit fruit) => PlayEffect(fruit);

    public void PlayBombThrow(Fruit fruit)
    {
        bomb.SetActive(true);
        (bomb.AnchoredPosition, bomb.Scale) = (new Vector2(0, -250), default);
        bomb.ScaleTo(1, 0.2f).With(Eases.OutBack);
        bomb.MoveTo(fruit.Place * FruitWidget.Scale, 0.6f).After(0.2f).With(Eases.OutQuad);
        After(BombTime, HideBomb);
    }

    void HideBomb() => bomb.SetActive(false);

    /// <param name="isHelping">A helper is at work, or waits for a fruit: nothing hangs over the jar.</param>
    public void SetSkillModelState(bool isHelping, bool isChoosing)
    {
        // A finger there still lets a fruit fall when he is to choose one, or taps the one that he has chosen once more.
        if (isChoosing != WindowMotion.IsShown(choose))
        {
            Surprise.Note(touch.Node, isOther: !isChoosing);
            Pointer.Cancel();
        }
        field.HidesHeld = isHelping;
        WindowMotion.Show(propSkilContainer, !isHelping);
        WindowMotion.Show(choose, isChoosing);
    }

    public void Mark(Func<Fruit, bool> canHave) => field.Mark(canHave);
}
