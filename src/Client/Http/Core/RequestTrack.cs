namespace Vorna;

/// <summary>Requests that wait, are under way or are finished. Identical ones are one request.</summary>
/// <param name="waits">New requests wait for those under way.</param>
sealed class RequestTrack(bool waits)
{
    readonly Dictionary<string, RequestForm> requesting = [];
    readonly List<RequestForm> requestSequence = [];
    readonly Queue<(RequestForm Form, HttpAnswer Answer, Task Reading)> messageQueue = [];

    /// <summary>
    /// Gives a pending identical request to the new caller, if there is one. When something else has been said to a server since, its answer can be
    /// from before that: then nobody gets it, and the question is asked anew.
    /// </summary>
    /// <param name="said">What has been said to the servers by now.</param>
    public bool TakeOver(string md5, Answer answer, int said)
    {
        var pending = requesting.GetValueOrDefault(md5) ?? requestSequence.Find(form => form.md5 == md5);
        if (pending == null)
            return false;
        var isCurrent = waits || pending.Said == said;
        if (!isCurrent && pending.IsChange)
            return false;
        var former = pending.Answer;
        pending.Answer = isCurrent ? answer : Answer.Nobody;
        if (!isCurrent)
            requestSequence.Remove(pending);
        former.Replaced?.Invoke();
        return isCurrent;
    }

    public bool IsEmpty => requesting.Count + requestSequence.Count + messageQueue.Count == 0;

    public void Add(RequestForm form) => requestSequence.Add(form);

    public IReadOnlyList<RequestForm> TakeStartable(int most)
    {
        var count = Math.Clamp(waits ? most - requesting.Count : most, 0, requestSequence.Count);
        if (count == 0)
            return [];
        var started = requestSequence.GetRange(0, count);
        requestSequence.RemoveRange(0, count);
        foreach (var form in started)
            requesting[form.md5] = form;
        return started;
    }

    public void Finish(RequestForm form, HttpAnswer answer)
    {
        if (requesting.GetValueOrDefault(form.md5) == form)
            requesting.Remove(form.md5);
        var reading = answer.Error.Length == 0 && form.Answer.Read is { } read ? Task.Run(() => read(answer.Text)) : Task.CompletedTask;
        messageQueue.Enqueue((form, answer, reading));
    }

    /// <summary>Answers are taken in the order in which they came, each when it has been read.</summary>
    public bool TryTakeFinished(out (RequestForm Form, HttpAnswer Answer, Task Reading) finished) =>
        messageQueue.TryPeek(out finished) && finished.Reading.IsCompleted && messageQueue.TryDequeue(out finished);
}
