/*
 * Keeps a row of dots in step with a snapping list, and separately limits a swipe to one item.
 * LoopListViewPage hears the list's count and nearest item, writes them into PageShow and calls
 * Refresh, without which neither value reaches the screen. LoopListViewEasySnap needs no dots: it
 * compares where a drag began and ended, then tells its list where to snap.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>A row of dots that says which of several pages is seen.</summary>
public sealed class PageShow : Component
{
    [Bind] readonly bool canPageJump = false;

    Toggle[]? toggles;

    public int count { get; set; }

    public int index { get; set; }

    public void Refresh()
    {
        if (toggles == null)
        {
            // Gathered at the first Refresh only, hidden dots included; dots added later are not
            // found.
            toggles = [.. Node.Children.SelectMany(child => child.GetComponentsInChildren<Toggle>(withInactive: true))];
            foreach (var dot in toggles)
                dot.Interactable = canPageJump;
        }
        Node.SetActive(count > 0);
        // An index without a dot leaves the dots as they were: with count 3, index 3 changes none.
        if (index >= count || index >= toggles.Length)
            return;
        for (var i = 0; i < toggles.Length; i++)
        {
            toggles[i].Node.SetActive(i < count);
            toggles[i].IsOn = i == index;
        }
    }
}

/// <summary>Lets the dots follow a list that snaps to its items.</summary>
public sealed class LoopListViewPage : Component
{
    [Bind] List? view = null;
    [Bind] PageShow? m_PageShow = null;

    protected override void OnCreated()
    {
        m_PageShow ??= GetComponent<PageShow>();
        Listen();
    }

    protected override void OnDestroyed() => StopListening();

    public void SetNewView(List next)
    {
        // Must come before the change of view, or the old list would go on moving the dots.
        StopListening();
        view = next;
        Listen();
        ShowCount(next.Count);
    }

    void Listen()
    {
        view?.onCountChanged.Add(ShowCount);
        view?.onNearestChanged.Add(ShowNearest);
    }

    void StopListening()
    {
        // The list may be destroyed before this component.
        view.Alive()?.onCountChanged.Remove(ShowCount);
        view.Alive()?.onNearestChanged.Remove(ShowNearest);
    }

    void ShowCount(int count)
    {
        if (m_PageShow == null)
            return;
        m_PageShow.count = count;
        m_PageShow.Refresh();
    }

    void ShowNearest(ListItem item)
    {
        if (m_PageShow == null)
            return;
        m_PageShow.index = item.Index;
        m_PageShow.Refresh();
    }
}

/// <summary>Has a snapping list turn by exactly one item with each swipe that is long enough.</summary>
public sealed class LoopListViewEasySnap : Component
{
    [Bind] readonly List m_view = null!;
    [Bind] readonly bool canBackAlone = false;
    [Bind] readonly float mEasySnapThreshold = 200;
    [Bind] bool canSnap = true;

    float m_startDragPosX;
    int startItem;

    protected override void OnCreated()
    {
        // Counting from the item at the start keeps even a long drag to one step.
        m_view.onDragBegan.Add(() => (m_startDragPosX, startItem) = (Pointer.Position.X, m_view.NearestIndex));
        m_view.onDragEnded.Add(Snap);
    }

    public void SetCanEasySnap(bool can) => canSnap = can;

    void Snap()
    {
        if (!canSnap)
            return;
        var way = m_startDragPosX - Pointer.Position.X;
        if (m_view.Node.ReadsFromRight)
            way = -way;
        var least = canBackAlone ? int.MinValue : 0;
        // With a threshold of 200, a drag from 500 to 250 gives 250 and goes one on; exactly 200
        // returns to the start.
        m_view.SnapTo(way > mEasySnapThreshold ? startItem + 1 : way < -mEasySnapThreshold ? Math.Max(least, startItem - 1) : startItem);
    }
}
