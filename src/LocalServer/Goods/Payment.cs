namespace Vorna.LocalServer;

/// <summary>What has come of a change of what somebody owns.</summary>
public enum Payment
{
    Done,

    /// <summary>His key was used before, so nothing has changed now.</summary>
    DoneBefore,

    /// <summary>He owns too little, so nothing has changed.</summary>
    TooLittle,
}
