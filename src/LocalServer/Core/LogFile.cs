using System.Globalization;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>The server's log: one file, begun anew when it has grown too long, with the one before kept beside it.</summary>
sealed class LogFile(string file, ConsoleLines? console, ServerClock clock) : ILoggerProvider
{
    const long LongestFile = 4 * 1024 * 1024;

    readonly Lock access = new();
    StreamWriter? writer;
    bool isClosed;

    public ILogger CreateLogger(string categoryName) => new Logger(this, categoryName[(categoryName.LastIndexOf('.') + 1)..]);

    public void Dispose()
    {
        lock (access)
        {
            isClosed = true;
            Try(() => writer?.Dispose());
        }
    }

    void Write(string entry)
    {
        var line = $"{clock.Now.ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {entry}";
        lock (access)
        {
            console?.Add(line);
            if (!isClosed)
                Try(() => Append(line));
        }
    }

    /// <summary>A full disk must not end what is being logged, nor somebody who reads the log.</summary>
    static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
        }
    }

    void Append(string line)
    {
        if (writer is { BaseStream.Length: > LongestFile } full)
        {
            // When it can't be put aside, it grows on.
            writer = null;
            Try(full.Dispose);
            Try(() => File.Move(file, file + ".old", overwrite: true));
        }
        writer ??= new StreamWriter(file, append: true) { AutoFlush = true };
        writer.WriteLine(line);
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
