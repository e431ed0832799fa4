using Vorna;

namespace Net.Message;

/// <summary>Brings each message to its handler.</summary>
public sealed class MessageManager : SingletonTemplate<MessageManager>
{
    public void RegisterHandlers()
    {
    }
}
