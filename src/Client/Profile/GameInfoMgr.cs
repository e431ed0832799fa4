using Vorna;

namespace Game.Hall;

/// <summary>Opens the profile of a player from wherever he is seen, and asks the server when what is known of him is old.</summary>
public sealed class GameInfoMgr
{
    const int FreshTime = 60;

    UIData? uidata;

    public void Init() => uidata = null;

    public void Uninit() => ClosePlayerInfo();

    /// <param name="update">Asks the server in any case.</param>
    public void ShowPlayerInfo(BasicPlayerInfoData data, bool update)
    {
        if (data.PlayerId == 0)
            return;
        if (data.PlayerInfo == null || data.IsOverWriteGlobalInfo)
        {
            if (PlayersCacheData.Inst.GetPlayer(data.PlayerId, out var known))
                data.PlayerInfo = known;
            else
                update = true;
        }

        uidata = data.PlayerInfoStyle == PlayerInfoStyle.Game ? UIDataMgr.UIGamePlayerInfo : UIDataMgr.UIPlayerInfoPagePopUp;
        UIManager.Inst.ShowUIForms(uidata, data.PlayerInfoStyle == PlayerInfoStyle.Game ? data : (data.PlayerId, data));
        var isFresh = data.PlayerInfo?.GetCacheTime() + FreshTime >= TimeHelper.ServerSeconds;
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
