namespace Vorna;

/// <summary>Leads through a feature step by step.</summary>
public sealed class TutorialController : BaseController<TutorialController>
{
    /// <summary>The server has told which tutorials are over.</summary>
    public bool HaveInit => false;

    /// <summary>A tutorial that nobody has written counts as over.</summary>
    public bool IsTutorialFinish(TutorialEnum id) => TutorialConfigManager.Inst.GetItem($"{(int)id}") == null;

    public bool StartTutorial(TutorialEnum id) => false;
}
