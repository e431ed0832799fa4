using System.Reflection;
using Vorna.Engine;
using Pointer = Vorna.Engine.Pointer;

namespace Vorna.Tests;

/// <summary>Whatever a lesson points at is where it says: a renamed node fails here, and not before a newcomer.</summary>
public sealed class LessonTests
{
    const string Root = "UIRoot/";

    static readonly TutorialEnum[] shownElsewhere = [TutorialEnum.FirstGame, TutorialEnum.FirstBingo, TutorialEnum.SlotMachine, TutorialEnum.BlockElimination, TutorialEnum.SyntheticFruits, TutorialEnum.ChatWaterfallUp, TutorialEnum.ChatWaterfallDown,
        TutorialEnum.NewTravel, TutorialEnum.TravelLongPress];

    public LessonTests() => TestApp.Start();

    static IEnumerable<(int Lesson, TutorialStepConfig Step)> Steps
    {
        get
        {
            foreach (var lesson in AssetLoader.LoadNative<TutorialConfigs>("Configs/TutorialConfigs")!.Values.Where(static lesson => !shownElsewhere.Contains((TutorialEnum)lesson.ID)))
            {
                var named = lesson.Steps.Select(id => Find(lesson.ID, id)).ToList();
                foreach (var step in named.Concat(named.SelectMany(static step => step.Cases).Select(way => Find(lesson.ID, way.OverrideId))))
                    yield return (lesson.ID, step);
            }
        }
    }

    static TutorialStepConfig Find(int lesson, int step) =>
        TutorialStepConfigManager.Inst.GetItem(lesson, $"{step}") ?? throw new InvalidOperationException($"lesson {lesson} has no step {step}");

    [Fact]
    public void Each_step_finds_its_control_and_has_its_words()
    {
        var names = Directory.EnumerateFiles(Templates.Root, "*.blueprint", SearchOption.AllDirectories).SelectMany(File.ReadLines).ToList();
        var windows = new Dictionary<string, BaseUI>();
        foreach (var (lesson, step) in Steps)
        {
            if (step is { Switch: false, Type: not TutorialType.None })
                Assert.NotEqual($"{step.Id}", LocalizationManager.GetTutorialsString($"{step.Id}"));
            foreach (var path in step.HighLightObject.Concat(step.Cases.SelectMany(static way => way.HighLightObject)).Append(step.NextCondition ?? "").Where(static path => path.Length > 0))
            {
                if (path.StartsWith(Root, StringComparison.Ordinal))
                    Assert.True(Exists(path, windows), $"lesson {lesson}, step {step.Id}: there is no {path}");
                else if (path is not ("Click" or "Next" or "guide" or "Tutorial_Condition_Not_Player"))
                    Assert.True(names.Exists(line => line.Contains($"name=\"{path}\"", StringComparison.Ordinal)), $"lesson {lesson}, step {step.Id}: there is no {path}");
            }
        }
    }

    static bool Exists(string path, Dictionary<string, BaseUI> windows)
    {
        var parts = path[Root.Length..].Split('/', 3);
        if (!windows.TryGetValue(parts[1], out var window))
        {
            var data = (UIData)typeof(UIDataMgr).GetField(parts[1], BindingFlags.Public | BindingFlags.Static)!.GetValue(null)!;
            windows[parts[1]] = window = Templates.Create(data.path, null)!.GetComponent<BaseUI>()!;
            window.SetBasicInfo();
        }
        return window.CurrentUIType.UIForms_Type.ToString() == parts[0] && window.Node.Find(parts[2]) != null;
    }

    [Fact]
    public void A_lesson_ends_by_itself_when_what_it_points_at_does_not_come()
    {
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        Assert.True(lessons.StartTutorial(TutorialEnum.EnergyShow));
        TestApp.Run(22);
        Assert.Equal((false, false), (lessons.InTheTutorial, UIManager.Inst.ExistUI(UIDataMgr.UITutorial)));
        Assert.False(lessons.IsTutorialFinish(TutorialEnum.EnergyShow));
    }

    [Fact]
    public void A_lesson_ends_with_the_screen_on_which_it_was()
    {
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        Assert.True(lessons.StartTutorial(TutorialEnum.EnergyShow));
        SceneLoader.Inst.LoadPlaza();
        Assert.False(lessons.InTheTutorial || lessons.IsTutorialFinish(TutorialEnum.EnergyShow));
    }

