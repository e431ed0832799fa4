using Vorna.Engine;

namespace Vorna;

/// <summary>A step on the way out of the account. The windows of the steps before stay beneath it, and each offers to stay.</summary>
public abstract class DeletionWindow : PopupUIBase
{
    const int LongestName = 16;

    [Bind] readonly Button? Stay = null;

    /// <summary>What the player has filled in so far.</summary>
    protected static HallManager Filled => HallManager.m_inst;

    protected static Marked RedName => new($"<color=coral-deep><b>{Text.Literal(KestroHelper.OptimizeName(PlayerData.Inst.name, LongestName))}</b></color>");

    protected override void InitComponent() => Bind(Stay, PlazaHttpRequest.BackToSettings);

    protected static void Lead(Button button, UIData next) => Bind(button, () => UIManager.Inst.ShowUIForms(next));
}
