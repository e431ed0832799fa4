namespace Vorna;

/// <summary>One received frame: the command byte and the body behind the header.</summary>
public readonly record struct SocketMsg(int cmd, byte[] data)
{
    public long msgLength => data.Length;
}
