namespace Vorna;

/// <summary>One message between the player and customer service.</summary>
public sealed class FeedbackMsgModelV2
{
}
