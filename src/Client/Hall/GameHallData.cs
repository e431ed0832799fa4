using Vorna.Engine;

namespace Vorna;

/// <summary>The sub-tabs of the chat rooms' list.</summary>
public enum HallRoomTab
{
    Keep = -1,
    ALL = 0,
    MINE = 1,
}

/// <summary>Where in the hall the player is.</summary>
public static class GameHallData
{
    static readonly AppStatic<State> state = new(static () => new State());

    public static MainType currentMainType
    {
        get => state.Value.Tab;
        set => state.Value.Tab = value;
    }

    public static HallRoomTab currentRoomTab
    {
        get => state.Value.RoomTab;
        set => state.Value.RoomTab = value;
    }

    sealed class State
    {
        public MainType Tab = MainType.NONE;
        public HallRoomTab RoomTab;
    }
}
