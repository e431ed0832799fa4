using Vorna.Engine;

namespace Vorna;

/// <summary>What the server could not do reaches the player as a sentence when he has just asked for it; what the game asks by itself fails quietly.</summary>
public static class ServerFault
{
    /// <summary>Seconds after a tap in which an answer belongs to it.</summary>
    const double OfTap = 10;

    static readonly int[] codes = [ErrorCodeDefine.DiskFull, ErrorCodeDefine.Failed, RoomResultCode.DiskFull];

    /// <summary>False for a fault that nobody has asked about.</summary>
    public static bool IsToBeTold(int code) => !codes.Contains(code) || Pointer.SinceLastPress < OfTap;
}
