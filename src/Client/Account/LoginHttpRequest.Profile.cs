using VornaSwagger;

namespace Vorna;

// The profile as the account service keeps it.
public sealed partial class LoginHttpRequest
{
    /// <summary>The language is remembered as unheard until the server has answered. What it has told in words is asked for again then.</summary>
    public static void ProfileEdit(string name, string avatar, int nationalityId, int languageId, int gender)
    {
        PlayerPrefs.SetInt(PPDefine.UnheardLanguage, languageId);
        VornaSwaggerApi.ProfileEdit(new AccountProfileUpdateModel { name = name, avatar = avatar, nationalityId = nationalityId, languageId = languageId, gender = gender })
            .Then(isStored =>
            {
                if (!isStored || PlayerPrefs.GetInt(PPDefine.UnheardLanguage) != languageId)
                    return;
                PlayerPrefs.DeleteKey(PPDefine.UnheardLanguage);
                StoreLogic.Inst.RequestGoodsList();
                ChatRoom.CRPlazaLogic.Inst.RequestLabel();
            });
    }

    public static void TellLanguage()
    {
        var player = PlayerData.Inst;
        ProfileEdit(player.name, player.avatarUrl, player.nationalId, LanguageManager.Inst.LangID, player.GenderValue);
    }

    /// <summary>The sent picture becomes the player's. The server can refuse it, and says why.</summary>
    /// <param name="moving">All its frames, when it moves.</param>
    /// <param name="movingUrl">What the server calls them.</param>
    public void SetAccountAvatar(string localUrl, string imageUrl, GifSheet? moving = null, string? movingUrl = null)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIUpload);
        var (frames, speed) = (moving?.Frames ?? 1, moving?.FramesPerSecond ?? 0);
        VornaSwaggerApi.SetAccountAvatarNew(new SetAccountAvatarModel
        {
            imageUrl = imageUrl,
            dynamicImageUrl = movingUrl,
            imageFrames = frames,
            imageWidth = moving?.Width ?? 0,
            imageFrameRate = speed,
        }).Then(reply =>
        {
            if (reply is { isForbide: true })
                ShowRefusal(reply);
            else
                ShowNewHead(new Head { localUrl = localUrl, serverUrl = localUrl, atlasUrl = moving?.Path ?? "", frameCount = frames, frameRate = speed, IsShowGif = moving != null });
            FinishAvatar();
        }).Catch(_ =>
        {
            UIManager.Inst.ToastByID("ids_toast_uploadFail");
            FinishAvatar();
        });
    }

    static void ShowNewHead(Head head)
    {
        UIManager.Inst.ToastByID("ids_toast_uploadSuccess");
        PlayerData.Inst.InitHead(head.serverUrl, head.atlasUrl, head.frameCount, head.frameRate, head.IsShowGif);
        EventManager.Inst.headChanged.Invoke(head);
        // What he writes to others names his face: they need the server's address, and not a file of this computer.
        Inst.RequestProfileInfo();
    }

    static void ShowRefusal(AccountAvatarForbideModel reply) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK,
        MsgValueFrom = MsgValueFrom.None,
        TextOK = "gotit",
        TextValue = reply.languageList?.Find(static text => text.languageId == LanguageManager.Inst.LangID)?.content ?? "",
    });

    static void FinishAvatar()
    {
        UIManager.Inst.HideBigLoading();
        GIFProcessController.Inst.FinishProcess();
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
