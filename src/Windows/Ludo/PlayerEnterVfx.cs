using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The entrance of a player at the start of a game.</summary>
public sealed class PlayerEnterVfx : Component
{
    /// <summary>Entrances come with the skins of the store, which are still to come: the head is there at once.</summary>
    public void Display(PlayerShowInfo info, Action finished) => finished();
}
