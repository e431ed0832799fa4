using Vorna.Engine;

namespace Vorna;

/// <summary>The energy has run out, and other games bring some.</summary>
public sealed class UITravelPowerLackJump : PopupUIBase
{
    [Bind] readonly Button btnBingo = null!;
    [Bind] readonly Button btnPelmar = null!;

    protected override void InitComponent()
    {
        Bind(btnBingo, () => Go(static screen => screen.GoBingo()));
        Bind(btnPelmar, () => Go(static screen => screen.GoPelmar()));
    }

    void Go(Action<UITravel> leave)
    {
        if (UITravel.Current is not { } screen)
            return;
        CloseUIForm();
        leave(screen);
    }
}
