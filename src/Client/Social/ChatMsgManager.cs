namespace Vorna;

/// <summary>The private chats.</summary>
public sealed class ChatMsgManager : SingletonTemplate<ChatMsgManager>
{
    /// <summary>Whose invitation the player has taken last.</summary>
    public long m_inviteId { get; set; }

    /// <summary>The chat with this player is open, and shows the invitation itself.</summary>
    public bool CanNotShowInvite(int id) => false;

    /// <summary>A friendship begins with a line in the chat of the two.</summary>
    public void Greet(int friend)
    {
    }

    public void ClearShowedMsg()
    {
    }
}
