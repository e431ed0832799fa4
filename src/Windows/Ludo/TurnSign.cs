using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells over whatever covers the dice that it is the player's turn. A tap leads back to the table.</summary>
public sealed class TurnSign : Component
{
    const float Pulse = 0.5f, Grown = 1.06f;

    [Bind] readonly Button sign = null!;

    static bool IsOwnTurn => LDGameManager.Inst is { GameState: GameState.Playing, IsWatching: false } game && game.FocusPlayerId == PlayerData.Inst.id;

    protected override void OnCreated() => sign.onClick.Add(() => Node.GetComponentInParent<BaseUI>()?.CloseUIForm());

    protected override void OnEnabled() => Show(IsOwnTurn);

    protected override void OnUpdate()
    {
        if (sign.Node.ActiveSelf != IsOwnTurn)
            Show(IsOwnTurn);
    }

    void Show(bool shown)
    {
        sign.Node.SetActive(shown);
        sign.Node.KillTweens();
        sign.Node.Scale = Vector2.One;
        if (shown)
            sign.Node.ScaleTo(Grown, Pulse).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
    }
}