    [Fact]
    public void The_back_key_skips_a_lesson_that_he_has_seen()
    {
        GameData.Inst.SkipGuideLudo = true;
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        Assert.True(lessons.StartTutorial(TutorialEnum.HintPlay));
        TestApp.Run(0.4);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.False(lessons.IsTutorialFinish(TutorialEnum.HintPlay));
        TestApp.Run(0.5);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.Equal((false, true), (lessons.InTheTutorial, lessons.IsTutorialFinish(TutorialEnum.HintPlay)));
    }

    [Fact]
    public void A_failed_answer_forgets_no_lesson()
    {
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new() { tutorialRecords = { new() { tutorialType = (int)TutorialEnum.HintPlay, recordStepId = 1 } } });
        lessons.OnTutorialRecordsRes(new() { Result = Common.OperateResult.Failed });
        Assert.True(lessons.IsTutorialFinish(TutorialEnum.HintPlay));
    }

    [Fact]
    public void A_tap_on_a_control_gives_the_step_that_points_at_it()
    {
        GameData.Inst.SkipGuideLudo = true;
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITutorialEditor);
        TestApp.Run(0.5);
        var card = Hand.Part(UIDataMgr.UIMain, "m_2and4")!;
        Pointer.Tap(card);
        TestApp.Run(0.1);
        var step = UITutorialRecord.Data!;
        Assert.Contains("m_2and4", step.HighLightObject[0], StringComparison.Ordinal);
        Assert.NotNull(Spotlight.Find(step.HighLightObject[0]));
        Assert.Contains(step.HighLightObject[0], Clipboard.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void A_tap_on_a_tab_takes_the_lesson_on_that_points_at_it()
    {
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestApp.Run(0.5);
        Assert.True(lessons.StartTutorial(TutorialEnum.OpenPhoto));
        lessons.PlayNext();
        TestApp.Run(0.5);
        var steps = 0;
        EventManager.AddEvent<string?>(EventEnum.TutorialStepFinish, this, _ => steps++);
        Pointer.Tap(Hand.Part(UIDataMgr.UIHead, "heads")!);
        Assert.Equal(1, steps);
    }

    [Fact]
    public void Whoever_has_been_somewhere_is_not_shown_the_way_there()
    {
        GameData.Inst.SkipGuideLudo = true;
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        lessons.FinishTutorialDirectly(TutorialEnum.HintPlay);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        Hand.Tap(UIDataMgr.UINavBar, "friends");
        TestApp.Run(5);
        Assert.Equal((true, false), (lessons.IsTutorialFinish(TutorialEnum.HintFriends), lessons.IsTutorialFinish(TutorialEnum.HintRooms)));
    }

    [Fact]
    public void Whoever_has_found_a_table_by_himself_is_not_shown_the_way_when_he_comes_back_from_his_game()
    {
        GameData.Inst.SkipGuideLudo = true;
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        SceneLoader.Inst.LoadPlaza();
        Hand.Tap(UIDataMgr.UIMain, "m_2and4");
        TestApp.Run(1);
        UIManager.Inst.DestroyAll(true, true);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(6);
        Assert.NotEqual(TutorialEnum.HintPlay, lessons.GetCurrentTutorialConfigId);
    }

    [Fact]
    public void A_hint_takes_no_tap_from_anybody_and_the_next_one_lets_him_play_first()
    {
        GameData.Inst.SkipGuideLudo = true;
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new());
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(6);
        Assert.Equal(TutorialEnum.HintPlay, lessons.GetCurrentTutorialConfigId);
        Hand.Tap(UIDataMgr.UINavBar, "friends");
        Assert.Equal((false, MainType.SOCIAL), (lessons.InTheTutorial, GameHallData.currentMainType));
        TestApp.Run(180);
        Assert.False(lessons.InTheTutorial);
    }

    [Fact]
    public void A_hint_lets_an_invitation_go_first_that_has_only_just_been_asked_for()
    {
        GameData.Inst.SkipGuideLudo = true;
        TutorialController.Inst.OnTutorialRecordsRes(new());
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(3.5);
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIFaceBookLogin.With(null), PopIndex.FbBind);
        TestApp.Run(4);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIFaceBookLogin));
    }
}
