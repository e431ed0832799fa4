namespace Vorna;

/// <summary>The connection to the gateway of the smaller games.</summary>
public sealed class GatewayNet : SingletonTemplate<GatewayNet>
{
    public void Disconnet()
    {
    }
}
