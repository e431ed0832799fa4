using GameHall;
using Vorna;

namespace Game.Hall;

/// <summary>Opens the profile of a player from wherever he is seen, and asks the server when what is known of him is old.</summary>
public sealed class GameInfoMgr
{
    const int FreshTime = 60;

    readonly CacheRecordData recordData = new();
    UIData? uidata;

    public void Init() => uidata = null;

    public void Uninit()
    {
        ClosePlayerInfo();
        recordData.UnInit();
    }

    /// <summary>What the player's coins or diamonds changed for, as far as it is known.</summary>
    public void KeepRecords(ConsumeRecordResponseV2 records) => recordData.Keep(records);

    public ConsumeRecordResponseV2? KnownRecords(ConsumeRecordType recordType) => recordData.Find(recordType);

    /// <summary>The same from the server, when what is known is old.</summary>
    public void GetPlayerRecordInfo(ConsumeRecordType recordType, Action<ConsumeRecordResponseV2?>? callAction) => recordData.GetData(recordType, callAction);

    /// <summary>The card of somebody in the ranking of a game, from which no long way leads away.</summary>
    public void ShowRanked(IPlayerInfo player) => ShowPlayerInfo(new BasicPlayerInfoData
    {
        PlayerId = player.GetIdx(),
        PlayerInfo = player,
        isShowDelete = true,
        isShowAddFriendBtn = true,
        PlayerInfoStyle = PlayerInfoStyle.Game,
        rModule = ReportModule.GAME,
        IsOverWriteGlobalInfo = true,
    }, false);

    /// <param name="update">Asks the server in any case.</param>
    public void ShowPlayerInfo(BasicPlayerInfoData data, bool update)
    {
        if (data.PlayerId == 0)
            return;
        var isFreshlyKnown = PlayersCacheData.Inst.GetPlayer(data.PlayerId, out var known);
        if (data.PlayerInfo == null || data.IsOverWriteGlobalInfo)
        {
            if (isFreshlyKnown)
                data.PlayerInfo = known;
            else
                update = true;
        }
        else if (data.PlayerInfo is ChessGame.PlayerShowInfo && known != null)
        {
            // The hall has told more of him than a table knows.
            data.PlayerInfo = known;
        }

        var opening = data.PlayerInfoStyle == PlayerInfoStyle.Game ? UIDataMgr.UIGamePlayerInfo.With(data) : UIDataMgr.UIPlayerInfoPagePopUp.With(data);
        uidata = opening.Data;
        UIManager.Inst.ShowUIForms(opening);
        var isFresh = data.PlayerInfo is { } shown && TimeHelper.IsRecent(shown.GetCacheTime(), FreshTime);
        if (data.PlayerId != PlayerData.Inst.id && (update || !isFresh))
            HallNet.Inst.SendPlayerInfoRequest(data.PlayerId);
    }

    public void ClosePlayerInfo()
    {
        if (uidata != null)
            UIManager.Inst.DestoryUIForms(uidata);
        uidata = null;
    }
}
