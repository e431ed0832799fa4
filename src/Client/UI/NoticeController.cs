using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>News for everybody, in one line that runs along the upper edge. Each language has a queue of its own.</summary>
public sealed class NoticeController : BaseBehaviour
{
    const float speed = 250;
    const float Margins = 153;

    /// <summary>Seconds after which it is looked again whether somebody can read it.</summary>
    const float Glance = 0.5f;

    [Bind] readonly Node noticeTextBg = null!;
    [Bind("noticeTextBg/noticeText")] readonly Text m_TxtMsg = null!;

    readonly Dictionary<int, Queue<string>> queues = new()
    {
        [(int)GameLanguageId.English] = [],
        [(int)GameLanguageId.Arabic] = [],
        [(int)GameLanguageId.Spanish] = [],
        [(int)GameLanguageId.Portuguese] = [],
    };

    Queue<string>? current;
    bool isScrolling, isWaiting;
    Tween? m_tween;

    static float Width => Scene.Current.Root.Size.X - Margins;

    /// <summary>It lies over the notice and darkens it.</summary>
    static bool IsInLesson => UIManager.Inst.ExistUI(UIDataMgr.UITutorial);

    static bool MustWait => IsInLesson || UIManager.Inst.HasOpenedPopup;

    protected override void OnCreated()
    {
        Hear(EventEnum.TutorialShow, ScrollAgain);
        Hear(EventEnum.TutorialHide, ScrollAgain);
    }

    public void AddMessage(string msg, int languageId)
    {
        if (queues.TryGetValue(languageId, out var queue))
        {
            queue.Enqueue(msg.ReplaceLineEndings(" "));
            if (!isScrolling)
                ScrollNext(queue);
        }
        Node.SetActive(isScrolling && !isWaiting && !IsInLesson);
    }

    void ScrollNext(Queue<string> queue)
    {
        isScrolling = queue.TryDequeue(out var text);
        Node.SetActive(isScrolling);
        if (text == null)
            return;
        m_TxtMsg.Content = text;
        current = queue;
        ScrollAgain();
    }

    /// <summary>From the beginning, once nobody has a box before him. What a lesson has come across is told when it is over.</summary>
    void ScrollAgain()
    {
        if (!isScrolling || current is not { } queue)
            return;
        m_tween?.Kill();
        isWaiting = MustWait;
        Node.SetActive(!isWaiting);
        After(Glance, Look);
        if (isWaiting)
            return;
        var width = Width;
        noticeTextBg.Size = noticeTextBg.Size with { X = width };
        var length = Math.Max(width, m_TxtMsg.PreferredWidth);
        var line = m_TxtMsg.Node;
        line.Size = line.Size with { X = length };
        line.AnchoredPosition = new Vector2(width, 0);
        m_tween = line.MoveTo(new Vector2(-length, 0), (length + width) / speed).With(Eases.Linear).Then(() => ScrollNext(queue));
    }

    /// <summary>A box that opens meanwhile would lie below it, with its name and its cross.</summary>
    void Look()
    {
        if (isWaiting != MustWait)
            ScrollAgain();
        else if (isScrolling)
            After(Glance, Look);
    }

    /// <summary>Takes the notice off the screen. What stands behind it comes with the next one.</summary>
    /// <param name="isForGood">Also when it still waits for somebody to read it.</param>
    public void StopPlayNotice(bool isForGood)
    {
        if (isWaiting && !isForGood)
            return;
        m_tween?.Kill();
        (isScrolling, isWaiting) = (false, false);
        Node.SetActive(false);
    }
}
