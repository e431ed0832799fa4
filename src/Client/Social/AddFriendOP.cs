namespace Vorna;

/// <summary>What the number entry can be told.</summary>
public enum AddFriendOP
{
    /// <summary>The request has gone out.</summary>
    REQUEST_SEND = 0,
}
