using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>An animation that waits for its turn.</summary>
public abstract class BaseAnimationCache
{
    double _insertTime;
    AnimationCacheQueue? _queue;

    public bool IsFinished { get; private set; }

    public abstract void StartPlay();

    public abstract void StopPlay();

    protected abstract void OnClear();

    public void Init(double time, AnimationCacheQueue queue) => (_insertTime, _queue) = (time, queue);

    public bool IsTimeout(double current) => current - _insertTime > AnimationCacheQueue.AnimationExpireTime;

    protected void PlayNext()
    {
        IsFinished = true;
        _queue?.NotifyNext();
        Clear();
    }

    public void Clear()
    {
        _queue = null;
        OnClear();
    }
}

/// <summary>Plays animations one after the other. What has waited for a minute is no news any more.</summary>
public sealed class AnimationCacheQueue
{
    public const float AnimationExpireTime = 60;

    readonly Queue<BaseAnimationCache> _queue = [];
    BaseAnimationCache? _current;
    bool _isStop;

    public void AddCache(BaseAnimationCache info)
    {
        info.Init(Clock.RealTime, this);
        _queue.Enqueue(info);
        if (!_isStop && _current == null)
            PlayNext();
    }

    public void NotifyNext()
    {
        if (_current is { IsFinished: true })
            PlayNext();
    }

    void PlayNext()
    {
        _current = null;
        if (_isStop)
            return;
        while (_current == null && _queue.TryDequeue(out var next))
        {
            if (!next.IsTimeout(Clock.RealTime))
                _current = next;
        }
        _current?.StartPlay();
    }

    public void StartPlay()
    {
        _isStop = false;
        PlayNext();
    }

    public void StopPlay(bool isForce)
    {
        _isStop = true;
        if (_current != null && isForce)
        {
            _current.StopPlay();
            _current.Clear();
        }
        _current = null;
    }

    public void Clear()
    {
        foreach (var waiting in _queue)
            waiting.Clear();
        _queue.Clear();
    }

    public void Dispose() => Clear();
}

/// <summary>A bomb hits the player's car.</summary>
public sealed class BombAttackAnimationCache(UITravel uiTravel, Node playerTransform, Node attackBlueprint) : BaseAnimationCache
{
    const float Duration = 1.16f;

    static readonly Vector2 below = new(0, -400);

    UITravel? _uiTravel = uiTravel;

    public override void StartPlay() => VFXController.Trigger(new VFXConfig
    {
        blueprint = attackBlueprint,
        parent = playerTransform,
        Duration = Duration,
        position = below,
        finishPlay = () =>
        {
            if (_uiTravel.Alive() is { } screen)
                screen.Me.ShakeMeLayer(PlayNext);
            else
                PlayNext();
        },
    });

    public override void StopPlay()
    {
    }

    protected override void OnClear() => _uiTravel = null;
}
