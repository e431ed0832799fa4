namespace Vorna;

/// <summary>How far a new player has come.</summary>
public enum NewPlayerLoginStep
{
    AppStart = 1,
    ApiLoginSuccss = 2,
    HallLoginSuccss = 3,
    EnterLoginUI = 4,
    ApiLoginFail = 5,
    HallNetworkError = 6,
    VisitorLoginStart = 7,
    VisitorLoginError = 8,
    PrivacyNotAgree = 9,
    FBLoginStart = 10,
    AppleLoginStart = 11,
    MobileLoginStart = 12,
    HuaweiLoginStart = 13,
}
