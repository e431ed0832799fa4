namespace Vorna;

/// <summary>Where the hall opens again after a game that was entered from one of its pages.</summary>
public sealed class RevertManager : SingletonTemplate<RevertManager>
{
    public bool m_changeToSocial { get; set; }

    public bool m_changeToVipRoom { get; set; }

    public bool m_changeToGameProps { get; set; }

    public bool m_changeToActivityGame { get; set; }

    // The page that was open there

    public int m_socialTogIndex { get; set; }

    public int m_friendTogIndex { get; set; }

    public int m_gamePropsIndex { get; set; }

    /// <summary>A new way into a game replaces the old one.</summary>
    public void RevertJumpParameter() => m_changeToSocial = m_changeToVipRoom = m_changeToGameProps = m_changeToActivityGame = false;
}
