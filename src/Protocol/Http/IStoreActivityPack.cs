namespace Vorna;

/// <summary>A pack on the store's page of events, ordered by its priorities.</summary>
public interface IStoreActivityPack
{
    int GetPriority();
    bool CheckIsActive();
    int GetSecondPriority();
    long GetPackId();
}
