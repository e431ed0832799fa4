namespace Vorna;

public sealed class IapLogic : SingletonTemplate<IapLogic>
{
    /// <summary>Tries again to get what was paid for and never arrived.</summary>
    public void RestoreOrder()
    {
    }
}
