using System.Globalization;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>The server's log: one file, begun anew when it has grown too long, with the one before kept beside it.</summary>
sealed class LogFile(string file, bool alsoToConsole, ServerClock clock) : ILoggerProvider
{
    const long LongestFile = 4 * 1024 * 1024;

    readonly Lock access = new();
    StreamWriter? writer;

    public ILogger CreateLogger(string categoryName) => new Logger(this, categoryName[(categoryName.LastIndexOf('.') + 1)..]);

    public void Dispose()
    {
        lock (access)
            writer?.Dispose();
    }

    void Write(string entry)
    {
        var line = $"{clock.Now.ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {entry}";
        lock (access)
        {
            if (alsoToConsole)
                Console.WriteLine(line);
            try
            {
                Append(line);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A full disk must not end what is being logged.
            }
        }
    }

    void Append(string line)
    {
        if (writer is { BaseStream.Length: > LongestFile } full)
            PutAside(full);
        writer ??= new StreamWriter(file, append: true) { AutoFlush = true };
        writer.WriteLine(line);
    }

    /// <summary>While somebody reads it, or there is no room for its last line, it may stay where it is, and grows on.</summary>
    void PutAside(StreamWriter full)
    {
        writer = null;
        try
        {
            full.Dispose();
            File.Move(file, file + ".old", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
        }
    }

    sealed class Logger(LogFile log, string category) : ILogger
    {
        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

        public bool IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Information;

        public void Log<TState>(LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter)
        {
            if (IsEnabled(logLevel))
                log.Write($"{logLevel} {category}: {formatter(state, exception)}{(exception == null ? "" : $"\n{exception}")}");
        }
    }
}
