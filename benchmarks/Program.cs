using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Vorna.Benchmarks;

if (!Published.IsThis)
    return Published.Run(args);
if (args is ["first"])
    return FirstScreens.Visit();
if (args is ["rest"])
    return WholeProgram.Rest();
if (args is ["games", var width])
    return WholeProgram.Play(int.Parse(width, CultureInfo.InvariantCulture));
if (args is ["evening", var size])
    return Evening.Spend(int.Parse(size, CultureInfo.InvariantCulture));

// "short" leaves out what takes minutes; any other word picks the benchmarks that have it in their name, "=word" the one of that name.
const int Tries = 3, CoresOfOne = 2;
const string Over = "  over", Claims = "claims:";
var isShort = args.Contains("short");
if (isShort && args.Length == 1 && Environment.ProcessorCount / CoresOfOne is > 1 and var places)
    return SideBySide(places);
var claims = args.FirstOrDefault(static word => word.StartsWith(Claims, StringComparison.Ordinal))?[Claims.Length..];
var word = args.FirstOrDefault(static word => word != "short" && !word.StartsWith(Claims, StringComparison.Ordinal)) ?? "";
var wanted = Everything()
    .Where(found => !(found.Benchmark.IsLong && isShort) && (word.StartsWith('=') ? found.Benchmark.Name == word[1..] : found.Benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
    .OrderByDescending(static found => found.Benchmark is LeftOpenAttribute or RestingAttribute)
    .Where((_, place) => claims == null || IsFree(Path.Combine(claims, $"{place}")));

if (claims == null)
    TellPace();
// Code that runs for the first time is slow, whichever benchmark comes first.
using (var stage = new Stage())
    stage.EnterGame("hall");
var overs = 0;
foreach (var (method, benchmark) in wanted)
{
    var tries = new List<Figure[]>();
    var begun = Stopwatch.GetTimestamp();
    try
    {
        // Only what is over is measured again: then the median of three decides.
        while (tries.Count == 0 || tries.Count < Tries && Array.Exists(tries[0], static figure => figure.IsOver))
            tries.Add(Measure(method, benchmark));
    }
    catch (Exception x)
    {
        Console.WriteLine(x);
        Console.WriteLine($"{benchmark.Name}, broke off{Over}");
        overs++;
        continue;
    }
    foreach (var place in Enumerable.Range(0, tries[0].Length))
    {
        var figure = tries.Select(figures => figures[place]).OrderBy(static figure => figure.Value).ElementAt(tries.Count / 2);
        Console.WriteLine(FormattableString.Invariant($"{benchmark.Name + ", " + figure.What,-68}{figure.Value + " " + figure.Unit,12}{"of " + figure.Budget,9}{(figure.IsOver ? Over : "")}"));
        overs += figure.IsOver ? 1 : 0;
    }
    if (Environment.GetEnvironmentVariable("VORNA_TIMES") != null)
        Console.WriteLine(FormattableString.Invariant($"{benchmark.Name} took {Stopwatch.GetElapsedTime(begun).TotalSeconds:0.0} s"));
}
return overs > 0 ? 1 : 0;

static void TellPace() =>
    Console.WriteLine(FormattableString.Invariant($"Everything takes {Machine.Slowness():0.00} times as long here as on the machine of the budgets, for which times are reckoned."));

// A machine that is busy for a while is slow for a while, so its pace is measured before and after.
static Figure[] Measure(MethodInfo method, BenchmarkAttribute benchmark)
{
    for (var late = 1; ; late++)
    {
        try
        {
            var before = Machine.Slowness();
            Figure[] figures = [.. benchmark.Measure(method)];
            var slowness = (before + Machine.Slowness()) / 2;
            return [.. figures.Select(figure => figure.Reckoned(slowness))];
        }
        catch (TimeoutException x) when (late < Tries)
        {
            Console.WriteLine($"  {benchmark.Name}: {x.Message}; measured again");
        }
    }
}

// What processors work is counted, not what time it takes, so several can be measured at once. Still they share caches and memory: whatever is over
// beside others is measured once more with the machine for itself, and that decides.
static int SideBySide(int places)
{
    TellPace();
    var lines = new ConcurrentBag<string>();
    var claims = Directory.CreateTempSubdirectory("claims");
    var parts = Enumerable.Range(0, places).Select(_ => Start(lines, "short", Claims + claims.FullName)).ToList();
    parts.ForEach(static part => part.WaitForExit());
    claims.Delete(recursive: true);
    var result = parts.Max(static part => part.ExitCode);
    var overs = lines.Where(static line => line.EndsWith(Over, StringComparison.Ordinal)).ToList();
    // Another code says that a part itself has broken off, which no second measurement makes good.
    if (result == 1)
    {
        lines.Clear();
        Console.WriteLine("With the machine for itself:");
        result = Everything().Where(found => overs.Exists(line => line.StartsWith(found.Benchmark.Name + ", ", StringComparison.Ordinal))).Max(found =>
        {
            using var part = Start(lines, "short", "=" + found.Benchmark.Name);
            part.WaitForExit();
            return part.ExitCode;
        });
    }
    Console.WriteLine(result == 0 ? "All budgets hold." : "Over their budget:");
    foreach (var line in result == 0 ? [] : lines.Where(static line => line.EndsWith(Over, StringComparison.Ordinal)))
        Console.WriteLine(line);
    return result;
}

// Whoever has time takes the next one.
static bool IsFree(string claim)
{
    try
    {
        using var mine = File.Open(claim, FileMode.CreateNew);
        return true;
    }
    catch (IOException) when (File.Exists(claim))
    {
        return false;
    }
}

static Process Start(ConcurrentBag<string> lines, params string[] args)
{
    var part = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Benchmarks.dll"), .. args]) { RedirectStandardOutput = true })!;
    part.OutputDataReceived += (_, said) =>
    {
        if (said.Data == null)
            return;
        lines.Add(said.Data);
        Console.WriteLine(said.Data);
    };
    part.BeginOutputReadLine();
    return part;
}

static IEnumerable<(MethodInfo Method, BenchmarkAttribute Benchmark)> Everything() => typeof(Stage).Assembly.GetTypes()
    .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
    .Select(static method => (method, method.GetCustomAttribute<BenchmarkAttribute>()!))
    .Where(static found => found.Item2 != null);
