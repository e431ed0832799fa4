using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>What a feature throws costs only the one who asked. It is logged, and fails the test that came across it; a full disk and a broken line are nobody's fault.</summary>
static class Failures
{
    public static void LogFailure(this ILogger log, Exception exception, object what)
    {
        log.LogError(exception, "{What} failed", what);
        if (exception is not IOException)
            Wiring.Fault($"{what} failed: {exception}");
    }
}
