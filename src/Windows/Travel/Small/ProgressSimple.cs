using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A bar that is as long as the progress it shows. Where there is none, there is no bar.</summary>
public sealed class ProgressSimple : Component
{
    [Bind] readonly Image target = null!;
    [Bind] readonly float startProgress;
    [Bind] readonly float minLength;
    [Bind] readonly float maxLength;

    float _progress = -1;

    protected override void OnCreated()
    {
        if (_progress < 0)
            SetProgress(startProgress);
    }

    public void SetProgress(float progress)
    {
        _progress = progress;
        var shown = Math.Clamp(progress, 0, 1);
        target.Node.SetActive(shown != 0);
        target.Node.Size = new Vector2(minLength + shown * (maxLength - minLength), target.Node.Size.Y);
    }
}
