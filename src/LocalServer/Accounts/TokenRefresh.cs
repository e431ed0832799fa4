namespace Vorna.LocalServer;

internal sealed class TokenRefresh(Tokens tokens)
{
    [Post("/VornaGame/V2/AccountRelation/RefreshAccountToken")]
    public object Refresh(ApiCall call)
    {
        var token = tokens.Issue(call.PlayerId);
        tokens.End(call.Token);
        return new { Token = token };
    }

    [Post("/VornaGame/AccountRelation/LoginOut")]
    public bool LogOut(ApiCall call)
    {
        tokens.End(call.Token);
        return true;
    }
}
