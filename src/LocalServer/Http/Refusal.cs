namespace Vorna.LocalServer;

/// <summary>A request that is answered with a result code instead of data.</summary>
public sealed record Refusal(int ResultCode)
{
    /// <summary>The client takes it as a failure without a word to the player.</summary>
    public static readonly Refusal Silent = new(512);
}
