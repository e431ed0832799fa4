namespace Vorna;

/// <summary>The connection to the chat rooms.</summary>
public sealed class RoomNet : Singleton<RoomNet>
{
    /// <summary>The rooms know who the player is.</summary>
    public bool Authed { get; set; }

    public void StartConnect()
    {
    }

    public void Reconnect()
    {
    }

    public void Disconnet()
    {
    }

    public bool IsAuthIdChange(int id) => false;
}
