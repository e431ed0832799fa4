using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// The pages on which a player links phone and mail, changes or removes them. Each step is proved with a code. These answers always succeed as
/// such; what came of the step stands in a code of its own.
/// </summary>
sealed partial class LinkedContacts(Contacts contacts, VerificationCodes codes)
{
    const int Phone = 1;
    const int Mail = 2;
    const int Success = 200;
    const int WrongCode = 103;
    const int NumberIsTaken = 302;
    const int NotPossible = 512;
    const int LongestMail = 254;

    /// <summary>Mail purposes are numbered apart from those of phones.</summary>
    const int MailPurposes = 100;

    [Post(VornaSwaggerProtocal.AccountRelateInfo)]
    public object Links(ApiCall call)
    {
        var phone = contacts.PhoneOf(call.PlayerId);
        return new[]
        {
            new
            {
                RegisterType = Phone, IsRelated = phone != null, Mobile = phone?.Number ?? "", AreaCode = phone?.Area ?? "", Email = contacts.MailOf(call.PlayerId),
            }
        };
    }

    /// <summary>Nobody has to wait for a change.</summary>
    [Post(VornaSwaggerProtocal.CheckCanUnbound)]
    public object MayChange(ApiCall call, JsonObject body) => new
    {
        CanUnbound = body.Number("verificationType") == Mail ? contacts.MailOf(call.PlayerId).Length > 0 : contacts.PhoneOf(call.PlayerId) != null,
        AllowedTimeUnx = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        OperationType = body.Number("operationType"),
    };

    // Phone

    [Post(VornaSwaggerProtocal.GeeTestJudAddNewV2)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddNewV2)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddNew)]
    public object SendToPhone(JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone)
            return Outcome(NotPossible);
        return Outcome(codes.Send(phone.ToString(), (CodePurpose)body.Number("codeType")) ? Success : NotPossible);
    }

    [Post(VornaSwaggerProtocal.SmsCodeJudgmentNew)]
    public object CheckFromPhone(JsonObject body) => Outcome(
        PhoneNumber.Of(body) is { } phone && codes.IsRight(phone.ToString(), body.Text("smsCode"), (CodePurpose)body.Number("codeType"))
            ? Success : WrongCode);

    /// <summary>Proved by the old phone or the mail box, and by the new phone.</summary>
    [Post(VornaSwaggerProtocal.AccounChangeMobileAndJudgment)]
    public object ChangePhone(ApiCall call, JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone || contacts.PhoneOf(call.PlayerId) is not { } old)
            return Changed(NotPossible);
        var (address, purpose) = body.Number("verificationType") == Mail
            ? (contacts.MailOf(call.PlayerId), CodePurpose.ChangePhoneByMail)
            : (old.ToString(), CodePurpose.RegisterOrLogIn);
        if (!codes.IsRight(phone.ToString(), body.Text("smsCode"), CodePurpose.NewPhone) || !codes.Use(address, body.Text("firstVerifyCode"), purpose))
            return Changed(WrongCode);
        codes.Use(phone.ToString(), body.Text("smsCode"), CodePurpose.NewPhone);
        return Changed(contacts.ChangePhone(call.PlayerId, phone) ? Success : NumberIsTaken, phone);
    }

    [Post(VornaSwaggerProtocal.AccounUnbindMobileAndJudgment)]
    public object RemovePhone(ApiCall call, JsonObject body)
    {
        if (contacts.PhoneOf(call.PlayerId) is not { } phone || !codes.Use(phone.ToString(), body.Text("smsCode"), CodePurpose.RemovePhone))
            return Outcome(WrongCode);
        contacts.RemovePhone(call.PlayerId);
        return Outcome(Success);
    }

    // Mail

    [Post(VornaSwaggerProtocal.SendEmailCodeNew)]
    public object SendToMail(ApiCall call, JsonObject body)
    {
        var purpose = MailPurposeOf(body);
        if (AddressFor(call.PlayerId, purpose, body) is not { } mail)
            return Outcome(NotPossible);
        return Outcome(codes.Send(mail, purpose) ? Success : NotPossible);
    }

    /// <summary>A right code does at once what it was asked for; only a change of the phone goes on after it.</summary>
    [Post(VornaSwaggerProtocal.VerificationEmailCode)]
    public object CheckFromMail(ApiCall call, JsonObject body)
    {
        var purpose = MailPurposeOf(body);
        if (AddressFor(call.PlayerId, purpose, body) is not { } mail || !codes.IsRight(mail, body.Text("emailCode"), purpose))
            return Outcome(WrongCode);
        if (purpose == CodePurpose.ChangePhoneByMail)
            return Outcome(Success);
        codes.Use(mail, body.Text("emailCode"), purpose);
        if (purpose == CodePurpose.LinkMail)
            contacts.LinkMail(call.PlayerId, mail);
        else if (purpose == CodePurpose.RemoveMail)
            contacts.RemoveMail(call.PlayerId);
        else
            contacts.RemovePhone(call.PlayerId);
        return Outcome(Success);
    }

    [Post(VornaSwaggerProtocal.OnlyVerificationEmailCode)]
    public object OnlyCheckFromMail(ApiCall call, JsonObject body)
    {
        var purpose = MailPurposeOf(body);
        return Outcome(AddressFor(call.PlayerId, purpose, body) is { } mail && codes.IsRight(mail, body.Text("emailCode"), purpose) ? Success : WrongCode);
    }

    /// <summary>A new address is the typed one; everything else is proved at the linked one.</summary>
    string? AddressFor(int player, CodePurpose purpose, JsonObject body)
    {
        if (purpose is CodePurpose.RemoveMail or CodePurpose.ChangePhoneByMail or CodePurpose.RemovePhoneByMail)
            return contacts.MailOf(player) is { Length: > 0 } mail ? mail : null;
        var typed = body.Text("email");
        return purpose == CodePurpose.LinkMail && typed.Length <= LongestMail && MailAddress().IsMatch(typed) ? typed : null;
    }

    static CodePurpose MailPurposeOf(JsonObject body) => (CodePurpose)(MailPurposes + body.Number("verificationCodeTypeEnum"));

    static object Outcome(int code) => new
    {
        ResultCodeEnum = code,
        IsSuccess = code == Success,
        SendCd = code == Success ? VerificationCodes.Pause : 0,
        SendCdUnx = 0,
        VerifyCode = "",
    };

    static object Changed(int code, PhoneNumber? phone = null) => new { ResultCodeEnum = code, Mobile = phone?.Number ?? "", AreaCode = phone?.Area ?? "" };

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+$")]
    private static partial Regex MailAddress();
}
