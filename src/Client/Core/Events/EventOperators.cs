using Vorna.Engine;

namespace Vorna.Lasting;

/// <summary>For whatever lives as long as the program. Windows and widgets hear by <c>Hear</c>, which ends by itself; their project does not import this.</summary>
public static class EventOperators
{
    extension<THandler>(IEvent<THandler> told) where THandler : Delegate
    {
        public void operator +=(THandler? handler) => told.AddListener(handler);

        public void operator -=(THandler? handler) => told.RemoveListener(handler);
    }
}
