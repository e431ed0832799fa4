using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A panel with news that slides in from above and leaves by itself. It can be dragged away sideways or upwards, and springs back when the
/// drag was too short.
/// </summary>
public sealed class NotificationMessage : Component, IBeginDrag, IDrag, IEndDrag
{
    enum ShowStatus
    {
        Animation = 0,
        Idle = 1,
        Dragging = 2,
    }

    enum DirectionStatus
    {
        None = 0,
        Horizontal = 1,
        Vertical = 2,
    }

    [Bind] readonly Node notificationPanel = null!;
    [Bind] readonly float slideSpeed = 10;
    [Bind] readonly float dragThresholdX = 300;
    [Bind] readonly float dragThresholdY = 100;

    /// <summary>Seconds; below 0 it stays until it is sent away.</summary>
    [Bind] readonly float autoHideDelay = 5;

    [Bind] readonly float directionThreshold = 10;

    bool _isVisible;
    Vector2 _dragStartPos;
    float _hideTimer;
    ShowStatus _showStatus;
    DirectionStatus _directionStatus;
    Vector2 target;
    Action? _closeAction;

    /// <summary>Whether it rests on the screen, so that a tap on it counts.</summary>
    public bool CanOperator => _isVisible && _showStatus == ShowStatus.Idle;

    /// <summary>Slides in. The action runs when the panel has left the screen.</summary>
    public void Init(Action? closeAction)
    {
        _closeAction = closeAction;
        notificationPanel.AnchoredPosition = new Vector2(0, notificationPanel.Size.Y);
        ShowNotification();
    }

    public void ShowNotification()
    {
        _isVisible = true;
        _hideTimer = 0;
        SlideTo(Vector2.Zero);
    }

    /// <summary>Not much further than out of sight, or it would be gone at once.</summary>
    public void HideNotificationY() => Leave(new Vector2(0, notificationPanel.Size.Y * 1.5f));

    public void HideNotificationX()
    {
        var place = notificationPanel.AnchoredPosition;
        var way = notificationPanel.Size.X + Scene.Current.Root.Size.X / 2;
        Leave(place with { X = place.X < 0 ? -way : way });
    }

    void Leave(Vector2 place)
    {
        _isVisible = false;
        SlideTo(place);
    }

    void Back() => SlideTo(Vector2.Zero);

    void SlideTo(Vector2 place)
    {
        _showStatus = ShowStatus.Animation;
        _directionStatus = DirectionStatus.None;
        target = place;
    }

    protected override void OnUpdate()
    {
        if (_showStatus == ShowStatus.Animation)
            Slide();
        else if (CanOperator && autoHideDelay >= 0 && (_hideTimer += Clock.FrameTime) >= autoHideDelay)
            HideNotificationY();
    }

    void Slide()
    {
        var place = Vector2.Lerp(notificationPanel.AnchoredPosition, target, Math.Clamp(slideSpeed * Clock.FrameTime, 0, 1));
        var isThere = Vector2.Distance(place, target) <= 1;
        notificationPanel.AnchoredPosition = isThere ? target : place;
        if (!isThere)
            return;
        _showStatus = ShowStatus.Idle;
        if (!_isVisible)
            _closeAction?.Invoke();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!CanOperator)
            return;
        _dragStartPos = pointer.Position;
        _showStatus = ShowStatus.Dragging;
        _directionStatus = DirectionStatus.None;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (_showStatus != ShowStatus.Dragging)
            return;
        var way = Way(pointer);
        if (_directionStatus == DirectionStatus.None)
        {
            _directionStatus = Math.Abs(way.X) > directionThreshold ? DirectionStatus.Horizontal
                : way.Y > directionThreshold ? DirectionStatus.Vertical : DirectionStatus.None;
        }
        else if (_directionStatus == DirectionStatus.Horizontal)
        {
            notificationPanel.AnchoredPosition = way with { Y = 0 };
            if (Math.Abs(way.X) > dragThresholdX)
                HideNotificationX();
        }
        else
        {
            notificationPanel.AnchoredPosition = new Vector2(0, Math.Max(way.Y, 0));
            if (way.Y > dragThresholdY)
                HideNotificationY();
        }
    }

    /// <summary>How far the pointer has gone, in the panel's own sense of left and right.</summary>
    Vector2 Way(PointerEvent pointer)
    {
        var way = pointer.Position - _dragStartPos;
        return notificationPanel.IsMirrored ? way with { X = -way.X } : way;
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (_showStatus != ShowStatus.Dragging)
            return;
        _hideTimer = 0;
        var way = Way(pointer);
        if (_directionStatus == DirectionStatus.Horizontal && Math.Abs(way.X) > dragThresholdX)
            HideNotificationX();
        else if (_directionStatus == DirectionStatus.Vertical && way.Y > dragThresholdY)
            HideNotificationY();
        else
            Back();
    }
}
