namespace Vorna;

/// <summary>The private chats.</summary>
public sealed class ChatMsgManager : SingletonTemplate<ChatMsgManager>
{
    /// <summary>Whose invitation the player has taken last.</summary>
    public long m_inviteId { get; set; }

    public void ClearShowedMsg()
    {
    }
}
