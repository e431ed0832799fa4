using Vorna.Engine;

namespace Vorna;

/// <summary>What each player has put in stands under his name, until his dice need the place.</summary>
public sealed class WatchedStakes : Component
{
    [Bind] readonly LudoBoard board = null!;
    [Bind] readonly Node[] stakes = [];

    protected override void OnUpdate()
    {
        var cost = LDGameManager.Inst.RoomInfo.cost;
        foreach (var (seat, stake) in stakes.Index())
        {
            var isShown = cost > 0 && board.GetSeat(seat) is { PlayerId: > 0 } && DiceManager.Inst?.GetDice(seat) is not { IsShown: true };
            if (isShown && !WindowMotion.IsShown(stake))
                stake.FindBelow("text")!.GetComponent<Text>()!.Content = $"{cost:N0}";
            WindowMotion.Show(stake, isShown);
        }
    }
}
