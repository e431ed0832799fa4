namespace ChatRoom;

/// <summary>What waits until a previewed room is really entered.</summary>
public abstract class WaterfallDelayAction
{
}
