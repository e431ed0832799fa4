using Vorna.Engine;

namespace Vorna;

/// <summary>A value that belongs to the player: another one who logs in finds it new, as he does the data of a <see cref="SingletonLogic{TLogic,TData}"/>.</summary>
public sealed class OfPlayer<T>
{
    readonly AppStatic<T> current;

    /// <param name="begin">Gets what the last player had, if there was one, and says what of it stays.</param>
    public OfPlayer(Func<T?, T> begin) => current = new(() =>
    {
        EventManager.Inst.OnSwitchAccount += () => Value = begin(Value);
        return begin(default);
    });

    public T Value
    {
        get => current.Value;
        set => current.Value = value;
    }
}
