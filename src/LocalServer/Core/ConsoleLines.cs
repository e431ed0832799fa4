using System.Threading.Channels;

namespace Vorna.LocalServer;

/// <summary>
/// What the server says on its console. A console can stand still: on Windows while somebody marks text in it, elsewhere while what reads it has no time.
/// Nobody who plays waits for that.
/// </summary>
sealed class ConsoleLines : IAsyncDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    /// <summary>What finds no room any more stands in the log all the same.</summary>
    readonly Channel<string> waiting = Channel.CreateBounded<string>(new BoundedChannelOptions(1000) { FullMode = BoundedChannelFullMode.DropWrite });
    readonly Task writing;

    public ConsoleLines() => writing = Task.Run(Write);

    public void Add(string line) => waiting.Writer.TryWrite(line);

    async Task Write()
    {
        await foreach (var line in waiting.Reader.ReadAllAsync())
        {
            try
            {
                Console.WriteLine(line);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // What the console shows can go to a disk that is full.
            }
        }
    }

    /// <summary>The last lines are still said, unless the console stands still.</summary>
    public async ValueTask DisposeAsync()
    {
        waiting.Writer.Complete();
        await Task.WhenAny(writing, Task.Delay(patience));
    }
}
