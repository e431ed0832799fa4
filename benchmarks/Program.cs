using System.Globalization;
using System.Reflection;
using Vorna.Benchmarks;

if (!Published.IsThis)
    return Published.Run(args);
if (args is ["games", var width])
    return WholeProgram.Play(int.Parse(width, CultureInfo.InvariantCulture));
if (args is ["evening", var size])
    return Evening.Spend(int.Parse(size, CultureInfo.InvariantCulture));

if (args is ["machine"])
{
    for (var i = 0; i < 20; i++) Console.WriteLine(Machine.Slowness());
    return 0;
}
// "short" leaves out what takes minutes; any other word picks the benchmarks that have it in their name.
const int Tries = 3;
const double Clear = 0.7;
var isShort = args.Contains("short");
var word = args.FirstOrDefault(word => word != "short") ?? "";
var overs = 0;
Console.WriteLine($"{"",-68}{"measured",12}{"budget",12}");
foreach (var method in typeof(Stage).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)))
{
    if (method.GetCustomAttribute<BenchmarkAttribute>() is not { } benchmark || benchmark.IsLong && isShort || !benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase))
        continue;

    var lates = 0; var t0 = System.Diagnostics.Stopwatch.GetTimestamp(); var c0 = System.Diagnostics.Process.GetCurrentProcess().TotalProcessorTime; var slow = Machine.Slowness();

    // Where it is close, the median of three decides. What is far below its budget, or takes minutes, is measured once.
    var tries = new List<Figure[]>();
    while (tries.Count < Tries && !(tries.Count == 1 && tries[0].All(figure => benchmark.IsLong ? !figure.IsOver : figure.Value <= figure.Budget * Clear)))
    {
        try
        {
            tries.Add([.. benchmark.Measure(method)]);
        }
        catch (TimeoutException late) when (++lates < Tries)
        {
            Console.WriteLine($"  {benchmark.Name}: {late.Message}; measured again");
        }
    }
    Figure[] median = [.. tries[0].Select((_, place) => tries.Select(figures => figures[place]).OrderBy(static figure => figure.Value).ElementAt(tries.Count / 2))];
    Console.WriteLine($"### {benchmark.Name}: {System.Diagnostics.Stopwatch.GetElapsedTime(t0).TotalSeconds:0.0} s, cpu {(System.Diagnostics.Process.GetCurrentProcess().TotalProcessorTime-c0).TotalSeconds:0.0}, {tries.Count} tries, slowness {slow:0.00} {Machine.Slowness():0.00}");
    foreach (var figure in median)
    {
        Console.WriteLine($"{benchmark.Name + ", " + figure.What,-68}{figure.Value + " " + figure.Unit,12}{figure.Budget + " " + figure.Unit,12}{(figure.IsOver ? "  over" : "")}");
        overs += figure.IsOver ? 1 : 0;
    }
}
if (overs > 0)
    Console.WriteLine($"{overs} over budget");
return overs > 0 ? 1 : 0;
