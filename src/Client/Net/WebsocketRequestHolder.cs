namespace Vorna;

/// <summary>A request whose answer is waited for.</summary>
sealed class WebsocketRequestHolder
{
    float _timeoutDuration;
    Action? _timeoutAction;
    bool _isFinish;

    public int idx { get; private set; }

    public WebsocketRequestEnum requestEnum { get; private set; }

    public void Init(int id, float timeoutDuration, WebsocketRequestEnum requestType, Action? timeoutAction)
    {
        idx = id;
        requestEnum = requestType;
        _timeoutDuration = timeoutDuration;
        _timeoutAction = timeoutAction;
        _isFinish = false;
    }

    public void Confirm() => _isFinish = true;

    public void GiveUp() => _timeoutDuration = 0;

    /// <summary>True when nobody waits any more: the answer is there, or the time is up.</summary>
    public bool Process(float deltaTime)
    {
        if (_isFinish)
            return true;
        _timeoutDuration -= deltaTime;
        if (_timeoutDuration > 0)
            return false;
        _timeoutAction?.Invoke();
        return true;
    }
}
