using System.Numerics;
using GameHall;
using Vorna;
using Vorna.Engine;

namespace VornaSwagger;

/// <summary>One row of the avatar frames. Cells without a frame keep their place.</summary>
public sealed class FrameGroup : Component
{
    FrameItem[] frames = [];

    protected override void OnCreated() => frames = [.. Node.GetComponentsInChildren<FrameItem>(true)];

    /// <param name="onFrameId">The frame that the player has chosen.</param>
    public void LoadFrame(IReadOnlyList<OrnamentsFaceItem> data, int rowIdx, int onFrameId)
    {
        for (var i = 0; i < frames.Length; i++)
        {
            var frame = data.ElementAtOrDefault(rowIdx * frames.Length + i);
            frames[i].Show(frame, frame?.FId == onFrameId);
            frames[i].Node.Scale = frame == null ? Vector2.Zero : Vector2.One;
        }
    }
}
