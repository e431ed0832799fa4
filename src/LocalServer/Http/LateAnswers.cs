using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>
/// For tests: on a bad line an answer can come later than those to questions that were asked after it. With a seed some of all answers do, each time the same ones;
/// <see cref="Hold"/> keeps back those of one path.
/// </summary>
[Service]
public sealed class LateAnswers(ServerOptions options)
{
    /// <summary>One of so many is late, by so many milliseconds at most. Most others take one or two.</summary>
    const int OneOf = 4, MostDelay = 60;

    readonly ConcurrentDictionary<string, int> asked = [];
    readonly ConcurrentDictionary<string, TaskCompletionSource> held = [];
    int waiting;

    /// <summary>So many answers are written and held back.</summary>
    public int Waiting => waiting;

    /// <summary>Answers of this path are sent only once it is released.</summary>
    public void Hold(string path) => held[path] = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public void Release(string path)
    {
        if (held.TryRemove(path, out var gate))
            gate.SetResult();
    }

    public async Task Send(HttpContext http, Func<HttpContext, Task> answer)
    {
        if (options.Late == null && held.IsEmpty)
        {
            await answer(http);
            return;
        }
        var line = http.Response.Body;
        using var written = new MemoryStream();
        http.Response.Body = written;
        await answer(http);
        await Wait(http.Request.Path.ToString());
        http.Response.Body = line;
        written.Position = 0;
        await written.CopyToAsync(line, http.RequestAborted);
    }

    async Task Keep(Task gate)
    {
        Interlocked.Increment(ref waiting);
        await gate;
        Interlocked.Decrement(ref waiting);
    }

    /// <summary>Of a path, or of a line on which everything stays in its order.</summary>
    public Task Wait(string name)
    {
        if (held.TryGetValue(name, out var gate))
            return Keep(gate.Task);
        if (options.Late is not { } seed)
            return Task.CompletedTask;
        var lot = new Random(name.Aggregate(seed + 7919 * asked.AddOrUpdate(name, 1, static (_, count) => count + 1), static (sum, letter) => unchecked(sum * 31 + letter)));
        return lot.Next(OneOf) == 0 ? Task.Delay(lot.Next(MostDelay)) : Task.CompletedTask;
    }
}
