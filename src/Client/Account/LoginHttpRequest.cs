namespace Vorna;

public sealed class LoginHttpRequest : Singleton<LoginHttpRequest>
{
    /// <summary>The server's time has arrived since the login.</summary>
    public bool initTime { get; set; }

    public void SyncTime(bool forceRequest)
    {
    }
}
