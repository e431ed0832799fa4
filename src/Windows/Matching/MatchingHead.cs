using GameHall;

namespace Vorna;

/// <summary>A seat of the matching window.</summary>
public sealed class MatchingHead : MatchingSeat
{
    PlayerShowInfo? m_playerInfo;

    public void SetMyselfInfo()
    {
        if (PlayerData.Inst.m_playershowInfo is { } own)
            ShowTaken(own);
    }

    public void SetOtherDefaultInfo()
    {
        m_playerInfo = null;
        ShowFree();
    }

    public void SetOtherInfo(PlayerShowInfo? playerInfo)
    {
        if (playerInfo == null)
        {
            if (m_playerInfo != null)
                SetOtherDefaultInfo();
            return;
        }
        if (m_playerInfo?.Idx == playerInfo.Idx)
            return;
        var wasEmpty = m_playerInfo == null;
        m_playerInfo = playerInfo;
        ShowTaken(playerInfo);
        if (wasEmpty)
            Welcome(true);
    }
}
