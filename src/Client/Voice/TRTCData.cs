using Vorna.Engine;

namespace Vorna;

public static class TRTCData
{
    static readonly AppStatic<long> id = new(() => 0);

    public static long appId
    {
        get => id.Value;
        set => id.Value = value;
    }
}
