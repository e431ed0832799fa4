using Vorna.Engine;

namespace Vorna.Ending;

/// <summary>A window that hears by += would hear for ever, also when it is closed: the compiler names the way that ends.</summary>
static class EndlessEvents
{
    extension<THandler>(IEvent<THandler> told) where THandler : Delegate
    {
        [Obsolete("Hear(event, handler) ends by itself when the window or widget goes.", error: true)]
        public void operator +=(THandler? handler) => throw new NotSupportedException();
    }
}
