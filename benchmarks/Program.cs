using Vorna.Benchmarks;

if (!Published.IsThis)
    return Published.Run(args);

// Without words everything is measured; a word like "list" picks what has it in its name.
var chosen = args.Length == 0 ? "" : args[0];
Console.WriteLine($"{"",-44}{"measured",12}{"budget",12}");
foreach (var (name, budget, unit, measure) in Budgets.All)
{
    if (!name.Contains(chosen, StringComparison.OrdinalIgnoreCase))
        continue;
    var value = measure();
    Console.WriteLine($"{name,-44}{value + " " + unit,12}{budget + " " + unit,12}{(value > budget ? "  over" : "")}");
}
return 0;
