using VornaSwagger;

namespace Vorna;

public enum LoginDetailEnum
{
    None = 0,
    MobileRegist = 1,
    MobileForgetPwd = 2,
    MobileLogin = 3,
}

/// <summary>What the start screen is told.</summary>
public static class StartOP
{
    public static readonly UIMessage SHOWTIP = new();
    public static readonly UIMessage HIDE_GUEST = new();
    public static readonly UIMessage SHOW_LOGIN_BTNS = new();
    public static readonly UIMessage HIDE_LOGIN_BTNS = new();
    public static readonly UIMessage STARTS = new();
    public static readonly UIMessage START_TIMEOUT = new();
    public static readonly UIMessage STOP_TIMEOUT = new();
    public static readonly UIMessage PRIVACEUPDATE = new();
    public static readonly UIMessage GETSERVICE = new();
    public static readonly UIMessage APPLELOGIN = new();
    public static readonly UIMessage RESET_TIMEOUT = new();
    public static readonly UIMessage SHOW_GUEST = new();
}

/// <summary>What the phone sign-in is told.</summary>
public static class LoginOP
{
    /// <summary>With whether the number is bound to the guest's account.</summary>
    public static readonly UIMessage<bool> SET_INFO = new();

    /// <summary>With whether the number has an account.</summary>
    public static readonly UIMessage<bool> LINK_VERIFY_PHONE_REGISTER = new();

    /// <summary>With whether the device has a guest's account, and whether the number has one.</summary>
    public static readonly UIMessage<bool, bool> NUMBER_CHECKED = new();

    /// <summary>A code is on its way.</summary>
    public static readonly UIMessage CODE_SENT = new();

    /// <summary>With whether the code was right.</summary>
    public static readonly UIMessage<bool> CODE_CHECKED = new();
}

/// <summary>What the window that proves a deletion is told.</summary>
public static class DeletCheckOp
{
    /// <summary>With whether the code was right.</summary>
    public static readonly UIMessage<bool> CHECKSMSCODE = new();

    public static readonly UIMessage SENDSMSCODESUCCESS = new();
    public static readonly UIMessage GETSMSCODEFAIL = new();
}

/// <summary>What the window of the linked phone is told, each time with the answer.</summary>
public static class LinkToMobileOP
{
    public static readonly UIMessage<CheckCanUnboundResModel> CheckOperMobileLimit = new();
    public static readonly UIMessage<VerificationCodeRepModel> MobileOPGetSMSCode = new();
    public static readonly UIMessage<VerificationCodeRepModel> MobileOPVerificationSMSCode = new();
    public static readonly UIMessage<ChangeMobileRepModel> ChangeBindVerificationSMSCode = new();
    public static readonly UIMessage<VerificationCodeRepModel> MailAssistanceVerificationSMSCode = new();
    public static readonly UIMessage<bool> VerifyMobileIsRegister = new();
}

/// <summary>What the window of the linked mail box is told, each time with the answer.</summary>
public static class LinkToMailOP
{
    public static readonly UIMessage<VerificationCodeRepModel> GetSMSCode = new();
    public static readonly UIMessage<VerificationCodeRepModel> VerificationCode = new();
    public static readonly UIMessage<VerificationCodeRepModel> MobileAssistanceVerificationCode = new();
    public static readonly UIMessage<CheckCanUnboundResModel> CheckUnbindMailLimit = new();
}

/// <summary>What the window of the linked accounts is told.</summary>
public static class LinkAccOp
{
    public static readonly UIMessage Close = new();

    /// <summary>With the linked number as it is shown, empty without one.</summary>
    public static readonly UIMessage<string> ShowLinkInfo = new();
}

/// <summary>What the window is told in which a player says how he proves a deletion.</summary>
public static class DeletAccTypeOp
{
    /// <summary>With the linked accounts, and the phone's number and area.</summary>
    public static readonly UIMessage<List<int>, MobileInfo?> GEIINFO = new();

    public static readonly UIMessage CONTINUE = new();
}

/// <summary>What the window is told that asks whether a stopped account comes back.</summary>
public static class ActivityAccOp
{
    public static readonly UIMessage ACTIVITYSUCCESE = new();
}

/// <summary>What the phone window is opened for.</summary>
public enum LoginPanelType
{
    Normal = 0,

    /// <summary>A number is linked to the account that is logged in.</summary>
    LinkAcc = 1,
}
