using GameHall;

namespace Vorna;

// What the hall knows of players, and what the player changes about himself: his profile, likes and medals.
public sealed partial class HallNet
{
    const int NameWidth = 16;

    readonly PlayerInfoRequest playerRequest = new();

    public void SendPlayerInfoRequest(int id)
    {
        playerRequest.Idx = id;
        Ask(Command.PlayerInfo, playerRequest);
    }

    public void SendPlayerInfoSet(string playerName, int countryid, string faceUrl, int gender) => SendMsg(Command.PlayerSet, new PlayerInfoSetRequest
    {
        nickName = Shorten(playerName),
        countryID = countryid,
        faceUrl = faceUrl,
        Sex = gender,
    });

    /// <summary>Changes only what is given: an empty name or face, country 0 and −1 stay as they are. An empty signature takes the old one away.</summary>
    public void SendPlayerSet(string name, int countryID = 0, string faceUrl = "", int gender = -1, int constellationType = -1, string? signature = null)
    {
        var request = new PlayerInfoSetRequest();
        if (name.Length > 0)
            request.nickName = Shorten(name);
        if (countryID != 0)
            request.countryID = countryID;
        if (faceUrl.Length > 0)
            request.faceUrl = faceUrl;
        if (signature != null)
            request.Signature = signature;
        if (gender != -1)
            request.Sex = gender;
        if (constellationType != -1)
            request.constellationType = (ConstellationType)constellationType;
        SendMsg(Command.PlayerSet, request);
    }

    static string Shorten(string name) => KestroHelper.OptimizeName(name, NameWidth, false);

    public void SetPlayerVipCard(int visitingCard, Action<PlayerInfoSetResponse?> success)
    {
        var request = new PlayerInfoSetRequest { visitingCard = visitingCard };
        if (!PlayerData.Inst.IsVip())
            request.nicknameStatus = -1;
        SendMsg(Command.PlayerSet, request, success);
    }

    public void SendPlayerNickState(int nicknameState, Action<PlayerInfoSetResponse?> success) =>
        SendMsg(Command.PlayerSet, new PlayerInfoSetRequest { nicknameStatus = nicknameState }, success);

    public void SendWinRateList(int id) => Ask(Command.WinrateList, new WinRateListRequest { Idx = id });

    // Likes

    public void RequestLikeList()
    {
        if (PlayerData.Inst.LikeData.NeedUpdate)
            Ask(Command.LikesList, new LikesListRequest { Idx = OwnId });
        else
            EventManager.Inst.LikeListUpdate.Invoke(PlayerData.Inst.LikeData.historys);
    }

    public void RequestLikeOther(int otherIdx) => SendMsg(Command.LikesUpdate, new LikesUpdateRequest { Idx = OwnId, likedAccountId = otherIdx });

    public void RequestLikeInfo(int infoMenuIdx) => Ask(Command.LikesInfo, new LikesInfoRequest { infoMenuIdx = infoMenuIdx, clickIdx = OwnId });

    public void RequestTodayLikesCount(IEnumerable<int> ids) =>
        Ask(Command.TodayLikesCountList, new TodayLikesCountRequest { Idx = OwnId, todayLikesIdxLists = [.. ids] });

    public void SendLikesListReddotReq() => SendMsg(Command.LikesListReddotReq, new LikesListReddotReq { Idx = OwnId });

    public void SendLikesListReddotClearReq() => SendMsg(Command.LikesListReddotClear, new LikesListReddotClearReq());

    // Medals

    public void SendMedalConfigRequest() => Ask(Command.MedalConfig, new MedalConfigRequest { Idx = OwnId });

    public void SendMedalListRequest(int playerId) => Ask(Command.MedalList, new MedalListRequest { Idx = playerId });

    public void SendWearedMedalRequest(int idx) => Ask(Command.WearedMedal, new WearedMedalRequest { Idx = idx });

    public void SendWearMedalRequest(int medalId, int site) => SendMsg(Command.WearMedal, new WearMedalRequest { Idx = OwnId, Site = site, medalConfigId = medalId });

    public void SendUnwearMedalRequest(int medalId) => SendMsg(Command.UnwearMedal, new UnwearMedalRequest { Idx = OwnId, medalConfigId = medalId });

    public void SendClearMedalRedDotRequest(IReadOnlyCollection<PlayMedalAnimation>? clearList)
    {
        if (clearList is { Count: > 0 })
            SendMsg(Command.PlayMedalAnimation, new PlayMedalAnimationRequest { Idx = OwnId, playMedalAnimations = [.. clearList] });
    }

    public void SendMedalRankingRequest() => Ask(Command.MedalRank, new MedalRankRequest { Idx = OwnId });
}
