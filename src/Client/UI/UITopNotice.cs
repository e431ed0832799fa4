using System.Collections;
using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Something to tell at the upper edge: a text, or an object of its own that shows it.</summary>
public sealed class TopNoticeData
{
    public string message { get; set; } = "";

    /// <summary>Template of the object; empty for a text.</summary>
    public string resPath { get; set; } = "";

    /// <summary>Whom it is about.</summary>
    public PlayerShowInfo? playerInfo { get; set; }

    public object?[]? args { get; set; }

    /// <summary>As long as this holds it stays, and takes turns with others that come.</summary>
    public Func<bool> isNeeded { get; set; } = static () => false;

    /// <summary>Until this time of the <see cref="Clock"/> it comes back when it is needed again.</summary>
    public double goodUntil { get; set; }

    /// <summary>What it is about, if a newer one about the same takes its place.</summary>
    public string? subject { get; set; }
}

/// <summary>Fills itself with what it is given.</summary>
public interface IDisplay
{
    void Display(params object?[] args);
}

/// <summary>A banner that drops in from above, stays for some seconds, and can be pushed away upwards.</summary>
public sealed class UITopNotice : Component
{
    const float MoveTime = 0.5f, Stay = 5, LeastStay = 3, PauseAfterSwipe = 1;

    static readonly Vector2 above = new(0, 200), below = new(0, -50);

    [Bind] readonly Text defaultText = null!;

    Queue<TopNoticeData> messageQueue = [];
    readonly Dictionary<string, Node> dict = [];
    TopNoticeData? shown;
    Node? currentDisplay;
    Routine? displaying, returning;
    bool isWaitDisplay;
    double time;

    protected override void OnCreated() => GetComponent<DragDirectionListener>()?.OnDragDirectionChanged.Add(OnSwiped);

    /// <summary>One that is on the screen stays for at least three seconds.</summary>
    public void AddMessage(TopNoticeData? data)
    {
        if (data == null)
            return;
        if (data.subject != null)
            Withdraw(data.subject);
        messageQueue.Enqueue(data);
        if (isWaitDisplay)
            return;
        if (displaying is { IsOver: false })
        {
            displaying.Stop();
            PutBack();
            var seconds = (float)(Clock.RealTime - time);
            if (seconds < LeastStay)
            {
                StartLater(LeastStay - seconds);
                return;
            }
        }
        StartDisplayMessage();
    }

    void Withdraw(string subject)
    {
        returning?.Stop();
        messageQueue = new(messageQueue.Where(waiting => waiting.subject != subject));
        if (shown?.subject == subject)
            shown = null;
    }

    void StartLater(float seconds)
    {
        CancelScheduled();
        isWaitDisplay = true;
        After(seconds, StartDisplayMessage);
    }

    void StartDisplayMessage()
    {
        Node.SetActive(true);
        isWaitDisplay = false;
        if (messageQueue.Count > 0)
            displaying = StartRoutine(DisplayAll());
    }

    IEnumerator DisplayAll()
    {
        while (messageQueue.TryDequeue(out var next))
        {
            Fill(shown = next);
            Show();
            yield return Wait.RealSeconds(messageQueue.Count == 0 ? Stay : LeastStay);
            while (messageQueue.Count == 0 && next.isNeeded())
                yield return Wait.RealSeconds(MoveTime);
            PutBack();
            if (messageQueue.Count == 0 && next.goodUntil > Clock.RealTime)
                returning = StartRoutine(BringBack(next));
            Hide();
            yield return Wait.RealSeconds(MoveTime);
        }
    }

    /// <summary>What somebody still needs comes again after the others.</summary>
    void PutBack()
    {
        if (shown is { } last && last.isNeeded())
            messageQueue.Enqueue(last);
        shown = null;
    }

    /// <summary>It is looked for twice: a newer one can be on its way to whoever has just been asked.</summary>
    IEnumerator BringBack(TopNoticeData last)
    {
        for (var times = 0; times < 2; times = last.isNeeded() ? times + 1 : 0)
        {
            if (Clock.RealTime > last.goodUntil)
                yield break;
            yield return Wait.RealSeconds(1);
        }
        AddMessage(last);
    }

    void Fill(TopNoticeData data)
    {
        currentDisplay.Alive()?.SetActive(false);
        currentDisplay = DisplayObject(data.resPath);
        currentDisplay?.SetActive(true);
        currentDisplay?.GetComponent<IDisplay>()?.Display(data);
        defaultText.Node.SetActive(currentDisplay == null);
        defaultText.Content = data.message;
    }

    Node? DisplayObject(string path)
    {
        if (path.Length == 0)
            return null;
        if (dict.GetValueOrDefault(path).Alive() is { } made)
            return made;
        if (AssetLoader.Load<Node>(path, Node)?.Copy(Node) is not { } fresh)
            return null;
        return dict[path] = fresh;
    }

    void Show()
    {
        time = Clock.RealTime;
        Node.AnchoredPosition = above;
        Node.MoveTo(below, MoveTime).With(Eases.OutBack);
    }

    /// <summary>The last one slides out; others make room at once.</summary>
    void Hide()
    {
        Node.KillTweens();
        if (messageQueue.Count == 0)
            Node.MoveTo(above, MoveTime).With(Eases.InQuad);
        else
            Node.AnchoredPosition = above;
    }

    void OnSwiped(Vector2 direction)
    {
        if (direction != Vector2.UnitY)
            return;
        Hide();
        displaying?.Stop();
        StartLater(PauseAfterSwipe);
    }

    /// <summary>What waits stays in the queue.</summary>
    public void HideImmediately()
    {
        displaying?.Stop();
        CancelScheduled();
        isWaitDisplay = false;
        Node.KillTweens();
        Node.AnchoredPosition = above;
    }
}
