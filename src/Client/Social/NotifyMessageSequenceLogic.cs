using Vorna.Engine;

namespace Vorna;

/// <summary>The order of a quiet notice in its queue.</summary>
public enum NotifyMessageEnum
{
    GameInvite = 0,
    AddFriend = 1,
    RelationWillUpgrade = 2,
    RelationWillDowngrade = 3,
}

public sealed class NotifyMessageData
{
    /// <summary>The window that shows it.</summary>
    public required UIOpening WhichUI { get; init; }

    public NotifyMessageEnum Order { get; init; }
}

public sealed class NotifyMessageSequenceData
{
    readonly List<NotifyMessageData> _sequence = [];
    int SessionPopCount;

    public bool IsInSequence { get; private set; }

    /// <summary>Behind those of the same order.</summary>
    public void Add(NotifyMessageData data) => _sequence.Insert(_sequence.FindLastIndex(waiting => waiting.Order <= data.Order) + 1, data);

    public void Remove(Predicate<NotifyMessageData> match) => _sequence.RemoveAll(match);

    public void Clear() => _sequence.Clear();

    public NotifyMessageData? Pop()
    {
        if (_sequence.Count == 0)
            return null;
        var first = _sequence[0];
        _sequence.RemoveAt(0);
        SessionPopCount++;
        return first;
    }

    /// <summary>How many were shown since the start of the app.</summary>
    public int GetPoppedCount() => SessionPopCount;

    public void StartSequence(bool flag) => IsInSequence = flag;
}

/// <summary>Notices that are worth no interruption: they come one after another while the player does nothing in the hall, and never many.</summary>
public sealed class NotifyMessageSequenceLogic : SingletonLogic<NotifyMessageSequenceLogic, NotifyMessageSequenceData>
{
    public const int PerSequenceTime = 3;

    public void AddMessage(NotifyMessageData data)
    {
        Log.Warning($"add message:{data.WhichUI.Data.name}");
        LogicData.Add(data);
    }

    public void RemoveMessage(Predicate<NotifyMessageData> match) => LogicData.Remove(match);

    /// <summary>One in which a page took the place of a notice goes on, and has no more of them for that.</summary>
    public void StartSequence()
    {
        if (LogicData.IsInSequence)
            ContinueSequence();
        else
            ShowNext();
    }

    /// <summary>
    /// Called by each notice when it closes. What is left when enough were shown is dropped; when a page took its place, it waits for the hall.
    /// </summary>
    public void ContinueSequence()
    {
        if (LogicData.IsInSequence && (LogicData.GetPoppedCount() >= PerSequenceTime || UIManager.Inst.IsHallIdle && !ShowNext()))
            StopSequence();
    }

    bool ShowNext()
    {
        if (LogicData.Pop() is not { } next)
            return false;
        LogicData.StartSequence(true);
        // Not what he has closed a window for: it comes by itself.
        Surprise.Follow(0, () => UIManager.Inst.ShowUIForms(next.WhichUI));
        return true;
    }

    public void StopSequence()
    {
        if (!LogicData.IsInSequence)
            return;
        LogicData.StartSequence(false);
        LogicData.Clear();
    }

    public void ClearSequence()
    {
        StopSequence();
        LogicData.Clear();
    }
}
