using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Lines that take turns in the room of one: each goes up and the next one follows. What is too wide for it runs through.</summary>
public sealed class AutoScrollNameInfo : Component
{
    const float MoveAniDuration = 0.5f;

    [Bind] readonly Node[] scrollItems = [];
    [Bind] readonly ScrollName txtPropName = null!;
    [Bind] readonly ScrollName txtUserName = null!;
    [Bind] readonly HeadInfo headItem = null!;

    /// <summary>Seconds for which each line stays.</summary>
    [Bind] readonly float moveDuration = 2;

    int _focusIdx;
    bool isMoving;

    float Height => Node.Size.Y;

    protected override void OnEnabled()
    {
        if (isMoving)
            Every(moveDuration, moveDuration, Flip);
    }

    protected override void OnDisabled() => Stop();

    /// <param name="isMove">The second line is somebody's.</param>
    public void Load(string propName, string userName, string userAvatar, bool isMove)
    {
        Stop();
        _focusIdx = 0;
        foreach (var (place, line) in scrollItems.Index())
            line.AnchoredPosition = line.AnchoredPosition with { Y = -place * Height };
        txtPropName.Name = Text.Literal(propName);
        isMoving = isMove;
        if (!isMove)
            return;
        txtUserName.Name = Text.Literal(userName);
        headItem.Show(0, userAvatar);
        Every(moveDuration, moveDuration, Flip);
    }

    public void Stop()
    {
        CancelScheduled();
        foreach (var line in scrollItems)
            line.KillTweens(complete: true);
    }

    void Flip()
    {
        var (leaving, coming) = (scrollItems[_focusIdx], scrollItems[_focusIdx = (_focusIdx + 1) % scrollItems.Length]);
        coming.AnchoredPosition = coming.AnchoredPosition with { Y = -Height };
        leaving.TweenAnchorPosYSafe(Height, MoveAniDuration).With(Eases.OutCubic);
        coming.TweenAnchorPosYSafe(0, MoveAniDuration).With(Eases.OutCubic);
    }
}
