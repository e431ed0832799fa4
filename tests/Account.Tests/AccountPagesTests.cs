using System.Collections.Concurrent;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class AccountPagesTests : IDisposable
{
    const string Number = "0612345";
    const string Password = "river 7 stones";

    readonly TestClient client = new();
    readonly ConcurrentDictionary<string, string> codes = [];
    readonly List<(object Key, object?[] Args)> told = [];

    public AccountPagesTests()
    {
        client.Server.Messages.CodeSent += (address, code) => codes[address] = code;
        EventManager.Inst.onUIEvents += (_, key, args) => told.Add((key, args ?? []));
        TestClient.LogIn();
        LoginHttpRequest.Inst.SMSCodeSend(Number, CodeType.LINK);
        Answer(DeletCheckOp.SENDSMSCODESUCCESS);
        PlazaHttpRequest.Inst.SendAccountRelateMobileAndJudgment(Number, Password, codes.Values.Single());
        Assert.Equal([Shown], Answer(LinkAccOp.ShowLinkInfo));
    }

    public void Dispose() => client.Dispose();

    static string Shown => $"+{GameData.Inst.AreaCode}  61 2345";

    object?[] Answer(object key)
    {
        TestApp.Until(() => told.Exists(message => key.Equals(message.Key)));
        var answer = told.Last(message => key.Equals(message.Key)).Args;
        told.Clear();
        return answer;
    }

    [Fact]
    public void The_pages_know_what_the_account_is_linked_with_and_prove_a_mail_box()
    {
        PlazaHttpRequest.Inst.SendAccountRelateInfoRequest();
        Answer(DeletAccTypeOp.GEIINFO);
        Assert.Equal(Shown, PlayerData.Inst.NewAccuntBindMobile?.ToString());
        Assert.Equal([(int)LoginType.MOBILE], PlayerData.Inst.RelateInfoList);

        const string mail = "ana@example.org";
        PlazaHttpRequest.Inst.SendEmailCodeNew(new SendEmailCodeParamModel { email = mail, verificationCodeTypeEnum = 3 });
        Assert.True(Answer(LinkToMailOP.GetSMSCode) is [VerificationCodeRepModel { isSuccess: true, sendCd: 60 }]);
        var proof = new VerificationCodeModel { email = mail, verificationCodeTypeEnum = 3, emailCode = codes[mail] };
        PlazaHttpRequest.Inst.VerificationEmailCode(proof);
        // With the mail box he could take the phone away from the account, so the phone has to agree first.
        Assert.True(Answer(LinkToMailOP.VerificationCode) is [VerificationCodeRepModel { isSuccess: false }]);
        var phone = PlayerData.Inst.NewAccuntBindMobile!;
        codes.Clear();
        PlazaHttpRequest.Inst.GetMobileCode(new SmsCodeAddV2ParamModel { codeType = (int)CodeType.PHONEBEFOREMAIL, mobile = phone.strMobileNum, areaCode = phone.strAreaCode });
        Answer(LinkToMailOP.GetSMSCode);
        PlazaHttpRequest.Inst.VerificationMobileCode(new SmsCodeJudgmentV2ParamModel { codeType = (int)CodeType.PHONEBEFOREMAIL, mobile = phone.strMobileNum, areaCode = phone.strAreaCode, smsCode = codes.Values.Single() });
        Assert.True(Answer(LinkToMailOP.MobileAssistanceVerificationCode) is [VerificationCodeRepModel { isSuccess: true }]);
        PlazaHttpRequest.Inst.VerificationEmailCode(proof);
        Assert.True(Answer(LinkToMailOP.VerificationCode) is [VerificationCodeRepModel { isSuccess: true }]);
        PlazaHttpRequest.Inst.SendAccountRelateInfoRequest();
        Answer(DeletAccTypeOp.GEIINFO);
        Assert.Equal(mail, PlayerData.Inst.AccuntBindMail);
    }

    [Fact]
    public void A_new_number_is_linked_though_the_answer_got_lost()
    {
        const string Change = VornaSwaggerProtocal.AccounChangeMobileAndJudgment;
        var old = PlayerData.Inst.NewAccuntBindMobile!;
        var (first, second) = (CodeFor(old.strMobileNum, CodeType.REGISTERORLOGIN), CodeFor("698765", CodeType.NEWPHONE));
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(Change));
        PlazaHttpRequest.Inst.AccounChangeMobileAndJudgment(new ChangeMobileParamModel
        {
            smsCode = second,
            mobile = "698765",
            areaCode = old.strAreaCode,
            firstVerifyCode = first,
            verificationType = (int)VerificationType.Phone,
        });
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LateAnswers late) => late.Release(Change));
        Assert.True(Answer(LinkToMobileOP.ChangeBindVerificationSMSCode) is [ChangeMobileRepModel { resultCodeEnum: ErrorCodeDefine.Success }]);

        string CodeFor(string number, CodeType purpose)
        {
            codes.Clear();
            PlazaHttpRequest.Inst.GetMobileCode(new SmsCodeAddV2ParamModel { codeType = (int)purpose, mobile = number, areaCode = old.strAreaCode });
            Answer(LinkToMailOP.GetSMSCode);
            return codes.Values.Single();
        }
    }

    [Fact]
    public void Who_has_deleted_his_account_is_asked_back_and_finds_everything()
    {
        var (id, area) = (PlayerData.Inst.id, GameData.Inst.AreaCode);
        var mayLeave = false;
        EventManager.Inst.ShowDeletAccount += () => mayLeave = true;
        PlazaHttpRequest.Inst.SendCheckAccountStoped();
        TestApp.Until(() => mayLeave);
        codes.Clear();
        LoginHttpRequest.Inst.SMSCodeSend(Number, CodeType.STOPUSEACC);
        Answer(DeletCheckOp.SENDSMSCODESUCCESS);
        PlazaHttpRequest.Inst.SendStopUseAccount(1, (int)LoginType.MOBILE, codes.Values.Single(), "612345", "", "", "", "");
        TestApp.Until(() => PlayerData.Inst.id == 0);
        Assert.False(PlayerData.HasLoginInfo);

        GameMain.m_inst.LoginType = LoginType.MOBILE;
        // The start screen takes the code of the country where this computer is, sooner or later.
        GameData.Inst.AreaCode = area;
        LoginHttpRequest.Inst.MBLogin(Number, Password, null);
        TestApp.Until(() => PlayerData.Inst.token.Length > 0);
        Assert.False(PlayerData.Inst.IsLogined);
        PlazaHttpRequest.Inst.SendResumeAccount();
        Answer(ActivityAccOp.ACTIVITYSUCCESE);
        GameData.Inst.AreaCode = area;
        LoginHttpRequest.Inst.MBLogin(Number, Password, null);
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        Assert.Equal(id, PlayerData.Inst.id);
    }
}
