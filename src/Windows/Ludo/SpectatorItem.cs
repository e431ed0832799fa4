using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of those who watch a game.</summary>
public sealed class SpectatorItem : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Button m_headBtn = null!;

    PlayerShowInfo? player;

    protected override void OnCreated() => m_headBtn.onClick.Add(() => TableCard.Open(player));

    public void SetBasicInfos(PlayerShowInfo info)
    {
        player = info;
        head.Show(info);
        who.Show(info);
    }
}
