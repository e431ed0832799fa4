using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>What a feature throws costs only the one who asked. It is logged, and fails the test that came across it; a full disk and a broken line are nobody's fault.</summary>
static class Failures
{
    extension(Exception exception)
    {
        /// <summary>Whether there was no room for what was to be written, in the database or in a file.</summary>
        public bool IsFullDisk
        {
            get
            {
                const int noSpace = 28, windowsDiskFull = unchecked((int)0x80070070), windowsHandleDiskFull = unchecked((int)0x80070027);
                return exception is DiskFullException { IsHeld: false } or IOException { HResult: noSpace or windowsDiskFull or windowsHandleDiskFull };
            }
        }
    }

    public static void LogFailure(this ILogger log, Exception exception, object what)
    {
        log.LogError(exception, "{What} failed", what);
        if (exception is not IOException)
            Wiring.Fault($"{what} failed: {exception}");
    }
}
