namespace Vorna.Engine;

/// <summary>Something that tells of itself. Components listen with <c>Hear</c>, which also ends it.</summary>
public interface IEvent<THandler> where THandler : Delegate
{
    void AddListener(THandler? handler);

    void RemoveListener(THandler? handler);
}
