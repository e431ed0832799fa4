using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Logging in, signing up and finding back with a phone number. Passwords arrive as digests and are compared as they are.</summary>
sealed class PhoneLogin(Accounts accounts, Devices devices, Contacts contacts, VerificationCodes codes, Tokens tokens, LoginAnswers answers)
{
    const int PasswordLength = 32;

    static readonly Refusal NoAccount = new(102);
    static readonly Refusal WrongCode = new(103);
    static readonly Refusal WrongPassword = new(106);
    static readonly Refusal NumberIsTaken = new(302);
    static readonly Refusal NumberIsFree = new(303);

    /// <summary>Whether the device has a guest, and whether the number has an account.</summary>
    [Post(VornaSwaggerProtocal.CheckVisitorAccount, BeforeLogin = true)]
    public object Check(JsonObject body) => new
    {
        HasVisitor = devices.PlayerOf(body.Text("deviceId")) != null,
        IsBind = PhoneNumber.Of(body) is { } phone && contacts.OwnerOf(phone) != null,
    };

    [Post(VornaSwaggerProtocal.MobileIsRegister, BeforeLogin = true)]
    public Refusal IsRegistered(JsonObject body) => PhoneNumber.Of(body) is { } phone && contacts.OwnerOf(phone) != null ? NumberIsTaken : NumberIsFree;

    [Post(VornaSwaggerProtocal.LoginByMobilePwd, BeforeLogin = true)]
    public object LogIn(JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone || contacts.OwnerOf(phone) is not { } id || accounts.Find(id) is not { } player)
            return NoAccount;
        return contacts.IsPassword(phone, body.Text("password")) ? answers.LetIn(player, LoginMethod.Phone, LanguageOf(body)) : WrongPassword;
    }

    [Post(VornaSwaggerProtocal.GeeTestJudAddV2, BeforeLogin = true)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddV2, BeforeLogin = true)]
    public object SendCode(JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone || !codes.Send(phone.ToString(), PurposeOf(body)))
            return Refusal.Silent;
        return new { VerifyCode = "" };
    }

    [Post(VornaSwaggerProtocal.SmsCodeJudgment, BeforeLogin = true)]
    public object CheckCode(JsonObject body) =>
        PhoneNumber.Of(body) is { } phone && codes.IsRight(phone.ToString(), CodeOf(body), PurposeOf(body)) ? true : WrongCode;

    [Post(VornaSwaggerProtocal.MobileRegisterBySmsCode, BeforeLogin = true)]
    public object SignUp(JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone || !IsPassword(body.Text("password")))
            return Refusal.Silent;
        if (contacts.OwnerOf(phone) != null)
            return NumberIsTaken;
        if (!codes.Use(phone.ToString(), CodeOf(body), CodePurpose.Register, CodePurpose.RegisterOrLogIn, CodePurpose.Bind))
            return WrongCode;
        var player = answers.CreatePlayer(body.Number("nationalityId"));
        return contacts.Link(phone, player.Id, body.Text("password"))
            ? answers.LetIn(player, LoginMethod.Phone, LanguageOf(body), isNew: true) : NumberIsTaken;
    }

    /// <summary>A new password ends all other logins.</summary>
    [Post(VornaSwaggerProtocal.SetPwdBySmsCode, BeforeLogin = true)]
    public object SetPassword(JsonObject body)
    {
        if (PhoneNumber.Of(body) is not { } phone || contacts.OwnerOf(phone) is not { } id || accounts.Find(id) is not { } player)
            return NoAccount;
        var password = body.Text("newPwd");
        if (!IsPassword(password))
            return Refusal.Silent;
        if (!codes.Use(phone.ToString(), CodeOf(body), CodePurpose.FindPassword))
            return WrongCode;
        contacts.Link(phone, id, password);
        tokens.EndAll(id);
        return answers.LetIn(player, LoginMethod.Phone, LanguageOf(body));
    }

    /// <summary>
    /// Who came as a guest comes with this number from now on, and nobody without it: his device no longer opens the account.
    /// A number that is there already changes only by way of the old one.
    /// </summary>
    [Post(VornaSwaggerProtocal.VisitorBindMobileAndJudgment)]
    [Post(VornaSwaggerProtocal.AccountRelateMobileAndJudgment)]
    public object Link(ApiCall call, JsonObject body)
    {
        var password = body.Text("password");
        if (PhoneNumber.Of(body) is not { } phone || !IsPassword(password) || contacts.PhoneOf(call.PlayerId) != null)
            return Refusal.Silent;
        if (contacts.OwnerOf(phone) != null)
            return NumberIsTaken;
        if (!codes.Use(phone.ToString(), CodeOf(body), CodePurpose.Bind, CodePurpose.Link, CodePurpose.Register, CodePurpose.RegisterOrLogIn))
            return WrongCode;
        if (!contacts.Link(phone, call.PlayerId, password))
            return NumberIsTaken;
        devices.Forget(call.PlayerId);
        return true;
    }

    static string CodeOf(JsonObject body) => body.Text("smsCode");

    static CodePurpose PurposeOf(JsonObject body) => (CodePurpose)body.Number("codeType");

    static int LanguageOf(JsonObject body) => body.Number("languageId");

    static bool IsPassword(string digest) => digest.Length == PasswordLength && digest.All(char.IsAsciiHexDigitLower);
}
