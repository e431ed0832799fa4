using Vorna.Engine;

namespace Vorna;

/// <summary>Has the scroll view beside it come to rest only at certain places of its content.</summary>
public abstract class Pager : Component, IEndDrag
{
    /// <summary>Of the way to its place, nearer than this a page is there.</summary>
    const float Near = 0.001f;

    [Bind] readonly float smooting = 4;

    float startOfDrag, target;
    int snapped;
    bool wasDragged, isStop = true;

    protected ScrollView View => field ??= GetComponent<ScrollView>()!;

    /// <summary>The page that is nearest now.</summary>
    protected int Current { get; private set; }

    protected int Count { get; private set; }

    /// <summary>Once each time the view comes to rest.</summary>
    public Action? OnScrollStop { get; set; }

    protected bool IsVertical => View is { Vertical: true, Horizontal: false };

    protected float Room => Math.Max(1, (View.Content!.Size - View.Viewport.Size)[IsVertical ? 1 : 0]);

    /// <summary>From 0 at the start of the content to 1 at its end.</summary>
    protected float Part
    {
        get => IsVertical ? 1 - View.VerticalPosition : View.HorizontalPosition;
        set
        {
            if (IsVertical)
                View.VerticalPosition = 1 - value;
            else
                View.HorizontalPosition = value;
        }
    }

    protected abstract int CountPages();

    protected virtual float PartOf(int page) => Count < 2 ? 0 : page / (Count - 1f);

    /// <summary>Where a released view comes to rest: how fast it is says how far it would still glide.</summary>
    protected virtual int Choose(float startOfDrag, float speed) => Nearest(Part + speed / -MathF.Log(View.Deceleration) / Room);

    protected virtual void ShowCurrent(int page)
    {
    }

    protected virtual void ShowSnapped(int page)
    {
    }

    protected int Nearest(float part)
    {
        var nearest = 0;
        for (var page = 1; page < Count; page++)
        {
            if (Math.Abs(PartOf(page) - part) < Math.Abs(PartOf(nearest) - part))
                nearest = page;
        }
        return nearest;
    }

    protected void Refresh() => Count = CountPages();

    protected override void OnCreated() => View.Turned = Turn;

    /// <summary>The mouse wheel turns the pages too.</summary>
    protected virtual void Turn(int step)
    {
        if (isStop)
            Glide(Current + Math.Sign(step));
    }

    protected int Glide(int page)
    {
        page = Math.Clamp(page, 0, Math.Max(0, Count - 1));
        target = PartOf(page);
        return page;
    }

    protected void Jump(int page)
    {
        Current = snapped = Glide(page);
        Part = target;
    }

    /// <summary>Where frames take long, none has seen a quick drag.</summary>
    public void OnEndDrag(PointerEvent pointer)
    {
        if (!wasDragged)
            (startOfDrag, wasDragged) = (target, true);
    }

    protected override void OnFixedUpdate()
    {
        Refresh();
        if (View.IsDragging)
        {
            if (!wasDragged)
                startOfDrag = Part;
            wasDragged = true;
            return;
        }
        if (Count < 2)
            return;
        if (wasDragged)
        {
            wasDragged = false;
            Glide(Choose(startOfDrag, View.Velocity[IsVertical ? 1 : 0]));
            View.StopMovement();
        }

        var part = Part;
        var way = target - part;
        if (way != 0)
            Part = part = Math.Abs(way) < Near / 4 ? target : part + way * Math.Clamp(0.02f * smooting, 0, 1);
        Tell(part);
    }

    void Tell(float part)
    {
        var nearest = Nearest(part);
        if (nearest != Current)
        {
            Current = nearest;
            ShowCurrent(nearest);
        }
        if (Math.Abs(target - part) > Near)
        {
            isStop = false;
            return;
        }
        if (nearest != snapped)
        {
            snapped = nearest;
            ShowSnapped(nearest);
        }
        if (isStop)
            return;
        isStop = true;
        OnScrollStop?.Invoke();
    }
}

/// <summary>Each child of the content is a page. A swipe turns as many as it is fast.</summary>
public class ScrollPage : Pager
{
    /// <summary>How many pages are seen at once.</summary>
    [Bind] readonly int container = 1;

    /// <summary>Number of stops, and the one that has become the nearest.</summary>
    public Action<int, int>? OnPageChanged { get; set; }

    /// <summary>Number of stops, and the one at which the view has come to rest.</summary>
    public Action<int, int>? OnPageSnap { get; set; }

    public int currentPage => Current;

    protected override int CountPages()
    {
        var active = 0;
        for (var i = 0; i <= View.Content?.Children.Count - container; i++)
            active += View.Content!.Children[i].ActiveSelf ? 1 : 0;
        return active > 0 ? active : Count;
    }

