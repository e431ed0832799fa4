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
        m_2and4.onClick.Add(() => OnCountedDown(GameMode.PELMARI_1v1, "pelmar_2&4Players", "100312"));
        m_team.onClick.Add(() => OnCountedDown(GameMode.PELMARI_TEAM, "pelmar_Team-up", "100313"));
        m_private.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_PRIVATE, -1));
        m_vip.onClick.Add(() => OnGameModeDown(GameMode.PELMARI_VIP, -1));
    }

    /// <summary>The statistics tell how newcomers choose.</summary>
    static void OnCountedDown(GameMode mode, string button, string buttonId)
    {
        OnGameModeDown(mode, -1);
        TrackEventManager.PostEventImmediatelyLimitWin("battle", "1000024", true, BattleType.Pelmar, "btn_name", button, "btn_id", buttonId);
    }

    public static void OnGameModeDown(GameMode mode, long inviteId) => HallManager.Inst.OnGameModeDown(mode, -1);
}
