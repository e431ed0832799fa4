using System.Text.RegularExpressions;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// The pages on which a player links phone and mail, changes or removes them. Each step is proved with a code. These answers always succeed as
/// such; what came of the step stands in a code of its own.
/// </summary>
sealed partial class LinkedContacts(Contacts contacts, VerificationCodes codes, Database database, ServerClock clock)
{
    const int LongestMail = 254;

    /// <summary>What somebody wants to do with his phone; the other thing is to take it away.</summary>
    const int ChangesNumber = 1;

    static readonly TimeSpan untilMail = TimeSpan.FromMinutes(30);

    /// <summary>Who has shown with his phone that he may link a mail box, with which the phone can be changed later; each with the time until then.</summary>
    readonly Dictionary<int, TimeSpan> mayLinkMail = [];

    [Post(VornaSwaggerProtocal.AccountRelateInfo)]
    public List<AccountRelateInfoModel> Links(ApiCall call)
    {
        var phone = contacts.PhoneOf(call.PlayerId);
        return
        [
            new()
            {
                registerType = (int)LoginType.MOBILE,
                isRelated = phone != null,
                mobile = phone?.Number ?? "",
                areaCode = phone?.Area ?? "",
                email = contacts.MailOf(call.PlayerId),
            }
        ];
    }

    /// <summary>Nobody has to wait for a change.</summary>
    [Post(VornaSwaggerProtocal.CheckCanUnbound)]
    public CheckCanUnboundResModel MayChange(ApiCall call, CheckCanUnbound request) => new()
    {
        canUnbound = request.verificationType == (int)VerificationType.Mail
            ? contacts.MailOf(call.PlayerId).Length > 0 : request.operationType == ChangesNumber && contacts.PhoneOf(call.PlayerId) != null,
        allowedTimeUnx = clock.Seconds,
        operationType = request.operationType,
    };

    // Phone

