namespace Vorna;

public sealed class FaceBookUtils : Singleton<FaceBookUtils>
{
    public string AppId => "";

    public string LimitNonce => "";

    public string LimitToken => "";

    public string m_id => "";

    public string m_token => "";

    /// <summary>Signing in needs the page of the network, which a deployment without one does not have.</summary>
    public void Login(IReadOnlyList<string> permissions) => UIManager.Inst.MakeSpecifyToast("ids_toast_signin_unavailable");

    public void LogOut()
    {
    }

    public void GetFaceBookFriendsList()
    {
    }
}
