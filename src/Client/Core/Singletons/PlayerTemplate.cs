namespace Vorna;

/// <summary>A plain object of which each player has his own: another one who logs in finds a new one.</summary>
public abstract class PlayerTemplate<T> where T : PlayerTemplate<T>, new()
{
    static readonly OfPlayer<T> instance = new(static _ => new T());

    public static T Inst => instance.Value;
}
