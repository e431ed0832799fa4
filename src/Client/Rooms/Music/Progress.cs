namespace ChatRoom;

/// <summary>How far something has come.</summary>
public sealed class Progress
{
    public float current;
    public float max = 1;

    public float value => current / Math.Max(max, 1);
}
