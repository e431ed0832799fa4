namespace Vorna;

public sealed class FaceBookUtils : Singleton<FaceBookUtils>
{
    public string AppId => "";

    public string LimitNonce => "";

    public string LimitToken => "";

    public string m_id => "";

    public string m_token => "";

    public void LogOut()
    {
    }

    public void GetFaceBookFriendsList()
    {
    }
}
