namespace Vorna;

/// <summary>A stored message of a private chat.</summary>
public sealed class ChatMsgRecord;
