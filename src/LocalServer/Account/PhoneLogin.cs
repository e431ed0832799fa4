using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Logging in, signing up and finding back with a phone number. Passwords arrive as digests and are compared as they are. Sealing one takes long:
/// it comes first, and what is checked after it is booked in the same step.
/// </summary>
sealed class PhoneLogin(
    Database database, Accounts accounts, Devices devices, Contacts contacts, VerificationCodes codes, PasswordGuesses guesses, Tokens tokens, LoginAnswers answers, Purse purse)
{
    const int PasswordLength = 32;

    /// <summary>Whether the device has a guest, and whether the number has an account.</summary>
    [Post(VornaSwaggerProtocal.CheckVisitorAccount, BeforeLogin = true)]
    public CheckVisitorAccountModel Check(CheckVisitorAccountParamModel request)
    {
        var visitor = devices.PlayerOf(request.deviceId ?? "") is { } id ? accounts.Find(id) : null;
        var owned = visitor == null ? new Balance(0, 0) : purse.BalanceOf(visitor.Id);
        return new()
        {
            hasVisitor = visitor != null,
            isBind = PhoneNumber.Of(request.areaCode, request.mobile) is { } phone && contacts.OwnerOf(phone) != null,
            visitorLevel = visitor?.Level ?? 0,
            visitorCoins = owned.Coins,
            visitorDiamonds = owned.Diamonds,
        };
    }

    /// <summary>The result code is the answer.</summary>
    [Post(VornaSwaggerProtocal.MobileIsRegister, BeforeLogin = true)]
    public Answer<bool> IsRegistered(MobileIsRegisterParamModel request) =>
        PhoneNumber.Of(request.areaCode, request.mobile) is { } phone && contacts.OwnerOf(phone) != null ? Refusal.NumberTaken : Refusal.NumberFree;

    [Post(VornaSwaggerProtocal.LoginByMobilePwd, BeforeLogin = true)]
    public async Task<Answer<AccountModel>> LogIn(ApiCall call, MobileLoginV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || OwnerOf(phone) == null)
            return Refusal.NoAccount;
        if (await Check(call, phone, request.password) is { } refusal)
            return refusal;
        return database.Transaction<Answer<AccountModel>>(() => OwnerOf(phone) is { } player ? answers.LetIn(player, LoginType.MOBILE, request.languageId) : Refusal.NoAccount);
    }

    async Task<Refusal?> Check(ApiCall call, PhoneNumber phone, string? password)
    {
        if (!guesses.IsAllowed(call.Address))
            return Refusal.TooOften;
        guesses.Add(call.Address);
        if (!await contacts.IsPassword(phone, password ?? ""))
            return Refusal.WrongPassword;
        guesses.TakeBack(call.Address);
        return null;
    }

    [Post(VornaSwaggerProtocal.GeeTestJudAddV2, BeforeLogin = true)]
    [Post(VornaSwaggerProtocal.SmsCodeJudAddV2, BeforeLogin = true)]
    public Answer<VerificationCodeRepModel> SendCode(ApiCall call, SmsCodeAddV3ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone)
            return Refusal.Failed;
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
            return Refusal.Failed;
        var password = await Contacts.Seal(request.password!);
        return database.Transaction(() => SignUp(request, phone, password));
    }

    Answer<AccountModel> SignUp(MobileAccountAddV2ParamModel request, PhoneNumber phone, Contacts.Password password)
    {
        if (contacts.OwnerOf(phone) != null)
            return Refusal.NumberTaken;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.REGISTER, CodeType.REGISTERORLOGIN, CodeType.BIND))
            return Refusal.WrongCode;
        var player = answers.CreatePlayer(request.nationalityId, request.languageId);
        contacts.Link(phone, player.Id, password);
        return answers.LetIn(player, LoginType.MOBILE, request.languageId, isNew: true);
    }

    /// <summary>A new password ends all other logins.</summary>
    [Post(VornaSwaggerProtocal.SetPwdBySmsCode, BeforeLogin = true)]
    public async Task<Answer<AccountModel>> SetPassword(ResetPasswordV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || OwnerOf(phone) == null)
            return Refusal.NoAccount;
        if (!IsPassword(request.newPwd))
            return Refusal.Failed;
        var password = await Contacts.Seal(request.newPwd!);
        return database.Transaction(() => SetPassword(request, phone, password));
    }

    Answer<AccountModel> SetPassword(ResetPasswordV2ParamModel request, PhoneNumber phone, Contacts.Password password)
    {
        if (OwnerOf(phone) is not { } player)
            return Refusal.NoAccount;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.FINDPASS))
            return Refusal.WrongCode;
        contacts.Link(phone, player.Id, password);
        tokens.EndAll(player.Id);
        return answers.LetIn(player, LoginType.MOBILE);
    }

    /// <summary>
    /// Who came as a guest comes with this number from now on, and nobody without it: his device no longer opens the account.
    /// A number that is there already changes only by way of the old one. Whoever missed the answer links the same number again.
    /// </summary>
    [Post(VornaSwaggerProtocal.VisitorBindMobileAndJudgment)]
    [Post(VornaSwaggerProtocal.AccountRelateMobileAndJudgment)]
    public async Task<Answer<bool>> Link(ApiCall call, BindMobileV2ParamModel request)
    {
        if (PhoneNumber.Of(request.areaCode, request.mobile) is not { } phone || !IsPassword(request.password))
            return Refusal.Failed;
        var password = await Contacts.Seal(request.password!);
        // The same wish can have come once more meanwhile, when the first answer was too slow.
        if (contacts.PhoneOf(call.PlayerId) == phone)
            return await Check(call, phone, request.password) is { } refusal ? refusal : true;
        return database.Transaction(() => Link(call.PlayerId, request, phone, password));
    }

    Answer<bool> Link(int player, BindMobileV2ParamModel request, PhoneNumber phone, Contacts.Password password)
    {
        if (contacts.PhoneOf(player) != null)
            return Refusal.Failed;
        if (contacts.OwnerOf(phone) != null)
            return Refusal.NumberTaken;
        if (!codes.Use(phone.ToString(), request.smsCode, CodeType.BIND, CodeType.LINK, CodeType.REGISTER, CodeType.REGISTERORLOGIN))
            return Refusal.WrongCode;
        contacts.Link(phone, player, password);
        devices.Forget(player);
        return true;
    }

    Player? OwnerOf(PhoneNumber phone) => contacts.OwnerOf(phone) is { } id ? accounts.Find(id) : null;

    static bool IsPassword(string? digest) => digest is { Length: PasswordLength } && digest.All(char.IsAsciiHexDigitLower);
}
