using Vorna.Engine;

namespace Vorna;

/// <summary>The energy has run out, and other games bring some.</summary>
public sealed class UITravelPowerLackJump : PopupUIBase
{
    [Bind] readonly Button btnBingo = null!;
    [Bind] readonly Button btnPelmar = null!;

    protected override void InitComponent()
    {
        Bind(btnBingo, () => Go(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching)));
        Bind(btnPelmar, () => Go(static () => HallManager.Inst.OnGameModeDown(GameMode.PELMARI_1v1, -1)));
    }

    void Go(Action open)
    {
        if (UITravel.Current is not { } screen)
            return;
        CloseUIForm();
        screen.GoTo(open);
    }
}
