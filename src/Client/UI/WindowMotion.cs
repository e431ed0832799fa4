using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>How boxes come and go, and how the page behind them becomes dark.</summary>
public static class WindowMotion
{
    public const float EnterTime = 0.28f;
    public const float LeaveTime = 0.16f;
    public const float DimTime = 0.18f;

    public static void Enter(Node panel, Action then)
    {
        panel.KillTweens();
        panel.Scale = new Vector2(0.86f);
        panel.ScaleTo(1, EnterTime).With(Eases.OutBack).Then(then);
    }

    public static void Leave(Node panel, AlphaGroup group, Action then)
    {
        panel.KillTweens();
        panel.ScaleTo(0.92f, LeaveTime).With(Eases.InQuad);
        Tweens.Value(group.Alpha, 0, LeaveTime, alpha => group.Alpha = alpha).On(panel).Then(then);
    }
}
