using Game.Hall;
using Vorna.Engine;

namespace Game;

/// <summary>Brings up what the newer hall features share, and the managers that live from a hall login to the logout.</summary>
public sealed class GameHallMgr : Component
{
    static readonly AppStatic<GameHallMgr?> inst = new(static () => null);

    public static GameHallMgr? Inst => inst.Value.Alive();

    /// <summary>It is there before the hall has begun, since the server tells only once until when there are super stars, right after the login.</summary>
    public GameRankMgr GameRankMgr => field ??= new();

    public GameInfoMgr? GameInfoMgr { get; private set; }

    public GameFeedbackMgr? GameFeedbackMgr { get; private set; }

    public MiniModeMgr? MiniModeMgr { get; private set; }

    protected override void OnCreated()
    {
        inst.Value = this;
        DynamicConfigFSMgr.Inst.Init();
        GameProtoUtilsMgr.Inst.Init();
        Node.GetOrAddComponent<DayBreak>();
    }

    /// <summary>After every successful login to the hall.</summary>
    public void Init()
    {
        GameRankMgr.Init();
        (GameInfoMgr ??= new GameInfoMgr()).Init();
        (GameFeedbackMgr ??= Node.GetOrAddComponent<GameFeedbackMgr>()).Init();
        (MiniModeMgr ??= new MiniModeMgr()).Init();
    }

    /// <summary>At the logout. The managers stay for the next login.</summary>
    public void UnInit()
    {
        GameRankMgr.Uninit();
        GameInfoMgr?.Uninit();
        GameFeedbackMgr?.Uninit();
        MiniModeMgr?.Uninit();
    }

    protected override void OnDestroyed()
    {
        inst.Value = null;
        DynamicConfigFSMgr.Inst.Uninit();
        GameProtoUtilsMgr.Inst.Uninit();
        UnInit();
    }
}
