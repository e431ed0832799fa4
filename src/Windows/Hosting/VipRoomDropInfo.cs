using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the game of a hosted table can bring: the coins of each place, and what is in its chest.</summary>
public sealed class VipRoomDropInfo : Component
{
    const float ShownTime = 5;

    [Bind] readonly GameCoinDrop coinDrop = null!;
    [Bind] readonly ChestBoxDrop dropList = null!;
    [Bind] readonly Button shut = null!;

    public bool IsShown => coinDrop.IsOpen || dropList.IsOpen;

    protected override void OnCreated() => shut.onClick.Add(Hide);

    public void Show(GameType gameType, int cost, int num)
    {
        coinDrop.Show(Game.GameHallMgr.Inst?.MiniModeMgr?.GetCoins((int)GameID.LUDO, cost, Math.Max(2, num), true) ?? []);
        dropList.Show(gameType, cost, vip: true);
        shut.Node.SetActive(true);
        After(ShownTime, Hide);
    }

    public void Hide()
    {
        CancelScheduled(nameof(Hide));
        shut.Node.SetActive(false);
        coinDrop.Hide();
        dropList.Hide();
    }
}
