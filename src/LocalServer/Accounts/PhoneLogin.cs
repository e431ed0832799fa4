using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Logging in, signing up and finding back with a phone number. Passwords arrive as digests and are compared as they are.</summary>
sealed class PhoneLogin(
    Accounts accounts, Devices devices, Contacts contacts, VerificationCodes codes, PasswordGuesses guesses, Tokens tokens, LoginAnswers answers)
{
    const int PasswordLength = 32;

    /// <summary>Whether the device has a guest, and whether the number has an account.</summary>
    [Post(VornaSwaggerProtocal.CheckVisitorAccount, BeforeLogin = true)]
    public CheckVisitorAccountModel Check(CheckVisitorAccountParamModel request) => new()
    {
        hasVisitor = devices.PlayerOf(request.deviceId ?? "") != null,
        isBind = PhoneNumber.Of(request.areaCode, request.mobile) is { } phone && contacts.OwnerOf(phone) != null,
    };

    /// <summary>The result code is the answer.</summary>
    [Post(VornaSwaggerProtocal.MobileIsRegister, BeforeLogin = true)]
    public Answer<bool> IsRegistered(MobileIsRegisterParamModel request) =>
        PhoneNumber.Of(request.areaCode, request.mobile) is { } phone && contacts.OwnerOf(phone) != null ? Refusal.NumberTaken : Refusal.NumberFree;

    [Post(VornaSwaggerProtocal.LoginByMobilePwd, BeforeLogin = true)]
    public async Task<Answer<AccountModel>> LogIn(ApiCall call, MobileLoginV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || contacts.OwnerOf(phone) is not { } id || accounts.Find(id) is not { } player)
            return Refusal.NoAccount;
        if (!guesses.IsAllowed(call.Address))
            return Refusal.TooOften;
        guesses.Add(call.Address);
        if (!await contacts.IsPassword(phone, request.password ?? ""))
            return Refusal.WrongPassword;
        guesses.TakeBack(call.Address);
        return answers.LetIn(player, LoginType.MOBILE, request.languageId);
    }

    [Post(VornaSwaggerProtocal.GeeTestJudAddV2, BeforeLogin = true)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddV2, BeforeLogin = true)]
    public Answer<VerificationCodeRepModel> SendCode(ApiCall call, SmsCodeAddV3ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone)
            return Refusal.Silent;
        if (!codes.Send(phone.ToString(), (CodeType)request.codeType, call.Address))
            return Refusal.TooOften;
        return new VerificationCodeRepModel { verifyCode = "" };
    }

    [Post(VornaSwaggerProtocal.SmsCodeJudgment, BeforeLogin = true)]
    public Answer<bool> CheckCode(SmsCodeJudgmentV2ParamModel request) =>
        PhoneNumber.Of(request.areaCode, request.mobile) is { } phone && codes.IsRight(phone.ToString(), request.smsCode, (CodeType)request.codeType)
            ? true : Refusal.WrongCode;

    [Post(VornaSwaggerProtocal.MobileRegisterBySmsCode, BeforeLogin = true)]
    public async Task<Answer<AccountModel>> SignUp(MobileAccountAddV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || !IsPassword(request.password))
            return Refusal.Silent;
        if (contacts.OwnerOf(phone) != null)
            return Refusal.NumberTaken;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.REGISTER, CodeType.REGISTERORLOGIN, CodeType.BIND))
            return Refusal.WrongCode;
        var player = answers.CreatePlayer(request.nationalityId, request.languageId);
        return await contacts.Link(phone, player.Id, request.password!)
            ? answers.LetIn(player, LoginType.MOBILE, request.languageId, isNew: true) : Refusal.NumberTaken;
    }

    /// <summary>A new password ends all other logins.</summary>
    [Post(VornaSwaggerProtocal.SetPwdBySmsCode, BeforeLogin = true)]
    public async Task<Answer<AccountModel>> SetPassword(ResetPasswordV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || contacts.OwnerOf(phone) is not { } id || accounts.Find(id) is not { } player)
            return Refusal.NoAccount;
        if (!IsPassword(request.newPwd))
            return Refusal.Silent;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.FINDPASS))
            return Refusal.WrongCode;
        await contacts.Link(phone, id, request.newPwd!);
        tokens.EndAll(id);
        return answers.LetIn(player, LoginType.MOBILE);
    }

    /// <summary>
    /// Who came as a guest comes with this number from now on, and nobody without it: his device no longer opens the account.
    /// A number that is there already changes only by way of the old one.
    /// </summary>
    [Post(VornaSwaggerProtocal.VisitorBindMobileAndJudgment)]
    [Post(VornaSwaggerProtocal.AccountRelateMobileAndJudgment)]
    public async Task<Answer<bool>> Link(ApiCall call, BindMobileV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || !IsPassword(request.password) || contacts.PhoneOf(call.PlayerId) != null)
            return Refusal.Silent;
        if (contacts.OwnerOf(phone) != null)
            return Refusal.NumberTaken;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.BIND, CodeType.LINK, CodeType.REGISTER, CodeType.REGISTERORLOGIN))
            return Refusal.WrongCode;
        if (!await contacts.Link(phone, call.PlayerId, request.password!))
            return Refusal.NumberTaken;
        devices.Forget(call.PlayerId);
        return true;
    }

    static bool IsPassword(string? digest) => digest is { Length: PasswordLength } && digest.All(char.IsAsciiHexDigitLower);
}
