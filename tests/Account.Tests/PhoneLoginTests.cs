using System.Collections.Concurrent;

namespace Vorna.Tests;

public sealed class PhoneLoginTests : IDisposable
{
    const string Number = "0612345";
    const string Password = "river 7 stones";

    readonly TestClient client = new();
    readonly ConcurrentQueue<string> codes = [];
    readonly List<(string Window, object Key, object?[]? Args)> told = [];

    public PhoneLoginTests()
    {
        client.Server.Messages.CodeSent += (_, code) => codes.Enqueue(code);
        Listen();
    }

    public void Dispose() => client.Dispose();

    static string AreaCode => GameData.Inst.AreaCode.ToString();

    void Listen()
    {
        EventManager.Inst.onUIEvents += (window, key, args) => told.Add((window, key, args));
        GameMain.m_inst.LoginType = LoginType.MOBILE;
    }

    object?[] Answer(object key)
    {
        TestApp.Until(() => told.Exists(message => key.Equals(message.Key)));
        var answer = told.Last(message => key.Equals(message.Key));
        told.Clear();
        return answer.Args ?? [];
    }

    string AskForCode(CodeType purpose)
    {
        codes.Clear();
        LoginHttpRequest.Inst.SMSCodeSend(Number, purpose);
        Answer(LoginOP.CODE_SENT);
        Assert.True(codes.TryDequeue(out var code));
        return code;
    }

    [Fact]
    public void A_code_belongs_to_its_phone_whatever_country_was_chosen_last()
    {
        GameData.Inst.AreaCode = 1;
        LoginHttpRequest.Inst.SMSCodeSendFirst("15112345678", "49", CodeType.STOPUSEACC);
        Answer(DeletCheckOp.SENDSMSCODESUCCESS);
        Assert.True(codes.TryDequeue(out var code));
        LoginHttpRequest.Inst.SMSVerify("15112345678", "49", code, CodeType.STOPUSEACC);
        Assert.Equal([true], Answer(DeletCheckOp.CHECKSMSCODE));
    }

    [Fact]
    public void A_number_signs_up_and_gets_in_on_another_device()
    {
        var login = LoginHttpRequest.Inst;
        login.OnCheckVisitorAccount(1, AreaCode, Number, "");
        Assert.Equal([false, false], Answer(LoginOP.NUMBER_CHECKED));
        var code = AskForCode(CodeType.REGISTER);
        login.SMSVerify(Number, "nothing", CodeType.REGISTER);
        Assert.Equal([false], Answer(LoginOP.CODE_CHECKED));
        login.SMSVerify(Number, code, CodeType.REGISTER);
        Assert.Equal([true], Answer(LoginOP.CODE_CHECKED));
        login.MBRegister(Number, Password, code, null);
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        var (id, name) = (PlayerData.Inst.id, PlayerData.Inst.name);
        Assert.Equal((int)LoginType.MOBILE, PlayerData.Inst.LoginType);

        client.Open("elsewhere");
        Listen();
        LoginHttpRequest.Inst.OnCheckVisitorAccount(1, AreaCode, Number, "");
        Assert.Equal([false, true], Answer(LoginOP.NUMBER_CHECKED));
        var hasEntered = false;
        LoginHttpRequest.Inst.MBLogin(Number, "a wrong one", () => hasEntered = true);
        Answer(StartOP.SHOW_LOGIN_BTNS);
        Assert.False(hasEntered);
        LoginHttpRequest.Inst.MBLogin(Number, Password, () => hasEntered = true);
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        Assert.Equal((id, name, true), (PlayerData.Inst.id, PlayerData.Inst.name, hasEntered));
    }

    [Fact]
    public void A_guest_takes_his_account_along_to_his_number()
    {
        TestClient.LogIn();
        var id = PlayerData.Inst.id;
        var isBound = false;
        EventManager.Inst.OnAccountBind += () => isBound = true;
        LoginHttpRequest.Inst.UserMobileBindAndJudument(AskForCode(CodeType.BIND), Password, Number);
        TestApp.Until(() => isBound);
        Assert.False(PlayerData.Inst.IsTourist);

        client.Open("elsewhere");
        Listen();
        LoginHttpRequest.Inst.MBLogin(Number, Password, null);
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        Assert.Equal(id, PlayerData.Inst.id);
    }
}
