using Vorna.Engine;

namespace Vorna;

/// <summary>Explains the fruits in three pictures, which come one after the other. Play begins when it has gone.</summary>
public sealed class UISyntheticFruitsGuide : PopupUIBase
{
    const float FadeTime = 0.6f, Between = 0.3f, Reading = 0.8f;

    bool canClose;

    public override void Display()
    {
        base.Display();
        canClose = false;
        After(Reading, Allow);
        foreach (var (place, name) in ((string[])["one", "two", "three"]).Index())
        {
            var lesson = m_panel.Find(name)!.GetOrAddComponent<AlphaGroup>();
            Tweens.Kill(lesson);
            lesson.Alpha = 0;
            Tweens.Value(0, 1, FadeTime, alpha => lesson.Alpha = alpha).After(place * Between).On(lesson.Node).Named(lesson);
        }
    }

    void Allow() => canClose = true;

    protected override void OnCloseBtnDown()
    {
        if (!canClose)
            return;
        DestroyUIForm();
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.SyntheticFruits);
        (UIManager.Inst.GetUI(UIDataMgr.UISyntheticFruits) as UISyntheticFruits)?.BeginToPlay();
    }
}