    protected override void ShowCurrent(int page) => OnPageChanged?.Invoke(Count, page);

    protected override void ShowSnapped(int page) => OnPageSnap?.Invoke(Count, page);

    public void Clear() => Jump(0);

    public int MoveNext() => Glide(Current + 1);

    public int MovePrevious() => Glide(Current - 1);

    /// <summary>Glides until the page stands in the middle of those that are seen.</summary>
    public int MoveToPage(int page)
    {
        Refresh();
        return Glide(page - container / 2);
    }

    /// <summary>Shows the page at once.</summary>
    public int LocatePage(int page)
    {
        var (before, stop) = (Current, MoveToPage(page));
        Jump(stop);
        if (stop != before)
        {
            ShowCurrent(stop);
            ShowSnapped(stop);
        }
        return Current;
    }
}

/// <summary>An older name of the same.</summary>
public sealed class CircleScrollPage : ScrollPage;

/// <summary>Equal slices of the content are pages. A swipe turns one, however fast it is; a short and slow one turns none.</summary>
public sealed class HorizontalPageScroller : Pager
{
    [Bind] readonly float pageWidth = 0;
    [Bind] readonly float dragDistance = 0.5f;
    [Bind] readonly float velocityThreshold = 300;

    int page;

    /// <summary>The page that is shown or being turned to.</summary>
    public int currentPageIndex => page;

    public int totalPages => Count;

    public Action<int>? OnPageChanged { get; set; }

    float Width => pageWidth > 0 ? pageWidth : View.Viewport.Size.X;

    protected override int CountPages() => View.Content == null ? 0 : Math.Max(1, (int)MathF.Ceiling((View.Content.Size.X - 0.5f) / Width));

    protected override float PartOf(int page) => Math.Min(1, page * Width / Room);

    protected override int Choose(float startOfDrag, float speed)
    {
        var way = (Part - startOfDrag) * Room;
        var turns = Math.Abs(way) > Width * dragDistance || Math.Abs(speed) > velocityThreshold;
        page = Math.Clamp(page + (turns ? Math.Sign(way) : 0), 0, Count - 1);
        OnPageChanged?.Invoke(page);
        return page;
    }

    /// <summary>Pages that have just been shown or hidden count at once.</summary>
    void Measure()
    {
        if (View.Content != null)
            LayoutRebuilder.Now(View.Content);
        Refresh();
    }

    protected override void Turn(int step) => ScrollToPage(page + Math.Sign(step), true);

    public void ScrollToPage(int pageIndex, bool animate)
    {
        Measure();
        if (pageIndex < 0 || pageIndex >= Count)
            return;
        page = pageIndex;
        if (animate)
            Glide(page);
        else
            Jump(page);
        OnPageChanged?.Invoke(page);
    }

    /// <summary>Shows the page at once; one that is being turned to already glides on.</summary>
    public void ScrollToPageWithoutNotify(int pageIndex)
    {
        Measure();
        var before = page;
        page = Math.Clamp(pageIndex, 0, Count - 1);
        if (page == before)
            Glide(page);
        else
            Jump(page);
    }
}

/// <summary>A row of buttons over pages: that of the page that is seen has a colour of its own, and a tap leads to its page.</summary>
public sealed class UIHorizontalPage : Component
{
    [Bind] readonly ScrollView m_scroll = null!;
    [Bind] readonly Node m_blueprint = null!;
    [Bind] readonly SkiaSharp.SKColor m_selectColor = SkiaSharp.SKColors.White;
    [Bind] readonly SkiaSharp.SKColor m_defaultColor = new(255, 255, 255, 128);

    int m_index = -1;

    protected override void OnEnabled() => m_scroll.onMoved.Add(Mark);

    protected override void OnDisabled()
    {
        m_scroll.onMoved.Remove(Mark);
        m_index = -1;
    }

    void Mark(System.Numerics.Vector2 place)
    {
        if (Pages is { } pages)
            SetState(pages.currentPage);
    }

    ScrollPage? Pages => m_scroll.GetComponent<ScrollPage>();

    public void Instance(int count)
    {
        Node.AddChildsMtp(m_blueprint, count, (button, i) =>
        {
            var click = button.GetComponent<Button>()!.onClick;
            click.Clear();
            click.Add(() => OnButtonClick(i));
        });
        SetState(m_index);
    }

    public void Init() => OnButtonClick(0);

    public void OnButtonClick(int index)
    {
        if (!SetState(index))
            Pages?.MoveToPage(index);
    }

    /// <summary>Says whether it was marked already.</summary>
    public bool SetState(int index)
    {
        var isSame = index == m_index;
        m_index = index;
        for (var i = 0; i < Node.Children.Count; i++)
            Node[i].GetComponent<Graphic>()?.Color = i == index ? m_selectColor : m_defaultColor;
        return isSame;
    }
}