    [Post(VornaSwaggerProtocal.GeeTestJudAddNewV2)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddNewV2)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddNew)]
    public VerificationCodeRepModel SendToPhone(ApiCall call, SmsCodeAddV3ParamModel request) =>
        Outcome(PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone ? ErrorCodeDefine.NoToast
            : codes.Send(phone.ToString(), (CodeType)request.codeType, call.Address) ? ErrorCodeDefine.Success : ErrorCodeDefine.TooOften);

    [Post(VornaSwaggerProtocal.SmsCodeJudgmentNew)]
    public VerificationCodeRepModel CheckFromPhone(ApiCall call, SmsCodeJudgmentV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || !codes.IsRight(phone.ToString(), request.smsCode, (CodeType)request.codeType))
            return Outcome(false);
        if (request.codeType == (int)CodeType.PHONEBEFOREMAIL && phone == contacts.PhoneOf(call.PlayerId))
            mayLinkMail[call.PlayerId] = clock.Elapsed + untilMail;
        return Outcome(true);
    }

    /// <summary>Proved by the old phone or the mail box, and by the new phone.</summary>
    [Post(VornaSwaggerProtocal.AccounChangeMobileAndJudgment)]
    public ChangeMobileRepModel ChangePhone(ApiCall call, ChangeMobileParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || contacts.PhoneOf(call.PlayerId) is not { } old)
            return Changed(ErrorCodeDefine.NoToast);
        var (address, purpose) = request.verificationType == (int)VerificationType.Mail
            ? (contacts.MailOf(call.PlayerId), (Enum)MailCodeType.CHANGEPHONE)
            : (old.ToString(), CodeType.REGISTERORLOGIN);
        if (!codes.IsRight(phone.ToString(), request.smsCode, CodeType.NEWPHONE) || !codes.Use(address, request.firstVerifyCode, purpose))
            return Changed(ErrorCodeDefine.WrongCode);
        codes.Use(phone.ToString(), request.smsCode, CodeType.NEWPHONE);
        return Changed(contacts.ChangePhone(call.PlayerId, phone) ? ErrorCodeDefine.Success : ErrorCodeDefine.NumberTaken, phone);
    }

    /// <summary>A phone is the only way into its account here, so nobody can take it away, with whatever code.</summary>
    [Post(VornaSwaggerProtocal.AccounUnbindMobileAndJudgment)]
    public static VerificationCodeRepModel RemovePhone() => Outcome(ErrorCodeDefine.WrongCode);

    // Mail

    [Post(VornaSwaggerProtocal.SendEmailCodeNew)]
    public VerificationCodeRepModel SendToMail(ApiCall call, SendEmailCodeParamModel request)
    {
        var purpose = (MailCodeType)request.verificationCodeTypeEnum;
        return Outcome(AddressFor(call.PlayerId, purpose, request.email) is not { } mail ? ErrorCodeDefine.NoToast
            : codes.Send(mail, purpose, call.Address) ? ErrorCodeDefine.Success : ErrorCodeDefine.TooOften);
    }

    /// <summary>A right code does at once what it was asked for; only a change of the phone goes on after it.</summary>
    [Post(VornaSwaggerProtocal.VerificationEmailCode)]
    public VerificationCodeRepModel CheckFromMail(ApiCall call, VerificationCodeModel request)
    {
        var purpose = (MailCodeType)request.verificationCodeTypeEnum;
        if (AddressFor(call.PlayerId, purpose, request.email) is not { } mail || !codes.IsRight(mail, request.emailCode, purpose))
            return Outcome(ErrorCodeDefine.WrongCode);
        if (purpose == MailCodeType.CHANGEPHONE)
            return Outcome(ErrorCodeDefine.Success);
        if (purpose == MailCodeType.LINK && !(mayLinkMail.TryGetValue(call.PlayerId, out var end) && clock.Elapsed < end))
            return Outcome(ErrorCodeDefine.WrongCode);
        codes.Use(mail, request.emailCode, purpose);
        if (purpose == MailCodeType.LINK)
        {
            contacts.LinkMail(call.PlayerId, mail);
            database.Afterwards(() => mayLinkMail.Remove(call.PlayerId));
        }
        else
            contacts.RemoveMail(call.PlayerId);
        return Outcome(ErrorCodeDefine.Success);
    }

    [Post(VornaSwaggerProtocal.OnlyVerificationEmailCode)]
    public VerificationCodeRepModel OnlyCheckFromMail(ApiCall call, VerificationCodeModel request)
    {
        var purpose = (MailCodeType)request.verificationCodeTypeEnum;
        return Outcome(AddressFor(call.PlayerId, purpose, request.email) is { } mail && codes.IsRight(mail, request.emailCode, purpose));
    }

    /// <summary>A new address is the typed one; everything else is proved at the linked one.</summary>
    string? AddressFor(int player, MailCodeType purpose, string? typed)
    {
        if (purpose is MailCodeType.REMOVE or MailCodeType.CHANGEPHONE)
            return contacts.MailOf(player) is { Length: > 0 } mail ? mail : null;
        return purpose == MailCodeType.LINK && typed is { Length: <= LongestMail } && MailAddress().IsMatch(typed) ? typed : null;
    }

    static VerificationCodeRepModel Outcome(bool isRight) => Outcome(isRight ? ErrorCodeDefine.Success : ErrorCodeDefine.WrongCode);

    static VerificationCodeRepModel Outcome(int code) => new()
    {
        resultCodeEnum = code,
        isSuccess = code == ErrorCodeDefine.Success,
        sendCd = code == ErrorCodeDefine.Success ? VerificationCodes.Pause : 0,
        verifyCode = "",
    };

    static ChangeMobileRepModel Changed(int code, PhoneNumber? phone = null) =>
        new() { resultCodeEnum = code, mobile = phone?.Number ?? "", areaCode = phone?.Area ?? "" };

    [GeneratedRegex(@"^[^@\s\p{C}]+@[^@\s\p{C}]+\.[^@\s\p{C}]+\z")]
    private static partial Regex MailAddress();
}
