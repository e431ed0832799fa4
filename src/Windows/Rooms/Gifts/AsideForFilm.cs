using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The sheet from which a great gift was given, and what stands over it, go below the lower edge while the giver looks at it, and come back.</summary>
public sealed class AsideForFilm : Component
{
    /// <summary>What sits on the sheet's upper edge goes with it.</summary>
    const float OnEdge = 120;

    const float Time = 0.25f;

    float? stood;

    protected override void OnEnabled() => Hear(EventManager.Inst.OwnGiftFilm, Move);

    /// <summary>Whoever opens the sheet again sees it where it belongs.</summary>
    protected override void OnDisabled() => stood = null;

    void Move(bool isShown)
    {
        if (isShown == stood.HasValue)
            return;
        // A sheet that is just coming or going gets there first: without its last step it would lie over the room for ever.
        Node.KillTweens(complete: true);
        if (!Node.ActiveInHierarchy)
            return;
        var place = stood ?? Node.AnchoredPosition.Y;
        stood = isShown ? place : null;
        Node.MoveTo(Node.AnchoredPosition with { Y = isShown ? -Node.Size.Y - OnEdge : place }, Time).With(isShown ? Eases.InQuad : Eases.OutCubic);
    }
}
