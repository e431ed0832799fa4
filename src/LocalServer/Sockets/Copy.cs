namespace Vorna.LocalServer;

/// <summary>A message for many, which is written only once however many get it.</summary>
sealed class Copy(object message)
{
    public byte[] Frame { get; } = FrameCodec.Frame(MessageCommand.Of(message).Number, Messages.Encode(message));
}
