using Vorna.Engine;

namespace Vorna;

/// <summary>On a row that is about somebody, around his head: it looks like the player's own when that is his. The places of a podium have none.</summary>
public sealed class PlayerRow : Component
{
    internal void BelongTo(int player) => GetComponent<Image>()!.Style = player == PlayerData.Inst.id ? "row self" : "row";
}
