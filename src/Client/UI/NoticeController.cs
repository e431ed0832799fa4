using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>News for everybody, in one line that runs along the upper edge. Each language has a queue of its own.</summary>
public sealed class NoticeController : Component
{
    const float speed = 250;
    const float Margins = 153;

    [Bind] readonly Node noticeTextBg = null!;
    [Bind("noticeTextBg/noticeText")] readonly Text m_TxtMsg = null!;

    readonly Dictionary<int, Queue<string>> queues = new()
    {
        [(int)GameLanguageId.English] = [],
        [(int)GameLanguageId.Arabic] = [],
        [(int)GameLanguageId.Spanish] = [],
        [(int)GameLanguageId.Portuguese] = [],
    };

    bool isScrolling;
    Tween? m_tween;

    static float Width => Scene.Current.Root.Size.X - Margins;

    public void AddMessage(string msg, int languageId)
    {
        if (queues.TryGetValue(languageId, out var queue))
        {
            queue.Enqueue(msg.ReplaceLineEndings(" "));
            if (!isScrolling)
                ScrollNext(queue);
        }
        Node.SetActive(isScrolling);
    }

    void ScrollNext(Queue<string> queue)
    {
        isScrolling = queue.TryDequeue(out var text);
        Node.SetActive(isScrolling);
        if (text == null)
            return;

        var width = Width;
        noticeTextBg.Size = noticeTextBg.Size with { X = width };
        m_TxtMsg.Content = text;
        var length = Math.Max(width, m_TxtMsg.PreferredWidth);
        var line = m_TxtMsg.Node;
        line.Size = line.Size with { X = length };
        line.AnchoredPosition = new Vector2(width, 0);
        m_tween = line.MoveTo(new Vector2(-length, 0), (length + width) / speed).With(Eases.Linear).Then(() => ScrollNext(queue));
    }

    /// <summary>Takes the notice off the screen. What waits comes with the next one.</summary>
    public void StopPlayNotice()
    {
        m_tween?.Kill();
        isScrolling = false;
        Node.SetActive(false);
    }
}
