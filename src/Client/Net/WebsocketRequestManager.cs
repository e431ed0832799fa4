namespace Vorna;

/// <summary>What the small games ask for and wait for.</summary>
public enum WebsocketRequestEnum
{
    CheckIn = 0,
    UseBomb = 1,
    UseMascot = 2,
    Upgrade = 3,
    Repair = 4,
    WaterfallPreEnter = 5,
    WaterfallEnter = 6,
    WaterfallExit = 7,
    SlotMachineEnter = 8,
    SlotMachineSpin = 9,
    MiniGameStart = 10,
    MiniGameEnd = 11,
    MiniGameSaveProgress = 12,
    MiniGameFruitUsePropSkill = 13,
}

/// <summary>One request that was added. Two of a kind are told apart by it.</summary>
public sealed record WebsocketRequestHandle(int idx, WebsocketRequestEnum requestEnum);

/// <summary>
/// Remembers what a game has asked and how long it waits for the answer. The game asks <see cref="HasRequest"/> before it sends, and calls
/// <see cref="Process"/> once a frame.
/// </summary>
public sealed class WebsocketRequestManager
{
    readonly List<WebsocketRequestHolder> _requests = [];
    readonly EmojiText.ObjectPool<WebsocketRequestHolder> _requestHolderPool = new();
    int _requestCount;

    /// <param name="timeoutAction">Runs once when no answer has come in time.</param>
    /// <param name="timeoutDuration">Seconds.</param>
    public WebsocketRequestHandle AddRequest(WebsocketRequestEnum requestEnum, Action? timeoutAction, float timeoutDuration)
    {
        var request = _requestHolderPool.Get();
        request.Init(++_requestCount, timeoutDuration, requestEnum, timeoutAction);
        _requests.Add(request);
        return new WebsocketRequestHandle(request.idx, requestEnum);
    }

    /// <summary>Whether an answer of this kind is still waited for.</summary>
    /// <param name="requestId">The oldest one's number, or -1.</param>
    public bool HasRequest(WebsocketRequestEnum requestEnum, out int requestId)
    {
        var request = Oldest(requestEnum);
        requestId = request?.idx ?? -1;
        return request != null;
    }

    public bool HasRequest(WebsocketRequestEnum requestEnum) => HasRequest(requestEnum, out _);

    /// <summary>The answer is there. The request leaves with the next <see cref="Process"/>.</summary>
    public void ConfirmRequest(WebsocketRequestEnum requestEnum) => Oldest(requestEnum)?.Confirm();

    public void ConfirmRequest(WebsocketRequestHandle handle) => _requests.Find(request => request.idx == handle.idx)?.Confirm();

    /// <summary>No answer will come: with the next <see cref="Process"/> its time is up. One whose answer is there is done all the same.</summary>
    public void GiveUp(WebsocketRequestEnum requestEnum) => Oldest(requestEnum)?.GiveUp();

    /// <summary>Forgets the oldest request of the kind at once.</summary>
    public void RemoveRequest(WebsocketRequestEnum requestEnum)
    {
        if (Oldest(requestEnum) is { } request)
            Remove(request);
    }

    /// <param name="deltaTime">Seconds since the last time.</param>
    public void Process(float deltaTime)
    {
        // What runs when the time is up may forget requests, this one too, and ask anew.
        var last = _requestCount;
        for (var i = _requests.Count - 1; i >= 0; i--)
        {
            if (i >= _requests.Count || _requests[i].idx > last)
                continue;
            var (request, idx) = (_requests[i], _requests[i].idx);
            if (request.Process(deltaTime) && request.idx == idx && _requests.Contains(request))
                Remove(request);
        }
    }

    public void Clear()
    {
        _requests.ForEach(_requestHolderPool.Release);
        _requests.Clear();
    }

    WebsocketRequestHolder? Oldest(WebsocketRequestEnum requestEnum) => _requests.Find(request => request.requestEnum == requestEnum);

    void Remove(WebsocketRequestHolder request)
    {
        _requests.Remove(request);
        _requestHolderPool.Release(request);
    }
}
