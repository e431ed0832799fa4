/*
 * Enqueue and a delayed call both lead to Show, which takes at most one text per interval. A text
 * that comes too early stays queued for the call already scheduled.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows texts one after another, each with its motion.</summary>
public sealed class TextQueueShow : Component
{
    [Bind] readonly float timeInterval = 1;
    [Bind] readonly Text text = null!;
    [Bind] readonly Animator animator = null!;

    readonly Queue<string> textQueue = [];
    double? lastTime;

    /// <summary>The last text has been shown.</summary>
    public Action? OnShowFinished { get; set; }

    /// <summary>
    /// A comparison with null is false, so the next text needn't wait.
    /// </summary>
    protected override void OnEnabled() => lastTime = null;

    public void Enqueue(string str)
    {
        Node.SetActive(true);
        textQueue.Enqueue(str);
        Show();
    }

    void Show()
    {
        if (textQueue.Count == 0)
        {
            AfterIfSeen(0.3f, Hide);
            return;
        }
        if (lastTime + timeInterval > Clock.RealTime)
            return;
        lastTime = Clock.RealTime;
        text.Content = textQueue.Dequeue();
        animator.Play("TextShow");
        CancelScheduled(nameof(Hide));
        // The extra 0.1 carries this call past the interval check above.
        AfterIfSeen(timeInterval + 0.1f, Show);
    }

    void Hide() => OnShowFinished?.Invoke();
}
