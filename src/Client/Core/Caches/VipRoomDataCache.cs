namespace Vorna;

public sealed class VipRoomDataCache : SingletonTemplate<VipRoomDataCache>
{
    /// <summary>An accepted invitation that the lobby has not acted on yet, or 0.</summary>
    public long m_inviteId;
}
