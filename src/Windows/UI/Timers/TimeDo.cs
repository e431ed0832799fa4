/*
 * Runs a small timer inside OnUpdate: idle frames look for a reason to start, playing frames add
 * up time until it exceeds the limit. Then the node is hidden or destroyed and the listener told.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>Hides or destroys its node some time after it was started.</summary>
public sealed class TimeDo : Component
{
    public enum Type
    {
        Enable = 0,
        MouseUp = 1,
        Manual = 2,
    }

    public enum Todo
    {
        SetActive = 0,
        Destroy = 1,
    }

    [Bind] readonly float time = 1;
    [Bind] readonly Type startType;
    [Bind] readonly Todo todo;

    float timer;
    bool isPlaying;
    bool wasDown;

    public Action? OnTimeDoFinished { get; set; }

    /// <summary>Starts the time.</summary>
    public bool manualBool { get; set; }

    protected override void OnEnabled()
    {
        if (startType == Type.Enable)
            Start();
    }

    void Start()
    {
        timer = 0;
        isPlaying = true;
    }

    /// <summary>Gives it the whole time again.</summary>
    public void ResetTime() => timer = 0;

    public void Clear()
    {
        isPlaying = false;
        timer = 0;
    }

    protected override void OnUpdate()
    {
        // Compares with the last frame, so it must come before wasDown is overwritten; true only
        // in the frame of the release.
        var released = wasDown && !Pointer.IsDown;
        wasDown = Pointer.IsDown;
        if (!isPlaying)
        {
            // The flag starts the timer whatever startType says; a release counts only for
            // MouseUp.
            if (manualBool || startType == Type.MouseUp && released)
                Start();
            manualBool = false;
            return;
        }
        timer += Clock.FrameTime;
        if (timer <= time)
            return;
        // Idle again before the node goes, so that a start made by the listener is not wiped out.
        Clear();
        if (todo == Todo.SetActive)
            Node.SetActive(false);
        else
            Node.Destroy();
        OnTimeDoFinished?.Invoke();
    }
}
