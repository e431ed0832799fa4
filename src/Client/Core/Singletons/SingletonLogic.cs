using Vorna.Engine;

namespace Vorna;

/// <summary>A feature's logic, the one object of its class, together with the feature's data.</summary>
public abstract class SingletonLogic<TLogic, TData>
    where TLogic : SingletonLogic<TLogic, TData>, new()
    where TData : new()
{
    static readonly AppStatic<CreatedOnce<TLogic>> instance = new(() => new CreatedOnce<TLogic>(static logic => logic.Init()));

    public static TLogic Inst => instance.Value.Value;

    /// <summary>They belong to the player: when another one logs in, he finds new ones.</summary>
    public TData LogicData { get; protected set; } = default!;

    /// <summary>Creates the data. A feature calls this first, and then registers its handlers.</summary>
    protected virtual void Init()
    {
        LogicData = new TData();
        EventManager.Inst.OnSwitchAccount += () => LogicData = ForNextPlayer(LogicData);
    }

    /// <summary>A feature says here what of the last player's data stays for the next one.</summary>
    protected virtual TData ForNextPlayer(TData last) => new();

    /// <summary>Does nothing; reaching the instance creates it.</summary>
    public void Dummy()
    {
    }
}
