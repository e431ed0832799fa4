namespace Vorna;

public sealed class RevertManager : SingletonTemplate<RevertManager>
{
    public bool m_changeToSocial { get; set; }

    public bool m_changeToVipRoom { get; set; }
}
