using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A hosted table in a list.</summary>
public abstract class HostedRow : Component
{
    protected VipRoomData m_roomData { get; private set; } = new();

    public long m_roomId => m_roomData.Roomid;

    public void SetItemData(VipRoomData info)
    {
        m_roomData = info;
        Show(info);
    }

    protected abstract void Show(VipRoomData info);
}
