using VornaSwagger;

namespace Vorna.LocalServer;

sealed class TokenRefresh(Tokens tokens, OnlinePlayers online)
{
    [Post(VornaSwaggerProtocal.RefreshAccountTokenV2)]
    public AccountTokenModel Refresh(ApiCall call)
    {
        var token = tokens.Issue(call.PlayerId);
        tokens.End(call.Token);
        if (online.Find(call.PlayerId) is { } hall && hall.Token == call.Token)
            hall.Token = token;
        return new AccountTokenModel { token = token };
    }

    [Post(VornaSwaggerProtocal.LoginOut)]
    public bool LogOut(ApiCall call)
    {
        tokens.End(call.Token);
        return true;
    }
}
