using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>All rooms: those that are full, new, or outstanding.</summary>
public sealed class UIChatHall_All : UIChatTabBase
{
    /// <summary>How far a finger goes before it is clear where to.</summary>
    const float Enough = 24;

    const float Beat = 0.05f, Rest = 1, MoveTime = 0.25f;

    [Bind] readonly Node strip = null!;

    float from, hidden;
    bool isFull;

    protected override bool HasBanner => true;

    float Place => List.GetComponent<ScrollView>()!.Content!.AnchoredPosition.Y;

    protected override void OnCreated()
    {
        base.OnCreated();
        List.onDragBegan.Add(() =>
        {
            CancelScheduled(nameof(ShowBars));
            EventManager.Invoke(EventEnum.RoomAllBeginDrag);
            from = Place;
            Every(Beat, Beat, Follow);
        });
        List.onDragEnded.Add(() =>
        {
            CancelScheduled(nameof(Follow));
            AfterIfSeen(Rest, ShowBars);
        });
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        ShowBars();
    }

    /// <summary>Whoever looks further down needs no bars; they come when he turns round, or rests.</summary>
    void Follow()
    {
        var way = Place - from;
        if (Math.Abs(way) < Enough)
            return;
        from = Place;
        SetFullScreen(way > 0 && ShowsRooms);
    }

    void ShowBars() => SetFullScreen(false);

    void SetFullScreen(bool full)
    {
        if (full == isFull)
            return;
        isFull = full;
        EventManager.Invoke(EventEnum.MoveToggle, "FullScreen", full);
        Tweens.Kill(this);
        Tweens.Value(hidden, full ? 1 : 0, MoveTime, HideStrip).Named(this);
    }

    /// <param name="part">1 when it is gone, and the list has its place.</param>
    void HideStrip(float part)
    {
        var height = strip.Size.Y;
        List.Node.SizeDelta += new Vector2(0, (part - hidden) * height);
        List.Node.AnchoredPosition += new Vector2(0, (part - hidden) * height * List.Node.Pivot.Y);
        hidden = part;
        strip.GetOrAddComponent<AlphaGroup>().Alpha = 1 - part;
        strip.SetActive(part < 1);
    }
}
