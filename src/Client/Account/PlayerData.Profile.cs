using GameHall;
using VornaSwagger;

namespace Vorna;

// What the others see of the player, and what he has told of himself.
public sealed partial class PlayerData
{
    /// <summary>The own profile as others see it; missing before the first hall login.</summary>
    public PlayerShowInfo? m_playershowInfo { get; private set; }

    public string name { get; set; } = "";
    public long EditNameCd { get; private set; }
    public long NextEditNameTime { get; set; }
    public string avatarUrl { get; private set; } = "";
    public Head head { get; private set; } = new();

    /// <summary>The worn avatar frame, −1 for none.</summary>
    public int faceId { get; set; } = -1;

    public int placeId { get; private set; }
    public int fType { get; private set; }
    public int nationalId { get; private set; }
    public string nationalName { get; private set; } = "";
    public string nationalIconUrl { get; private set; } = "";

    public int GenderValue
    {
        get;
        set
        {
            field = value;
            EventManager.Inst.genderChanged.Invoke(value);
        }
    }

    ConstellationType constellationType;

    public ConstellationType ConstellationType
    {
        get => constellationType;
        set
        {
            if (constellationType == value)
                return;
            constellationType = value;
            EventManager.Inst.ConstellationChange.Invoke(value);
        }
    }

    string signature = "";

    public string Signature
    {
        get => signature;
        set
        {
            if (signature == value)
                return;
            signature = value;
            EventManager.Inst.SignatureChange.Invoke(value);
        }
    }

    /// <summary>The short id that others see.</summary>
    public long m_prettyID { get; private set; }

    public string m_inviteCodeID { get; set; } = "";
    public int nicknameStatus { get; set; }
    public int VipCard { get; set; }
    public bool isGoogleCommented { get; set; }
    public bool InRoomBroadcast { get; set; } = true;
    public string AccuntBindMail { get; set; } = "";
    public MobileInfo? NewAccuntBindMobile { get; set; }
    public List<int> RelateInfoList { get; } = [];
    public NewAccountSkinChestModel? newAccountSkinChestModel { get; set; }

    public LikeData LikeData { get; } = new();
    public List<Web.GiftExhibitionSnap> m_giftExhibitionSnapList { get; private set; } = [];

    // It is told

    /// <summary>
    /// Takes over how the server shows him to everybody: after a login, and whenever he has changed something about himself. What his own card, his page and his lines in
    /// rankings show comes from here alone.
    /// </summary>
    public void Take(PlayerShowInfo shown)
    {
        var isOther = shown.Idx != m_playershowInfo?.Idx;
        // These are told with his progress.
        if (!isOther)
            (shown.segData, shown.winMoney) = (m_playershowInfo!.segData, m_playershowInfo.winMoney);
        m_playershowInfo = shown;
        SetPlayerID(shown.Idx);
        m_prettyID = shown.prettyId;
        faceId = shown.faceId == 0 ? -1 : shown.faceId;
        placeId = shown.placeId;
        fType = shown.Ftype;
        nicknameStatus = shown.nicknameStatus;
        isGoogleCommented = shown.googleCommented;
        winMoney = shown.winMoney;
        GenderValue = shown.Sex;
        Signature = shown.Signature;
        ConstellationType = shown.constellationType;
        if (name != shown.nikeName)
        {
            name = shown.nikeName ?? "";
            EventManager.Inst.nameChanged.Invoke(name);
        }
        if (VipCard != shown.visitingCard)
        {
            VipCard = shown.visitingCard;
            EventManager.Inst.UpdateVipCard.Invoke();
        }
        TakeHead(shown, isOther);
        TakeCountry(shown.Country, isOther);
    }

    void TakeHead(PlayerShowInfo shown, bool isOther)
    {
        if (!isOther && avatarUrl == shown.faceUrl)
            return;
        var gif = shown.GifAtlasInfo;
        InitHead(shown.faceUrl ?? "", gif.AtlasUrl ?? "", gif.FrameCount, gif.FrameRate, gif.IsShow);
        EventManager.Inst.headChanged.Invoke(head);
    }

    void TakeCountry(int number, bool isOther)
    {
        if (!isOther && nationalId == number && Country?.id == number || GetCountryData(number, 1) is not { } country)
            return;
        Country = country;
        EventManager.Inst.countryChange.Invoke(country);
    }

    /// <summary>A reply without a profile says only when names may change.</summary>
    public void UpdateProfile(AccountInfoNewModel profile)
    {
        EditNameCd = (long)(profile.updateConfig?.updateNameCD ?? 0) * 3_600_000;
        NextEditNameTime = profile.result?.nameUpdateTime ?? 0;
        if (profile.result is not { } result)
            return;
        var gif = result.GifAtlasInfo;
        InitHead(result.avatar ?? "", gif?.AtlasUrl ?? "", gif?.FrameCount ?? 1, gif?.FrameRate ?? 10, gif?.IsShow ?? false);
        name = result.name ?? "";
    }

    // His face

    public void InitHead(string headUrl, string atlasUrl, int frameCount, int frameRate, bool isShowGif)
    {
        avatarUrl = headUrl;
        head = GameData.Inst.GetHeadInfo(headUrl) ?? new Head();
        head.serverUrl = headUrl;
        head.atlasUrl = atlasUrl;
        head.frameCount = frameCount;
        head.frameRate = frameRate;
        head.IsShowGif = isShowGif;
        if (m_playershowInfo is { } shown)
            ShowHead(shown, head);
    }

    static void ShowHead(PlayerShowInfo shown, Head head)
    {
        shown.faceUrl = head.serverUrl;
        if (head.IsShowGif && head.atlasUrl.Length > 0)
        {
            shown.gifAtlasInfoCache = new GifAtlasInfo { AtlasUrl = head.atlasUrl, FrameCount = head.frameCount, FrameRate = head.frameRate, IsShow = true };
            return;
        }
        shown.dynamicHeaderUrl = "";
        shown.gifAtlasInfoCache?.IsShow = false;
    }

    /// <summary>An avatar frame that the player no longer has comes off. It can be his for longer than is known here, so the hall's list decides.</summary>
    public void CheckFaceIdValid()
    {
        if (faceId > 0 && !GameData.Inst.IsFrameActive(faceId, true))
            SkinLogic.Inst.AskAfterEnd(GameData.Inst.OwnedFrames.Value?.GetValueOrDefault(faceId) ?? new OrnamentsFace { Id = faceId });
    }

    // Gifts and likes

    public void SetGiftExhibitionSnaps(List<Web.GiftExhibitionSnap> list)
    {
        m_giftExhibitionSnapList = list;
        EventManager.Inst.selfGiftExhibitionSnapChanged.Invoke(list);
    }

    public void UpdateLikeInfo(LikesInfoResponse reply) => LikeData.UpdateLikeInfoCache(reply);

    public void UpdateLikeInfoList(TodayLikesCountResponse reply) => LikeData.UpdateLikeInfoCache(reply);

    public void UpdateLikeOther(LikesUpdateResponse reply) => LikeData.UpdateLikeOther(reply.likedAccountId);

    public void UpdateLikeList(LikesListResponse reply) => LikeData.UpdateLikeList(reply);

    public void UpdateLiked(LikesListReddotResponseNew reply) => LikeData.UpdateLiked(reply);
}
