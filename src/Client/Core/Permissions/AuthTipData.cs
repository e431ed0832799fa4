namespace Vorna;

public enum AuthTipType
{
    MICRO = 0,
    CAMERA = 1,
    EXTERNAL = 2,
}

/// <summary>What asking for a permission leads to.</summary>
public record struct AuthTipData
{
    public AuthTipType Type;

    /// <summary>Asks the system.</summary>
    public Action? RequestPermission;

    public Action? OnPermissionGranted;
    public Action? OnPermissionDenied;
    public Action? FinalCallback;
}
