using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One avatar frame to choose.</summary>
public sealed class FrameItem : Component
{
    public OrnamentsFaceItem? Frame { get; private set; }

    public bool IsOn { get; private set; }

    public void Show(OrnamentsFaceItem? frame, bool isOn) => (Frame, IsOn) = (frame, isOn);
}
