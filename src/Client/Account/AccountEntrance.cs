namespace Vorna;

/// <summary>The way in without a question: with the login that is stored on this device, else as a guest.</summary>
public static class AccountEntrance
{
    public static void Enter() => LoginHttpRequest.Inst.RequestGatewayUrl(LogIn, LogIn);

    static void LogIn()
    {
        var player = PlayerData.Inst;
        if (!PlayerData.HasLoginInfo)
        {
            GameMain.m_inst.LoginType = LoginType.GUEST;
            LoginHttpRequest.Inst.StartGuestLogin();
            return;
        }
        player.ParseData(PlayerData.GetUserInfo());
        HallNet.Inst.StartConnect();
    }
}
