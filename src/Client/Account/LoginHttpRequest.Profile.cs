using VornaSwagger;

namespace Vorna;

// The profile as the account service keeps it.
public sealed partial class LoginHttpRequest
{
    /// <summary>The language is remembered as unheard until the server has answered.</summary>
    public static void ProfileEdit(string name, string avatar, int nationalityId, int languageId, int gender)
    {
        PlayerPrefs.SetInt(PPDefine.UnheardLanguage, languageId);
        VornaSwaggerApi.ProfileEdit(new AccountProfileUpdateModel { name = name, avatar = avatar, nationalityId = nationalityId, languageId = languageId, gender = gender })
            .Then(isStored =>
            {
                if (isStored && PlayerPrefs.GetInt(PPDefine.UnheardLanguage) == languageId)
                    PlayerPrefs.DeleteKey(PPDefine.UnheardLanguage);
            });
    }

    public static void TellLanguage()
    {
        var player = PlayerData.Inst;
        ProfileEdit(player.name, player.avatarUrl, player.nationalId, LanguageManager.Inst.LangID, player.GenderValue);
    }

    public void RequestProfileInfo() => VornaSwaggerApi.AccountProfileInfo(new AccountProfileInfoV2ParamModel { accountId = PlayerData.Inst.id }).Then(static reply =>
    {
        if (reply == null)
            return;
        PlayerData.Inst.InRoomBroadcast = reply.result is { broadcastStatus: 0 };
        PlayerData.Inst.UpdateProfile(reply);
        var gif = reply.result?.GifAtlasInfo;
        EventManager.Inst.headChanged.Invoke(new Head
        {
            localUrl = reply.result?.avatar ?? "",
            serverUrl = reply.result?.avatar ?? "",
            atlasUrl = gif?.AtlasUrl ?? "",
            frameCount = gif?.FrameCount ?? 1,
            frameRate = gif?.FrameRate ?? 10,
            IsShowGif = gif?.IsShow ?? false,
        });
    });

    public void UploadPushServiceToken(string pushToken) => VornaSwaggerApi.PushDevIdAdd(new PushIdUpdateParamModel { pushDevId = pushToken });
}
