using Vorna;

namespace PelmarStore;

/// <summary>A page of the shop.</summary>
public abstract class StoreNodeBase : BaseBehaviour
{
    /// <param name="type">Which part of the page is shown; −1 keeps the one that is.</param>
    public virtual void Display(object type)
    {
    }
}
