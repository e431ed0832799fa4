using Vorna.Engine;

namespace Vorna;

/// <summary>The page with the ways to play the board game.</summary>
public sealed class MainUIPelmarItem : Component
{
    [Bind] readonly Button m_2and4 = null!;
    [Bind] readonly Button m_team = null!;
    [Bind] readonly Button m_private = null!;
    [Bind] readonly Button m_vip = null!;

    protected override void OnCreated()
    {
        m_2and4.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_1v1, -1));
        m_team.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_TEAM, -1));
        m_private.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_PRIVATE, -1));
        m_vip.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_VIP, -1));
    }

    public static void OnGameModeDown(GameMode mode, long inviteId) => HallManager.Inst.OnGameModeDown(mode, -1);
}
