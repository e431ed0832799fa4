namespace Vorna;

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

    /// <summary>With whether the device has a guest's account, and whether the number has one.</summary>
    NUMBER_CHECKED = 3,

    /// <summary>A code is on its way.</summary>
    CODE_SENT = 4,

    /// <summary>With whether the code was right.</summary>
    CODE_CHECKED = 5,
}

/// <summary>What the window that proves a deletion is told.</summary>
public enum DeletCheckOp
{
    /// <summary>With whether the code was right.</summary>
    CHECKSMSCODE = 1,

    SENDSMSCODESUCCESS = 2,
    GETSMSCODEFAIL = 3,
}

/// <summary>What the window of the linked phone is told, each time with the answer.</summary>
public enum LinkToMobileOP
{
    CheckOperMobileLimit = 0,
    MobileOPGetSMSCode = 1,
    MobileOPVerificationSMSCode = 2,
    ChangeBindVerificationSMSCode = 3,
    MailAssistanceVerificationSMSCode = 4,
    VerifyMobileIsRegister = 5,
}

/// <summary>What the window of the linked mail box is told, each time with the answer.</summary>
public enum LinkToMailOP
{
    GetSMSCode = 0,
    VerificationCode = 1,
    MobileAssistanceVerificationCode = 2,
    CheckUnbindMailLimit = 3,
}

/// <summary>What the window of the linked accounts is told.</summary>
public enum LinkAccOp
{
    Close = 0,

    /// <summary>With the linked number as it is shown, empty without one.</summary>
    ShowLinkInfo = 1,
}

/// <summary>What the window is told in which a player says how he proves a deletion.</summary>
public enum DeletAccTypeOp
{
    /// <summary>With the linked accounts, and the phone's number and area.</summary>
    GEIINFO = 0,

    CONTINUE = 2,
}

/// <summary>What the window is told that asks whether a stopped account comes back.</summary>
public enum ActivityAccOp
{
    ACTIVITYSUCCESE = 1,
}

/// <summary>What the phone window is opened for.</summary>
public enum LoginPanelType
{
    Normal = 0,

    /// <summary>A number is linked to the account that is logged in.</summary>
    LinkAcc = 1,
}
