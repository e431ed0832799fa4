using Vorna.Engine;

namespace Vorna;

/// <summary>Holds the state the client is in, and leads to the login, the hall and the board game.</summary>
public sealed class SceneLoader : Singleton<SceneLoader>
{
    static readonly OfPlayer<GameID> gameID = new(static _ => GameID.NONE);

    readonly Dictionary<SceneStateType, ISceneState> m_sceneMap = [];
    ISceneState? m_currentSceneState;

    public SceneStateType currentState { get; internal set; }

    /// <summary>The game that the player chose last in the hall; the next one opens his own page.</summary>
    public static GameID GameID
    {
        get => gameID.Value;
        set => gameID.Value = value;
    }

    protected override void OnCreated()
    {
        foreach (ISceneState scene in (ISceneState[])[new LoginSceneState(), new MainSceneState(), new LudoSceneState()])
            m_sceneMap.Add(scene.CurrentState, scene);
    }

    protected override void OnUpdate() => Step();

    internal bool Has(SceneStateType type) => m_sceneMap.ContainsKey(type);

    internal void Step()
    {
        if (m_sceneMap.GetValueOrDefault(currentState) is { } wanted && wanted != m_currentSceneState)
        {
            m_currentSceneState?.Exit();
            m_currentSceneState = wanted;
            wanted.Enter();
        }
        m_currentSceneState?.Update();
    }

    public void LoadLoginState() => SceneLoadManager.LoadScene(SceneStateType.LOGIN);

    public void LoadLudo(Action? scenLoaded = null)
    {
        SceneLoadManager.LoadScene(SceneStateType.LUDO);
        scenLoaded?.Invoke();
        MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>Opens the hall on one of its tabs.</summary>
    public void LoadPlaza(Action? sceneLoaded = null, bool clearPop = false, MainType mainType = MainType.BATTLE) =>
        EnterPlaza(sceneLoaded, clearPop, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, mainType));

    /// <summary>Goes back to the hall that lies below.</summary>
    public void TransferFromPlaza(Action? sceneLoaded = null, bool clearPop = false, MainType mainType = MainType.BATTLE) =>
        EnterPlaza(sceneLoaded, clearPop, () => UIManager.Inst.AppendBasicUI(UIDataMgr.UIMain.With(mainType)));

    void EnterPlaza(Action? sceneLoaded, bool clearPop, Action openHall)
    {
        SceneLoadManager.LoadScene(SceneStateType.MAIN);
        UIManager.Inst.HideBigLoading();
        var hasSmallRoom = UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify);
        if (!hasSmallRoom)
            MusicManager.Inst.UnmuteMusicTemp();
        UIManager.Inst.DestroyAll(clearPop, false);
        UnusedAssets(true);
        UIManager.Inst.Arrive(() =>
        {
            openHall();
            if (hasSmallRoom)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMinify);
            sceneLoaded?.Invoke();
        });
    }

    /// <summary>Gives back, once the frame is over, what nobody shows any more.</summary>
    /// <param name="clearGC">Also memory, when the new screen has come to rest.</param>
    public void UnusedAssets(bool clearGC)
    {
        RoutineManager.WaitForEndOfFrame(static () =>
        {
            PictureDownloader.Inst.UnloadUnuse();
            AssetBundleManager.Inst.UnloadUnuse();
        });
        if (clearGC)
            Tidying.Inst.Soon();
    }

    public SceneStateType GetSceneName() => currentState;

    public bool IsInCurrentScene(SceneStateType type) => currentState == type;

    public static void SetPlazaName(GameID id, bool save)
    {
        GameID = id;
        if (save)
            SavePlazaName();
    }

    public static void SavePlazaName() => PlayerPrefsUtil.SetIntWithID(PPDefine.StayGameID, (int)GameID, "");

    public static GameID GetPlazaName()
    {
        if (GameID == GameID.NONE)
            GameID = (GameID)PlayerPrefsUtil.GetIntWithID(PPDefine.StayGameID, (int)GameID.LUDO, "");
        return GameID;
    }
}
