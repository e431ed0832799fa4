namespace Vorna;

/// <summary>The connection to the hall.</summary>
public sealed class HallNet : Singleton<HallNet>
{
    public bool IsOpen() => false;

    public void Clear()
    {
    }

    public void SendFlushCurrency()
    {
    }

    public void SendUpdateSubscribeSkinRequest()
    {
    }

    public void ClearGoldPassData()
    {
    }
}
