namespace Vorna;

/// <summary>What happens after a login, and the logout.</summary>
public sealed partial class HallManager : Singleton<HallManager>
{
    public void OnGameModeDown(GameMode mode, long inviteId) => UIManager.Inst.OpenOrTell(UIDataMgr.UISelectLudoPublic);
}
