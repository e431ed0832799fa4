using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Goes all ways side by side, only those on which somebody meets others, or one that is named.</summary>
static class Walk
{
    const string WithCompany = "company";

    const int Pair = 2;

    public static int Run(Arguments arguments)
    {
        if (arguments.Next() is not { } folder)
        {
            Console.Error.WriteLine("walk needs a folder for its pictures");
            return 2;
        }
        Directory.CreateDirectory(folder);
        var name = arguments.Next();
        // Both go on at once in CI. Most of a walk is waiting: whoever walks needs a quarter of a processor.
        if (name is null)
            return GoAll([AtHome.Name, .. Ways.All], Environment.ProcessorCount * 9 / 4, folder, arguments).GetAwaiter().GetResult();
        if (name == WithCompany)
            return GoAll(Ways.All.Except(Ways.Lonely), Environment.ProcessorCount * 5 / 4, folder, arguments).GetAwaiter().GetResult();
        if (name == AtHome.Name)
            return AtHome.Spend(folder, arguments).GetAwaiter().GetResult();
        if (Ways.Find(name) is { } way)
            return new Trip(way, folder, arguments).Run();
        Console.Error.WriteLine($"There is no way \"{name}\". These there are: {string.Join(", ", (string[])[AtHome.Name, .. Ways.All])}");
        return 2;
    }

    /// <param name="people">So many are on their way at once.</param>
    static async Task<int> GoAll(IEnumerable<string> ways, int people, string folder, Arguments arguments)
    {
        using var places = new SemaphoreSlim(Math.Max(Pair, people));
        var results = new List<Task<int>>();
        foreach (var way in Ways.LongestFirst(ways))
        {
            var company = Ways.Lonely.Contains(way) ? 1 : Pair;
            for (var person = 0; person < company; person++)
                await places.WaitAsync();
            results.Add(Go(way, company));
        }
        return (await Task.WhenAll(results)).Max();

        async Task<int> Go(string way, int company)
        {
            var result = await Start(way, [], folder, arguments);
            places.Release(company);
            return result;
        }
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
