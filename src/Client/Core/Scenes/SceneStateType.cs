namespace Vorna;

/// <summary>Where the player is. Chat rooms open as windows over the hall.</summary>
public enum SceneStateType
{
    None = 0,
    LOGIN = 1,
    MAIN = 2,
    LUDO = 3,
    DOMINO = 4,
    CHATROOM = 5,
}

public abstract class ISceneState
{
    public abstract SceneStateType CurrentState { get; }

    public Action? SceneLoaded { get; set; }

    public virtual void Enter()
    {
    }

    public virtual void Update()
    {
    }

    public virtual void Exit()
    {
    }
}

public sealed class LoginSceneState : ISceneState
{
    public override SceneStateType CurrentState => SceneStateType.LOGIN;
}

public sealed class LudoSceneState : ISceneState
{
    public override SceneStateType CurrentState => SceneStateType.LUDO;
}
