using System.Text.Json.Nodes;

namespace Vorna;

// The account service's login reply. It is stored, so that the next start logs in by itself.
public sealed partial class PlayerData
{
    /// <summary>Takes over the reply and stores it, so that the next start logs in by itself.</summary>
    public void ParseData(string text)
    {
        if (Utils.ToJsonData(text) is not JsonObject { } reply || reply["data"] is not JsonObject data)
            return;
        try
        {
            if (data["id"] != null)
                SetPlayerID(data["id"].ToInt32());
            if (data["token"] != null)
                token = data["token"]!.ToString();
            avatarUrl = data[data.ContainsKey("avatarUrl") ? "avatarUrl" : "avatar"]?.ToString() ?? avatarUrl;
            if (data["nationalId"] != null)
                nationalId = data["nationalId"].ToInt32();
            nationalName = data["nationalName"]?.ToString() ?? nationalName;
            nationalIconUrl = data["nationalIcon"]?.ToString() ?? nationalIconUrl;
            if (data["registerType"] != null)
                registerType = data["registerType"].ToInt32();
            GameData.IsFacebookLogin = registerType == (int)Vorna.LoginType.FACEBOOK;
            if (data["loginType"] != null)
                LoginType = data["loginType"].ToInt32();
            SaveUserInfo(text);
        }
        catch (Exception x)
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            Debuger.LogException(new InvalidOperationException("ParseData Error", x));
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"login parse data error :{Secrets.Mask(text)}", LogTag.HttpError);
        }
    }

    public static bool HasLoginInfo => GetUserInfo().Length > 0;

    /// <summary>The stored login reply, empty when there is none.</summary>
    public static string GetUserInfo() => StoredLogin.Read();

    public static void SaveUserInfo(string text) => StoredLogin.Write(text);

    public void UpdateToken(string value) => token = value;

    public void SetPlayerToken(string value)
    {
        token = value;
        ChangeStored("token", value);
    }

    public static void UpdatePlayerLoginType(int loginType) => ChangeStored("loginType", loginType);

    static void ChangeStored(string member, JsonNode value)
    {
        if (Utils.ToJsonData(GetUserInfo()) is not JsonObject reply || reply["data"] is not JsonObject data)
            return;
        data[member] = value;
        SaveUserInfo(reply.ToJsonString());
    }

    public void SetPlayerID(int value)
    {
        id = value;
        OSUtils.UpdateTidefinUserId(value);
    }

    /// <summary>Whoever asked for something has left, and somebody else plays now.</summary>
    public bool HasFollowed(int player) => player != 0 && id != 0 && player != id;
}
