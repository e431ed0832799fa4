namespace ChatRoom;

/// <summary>A line of the chat that somebody wants to report.</summary>
public sealed record MessageReport(string text, IUserModel userModel, long msgId);
