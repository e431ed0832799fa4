namespace MiniGame;

/// <summary>A game as <see cref="MiniGameHandle"/> knows it: it takes the server's answers.</summary>
public interface IMiniGameReplies
{
    void OnConfigResponse(MiniGameConfigResp reply);

    void OnStartGameResponse(StartMiniGameResp reply);

    void OnReviveResponse(ReviveMiniGameResp reply);

    void OnEndGameResponse(EndMiniGameResp reply);

    void OnSaveGameDataResponse(SaveMiniGameGameResp reply);

    void OnRankListResponse(RankMiniGameResp reply);

    void OnRankListResponse(MiniGameFriendRankResp reply);

    void OnGetPersonMaxScoreResponse(GetMiniGamePersonRankScoreResp reply);
}
