using ChessGame;

namespace Vorna.LocalServer.Ludo;

// The magic things that lie on the board in some rooms, and what they do for whoever takes them.
public sealed partial class Game
{
    const int CloakLength = 3;
    const int FlightLength = 12, SupplyLength = 6;

    readonly Dictionary<Cell, Prop> props = [];
    readonly List<(Piece, Buff)> endedProtections = [];

    public IReadOnlyDictionary<Cell, Prop> Props => props;

    /// <summary>Where things of an event lie, which are no part of the game.</summary>
    public HashSet<Cell> Extras { get; } = [];

    /// <summary>Every protected piece with what protects it.</summary>
    public IEnumerable<(Piece Piece, Buff Buff)> Protections => Players.SelectMany(player => player.Pieces).SelectMany(ProtectionsOf);

    static IEnumerable<(Piece, Buff)> ProtectionsOf(Piece piece)
    {
        if (piece.CloakedTurns > 0)
            yield return (piece, Buff.BuffInvisibleCloak);
        if (piece.HasShield)
            yield return (piece, Buff.BuffSafeGridShield);
    }

    /// <summary>The protections that have ended since the last call while their pieces stayed where they are.</summary>
    public IReadOnlyList<(Piece Piece, Buff Buff)> TakeEndedProtections()
    {
        var ended = endedProtections.ToArray();
        endedProtections.Clear();
        return ended;
    }

    /// <summary>Lays a thing on a cell, in place of what lay there.</summary>
    public void Lay(Prop prop, Cell cell) => props[cell] = prop;

    /// <summary>Things lie where pieces can be captured and none stands, and never side by side.</summary>
    void LayProps()
    {
        while (props.Count < Rules.PropsOnBoard)
            Lay(dice.Pick(Rules.PropKinds), dice.Pick([.. Cell.Ring.Where(cell => HasRoom(cell) && !props.Keys.Any(cell.IsBeside))]));
    }

    /// <summary>Pieces can come to rest on what belongs to an event, but no second thing lies there.</summary>
    public bool HasRoom(Cell cell) => !cell.IsSafe && IsFree(cell) && !Extras.Contains(cell);

    bool IsFree(Cell cell) => piecesOnRing[cell.RingIndex] == 0 && !props.ContainsKey(cell) && !IsKeptForPortals(cell);

    bool IsKeptForPortals(Cell cell) => Rules.Rounds > 0 && Players.Any(player => cell == Cell.PortalOf(player.Colour) || cell == Cell.ExitOf(player.Colour));

    Prop? TakeProp(Piece piece)
    {
        if (!props.Remove(piece.Cell, out var prop))
            return null;
        switch (prop)
        {
            case Prop.PropDoublleDice:
                Current.GoldenDice++;
                break;
            case Prop.PropRocket:
                Carry(piece, FlightLength, flies: true);
                break;
            case Prop.PropGankRocketChest:
                Carry(piece, SupplyLength, flies: false);
                break;
            case Prop.PropInvisibleCloak:
                piece.CloakedTurns = CloakLength;
                break;
            case Prop.PropSafeGridShield:
                piece.HasShield = true;
                break;
        }
        LayProps();
        return prop;
    }

    /// <summary>
    /// To the furthest free cell, but never past the gate of the own column. A rocket flies over everything, and nobody stays hidden on it; whoever has found a chest walks.
    /// </summary>
    void Carry(Piece piece, int length, bool flies)
    {
        var gate = new Cell(piece.Colour, 0);
        var (cell, landing) = (piece.Cell, piece.Cell);
        for (var step = 0; step < length && cell != gate; step++)
        {
            cell = cell.Next(piece.Colour, columnOpen: true);
            if (!flies && IsBlocked(cell))
                break;
            if (IsFree(cell))
                landing = cell;
        }
        if (landing == piece.Cell)
            return;
        Put(piece, landing);
        EndCloak(piece);
    }

    void EndCloak(Piece piece)
    {
        if (piece.CloakedTurns == 0)
            return;
        piece.CloakedTurns = 0;
        endedProtections.Add((piece, Buff.BuffInvisibleCloak));
    }

    bool SpendGoldenDice()
    {
        if (Current.GoldenDice == 0)
            return false;
        Current.GoldenDice--;
        return true;
    }

    /// <summary>A shield holds one attack off; whoever is invisible is not even noticed.</summary>
    void SpendProtection(Piece attacked)
    {
        if (attacked.CloakedTurns > 0)
            return;
        attacked.HasShield = false;
        endedProtections.Add((attacked, Buff.BuffSafeGridShield));
    }

    void AgeCloaks()
    {
        foreach (var piece in Current.Pieces.Where(piece => piece.CloakedTurns > 0))
        {
            if (piece.CloakedTurns == 1)
                EndCloak(piece);
            else
                piece.CloakedTurns--;
        }
    }
}
