using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Goes all ways side by side, only those on which somebody meets others, or one that is named.</summary>
static class Walk
{
    const string WithCompany = "company";

    public static int Run(Arguments arguments)
    {
        if (arguments.Next() is not { } folder)
        {
            Console.Error.WriteLine("walk needs a folder for its pictures");
            return 2;
        }
        Directory.CreateDirectory(folder);
        var name = arguments.Next();
        // Both go on at once in CI, and most of a walk is waiting.
        if (name is null)
            return GoAll(Ways.All, Environment.ProcessorCount * 3 / 4, folder, arguments).GetAwaiter().GetResult();
        if (name == WithCompany)
            return GoAll(Ways.All.Except(Ways.Lonely), Environment.ProcessorCount / 4, folder, arguments).GetAwaiter().GetResult();
        if (Ways.Find(name) is { } way)
            return new Trip(way, folder, arguments).Run();
        Console.Error.WriteLine($"There is no way \"{name}\". These there are: {string.Join(", ", Ways.All)}");
        return 2;
    }

    /// <summary>Those with company begin, since they take longest.</summary>
    static async Task<int> GoAll(IEnumerable<string> ways, int atOnce, string folder, Arguments arguments)
    {
        using var places = new SemaphoreSlim(Math.Max(1, atOnce));
        var results = await Task.WhenAll(ways.OrderBy(static way => Ways.Lonely.Contains(way)).Select(async way =>
        {
            await places.WaitAsync();
            var result = await Start(way, [], folder, arguments);
            places.Release();
            return result;
        }));
        return results.Max();
    }

    /// <summary>Somebody goes a way in a process of his own, because each has one client.</summary>
    public static async Task<int> Start(string way, IEnumerable<string> words, string folder, Arguments arguments, string? server = null, string? language = null)
    {
        var program = Environment.ProcessPath!;
        List<string> line = ["walk", folder, way, .. words];
        if (Path.GetFileNameWithoutExtension(program) == "dotnet")
            line.Insert(0, typeof(Walk).Assembly.Location);
        if (arguments.Size is { } size)
            line.AddRange(["--size", $"{size.Width}x{size.Height}"]);
        if ((language ?? Launch.Language) is { Length: > 0 } spoken)
            line.AddRange(["--lang", spoken]);
        if (server != null)
            line.AddRange(["--server", server]);
        using var process = Process.Start(program, line);
        await process.WaitForExitAsync();
        return process.ExitCode;
    }
}
