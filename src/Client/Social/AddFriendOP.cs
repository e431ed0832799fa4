namespace Vorna;

/// <summary>What the number entry can be told.</summary>
public static class AddFriendOP
{
    /// <summary>The request has gone out.</summary>
    public static readonly UIMessage REQUEST_SEND = new();
}
