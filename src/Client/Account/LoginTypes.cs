namespace Vorna;

public enum LoginType
{
    GUEST = 0,
    MOBILE = 1,
    FACEBOOK = 2,
    TWITTER = 3,
    NULL = 4,
    APPLE = 5,
    HUAWEI = 6,
}

public enum LoginDetailEnum
{
    None = 0,
    MobileRegist = 1,
    MobileForgetPwd = 2,
    MobileLogin = 3,
}

/// <summary>What the start screen is told.</summary>
public enum StartOP
{
    SHOWTIP = 0,
    HIDE_GUEST = 1,
    SHOW_LOGIN_BTNS = 3,
    HIDE_LOGIN_BTNS = 4,
    STARTS = 5,
    START_TIMEOUT = 6,
    STOP_TIMEOUT = 7,
    PRIVACEUPDATE = 8,
    GETSERVICE = 9,
    APPLELOGIN = 10,
    RESET_TIMEOUT = 11,
    SHOW_GUEST = 12,
}

/// <summary>What the phone sign-in is told.</summary>
public enum LoginOP
{
    /// <summary>With whether the number is bound to the guest's account.</summary>
    SET_INFO = 1,

    /// <summary>With whether the number has an account.</summary>
    LINK_VERIFY_PHONE_REGISTER = 2,
}
