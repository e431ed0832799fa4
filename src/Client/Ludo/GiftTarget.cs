using System.Numerics;

namespace Vorna;

/// <summary>At whom something is to be thrown, and where his button is.</summary>
public readonly record struct GiftTarget(Vector2 Position, int PlayerId, int Seat);
