using System.Globalization;
using System.Text;
using Vorna.Engine;

namespace Vorna;

/// <summary>Copies the log into a file of its own for each run, from a thread of its own.</summary>
public sealed class DebugHelper : Singleton<DebugHelper>
{
    const string Heartbeat = "heart";
    const int WritingPause = 50, MostWaiting = 1000;

    static readonly AppStatic<bool> Inited = new(static () => false);

    readonly Lock lockObject = new();
    readonly Queue<LogItem> LogQueue = new();
    readonly ManualResetEventSlim ending = new();
    readonly AutoResetEvent news = new(false);
    Thread? m_writeThread;
    string path = "";

    protected override void OnCreated()
    {
        if (Inited.Value)
            return;
        Inited.Value = true;
        var now = Device.Clock.GetLocalNow();
        path = string.Create(CultureInfo.InvariantCulture, $"{PersistPathFolder.LogFolder}Log{now:yyyyMMddHHmmss}.txt");
        Guard.Run("log file", () =>
        {
            Directory.CreateDirectory(PersistPathFolder.LogFolder);
            File.AppendAllText(path, string.Create(CultureInfo.InvariantCulture, $"[{Device.ProductName}] - {now:yyyy\\/MM\\/dd HH:mm:ss}\n"));
        });
        Log.Written += Capture;
        m_writeThread = new Thread(WriteLoop) { IsBackground = true, Name = "log" };
        m_writeThread.Start();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_writeThread == null)
            return;
        Log.Written -= Capture;
        ending.Set();
        m_writeThread.Join();
        m_writeThread = null;
        WriteAllLog();
    }

    void Capture(string text, LogType type, string stackTrace)
    {
        if (text.Contains(Heartbeat, StringComparison.OrdinalIgnoreCase))
            return;
        lock (lockObject)
            LogQueue.Enqueue(new LogItem(text, stackTrace, type, Device.Clock.GetLocalNow()));
        news.Set();
    }

    void WriteLoop()
    {
        WaitHandle[] signs = [news, ending.WaitHandle];
        while (WaitHandle.WaitAny(signs) == 0 && !ending.Wait(WritingPause))
            WriteAllLog();
    }

    /// <summary>What cannot be written stays in the queue: the newest lines, since a disk can be full for a whole evening.</summary>
    void WriteAllLog()
    {
        lock (lockObject)
        {
            if (LogQueue.Count == 0)
                return;
            var lines = new StringBuilder();
            foreach (var item in LogQueue)
                lines.Append(item.Line).Append('\n');
            try
            {
                File.AppendAllText(path, lines.ToString());
                LogQueue.Clear();
            }
            catch (Exception x) when (x is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"WriteLogs IOException:{x.Message}");
                while (LogQueue.Count > MostWaiting)
                    LogQueue.Dequeue();
            }
        }
    }

    readonly record struct LogItem(string messageString, string stackTrace, LogType logType, DateTimeOffset time)
    {
        public string Line => string.Create(CultureInfo.InvariantCulture, $"{time:HH:mm:ss.ff}-[{logType}]{messageString}{(IsFailure ? "==>" + stackTrace : "")}");

        bool IsFailure => logType is LogType.Error or LogType.Assert or LogType.Exception;
    }
}
