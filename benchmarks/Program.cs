using System.Globalization;
using System.Reflection;
using Vorna.Benchmarks;

if (!Published.IsThis)
    return Published.Run(args);
if (args is ["games", var width])
    return WholeProgram.Play(int.Parse(width, CultureInfo.InvariantCulture));

// "short" leaves out what takes minutes; any other word picks the benchmarks that have it in their name.
const int Tries = 5;
var isShort = args.Contains("short");
var word = args.FirstOrDefault(word => word != "short") ?? "";
var overs = 0;
Console.WriteLine($"{"",-68}{"measured",12}{"budget",12}");
foreach (var method in typeof(Stage).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)))
{
    if (method.GetCustomAttribute<BenchmarkAttribute>() is not { } benchmark || benchmark.IsLong && isShort || !benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase))
        continue;

    // Other programs disturb a measurement, but never make it better.
    Figure[] best = [];
    for (var tries = 1; tries <= Tries && (best.Length == 0 || best.Any(figure => figure.IsOver)); tries++)
    {
        if (best.Length > 0)
            Console.WriteLine($"  {benchmark.Name}: {string.Join(", ", best.Where(figure => figure.IsOver).Select(figure => $"{figure.What} {figure.Value} {figure.Unit}"))}; measured again");
        try
        {
            var now = benchmark.Measure(method).ToArray();
            best = best.Length == 0 ? now : [.. best.Zip(now, (before, now) => now.Value < before.Value ? now : before)];
        }
        catch (TimeoutException late) when (tries < Tries)
        {
            Console.WriteLine($"  {benchmark.Name}: {late.Message}; measured again");
        }
    }
    foreach (var figure in best)
    {
        Console.WriteLine($"{benchmark.Name + ", " + figure.What,-68}{figure.Value + " " + figure.Unit,12}{figure.Budget + " " + figure.Unit,12}{(figure.IsOver ? "  over" : "")}");
        overs += figure.IsOver ? 1 : 0;
    }
}
if (overs > 0)
    Console.WriteLine($"{overs} over budget");
return overs > 0 ? 1 : 0;
