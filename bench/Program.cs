using System.Reflection;

// Tavoro.Bench NAME... runs the measurements of these classes, "all" runs every one. A measurement is a static class here with a method Run().
var benches = Assembly.GetExecutingAssembly().GetTypes()
    .Select(type => (type.Name, Run: type.GetMethod("Run", BindingFlags.Public | BindingFlags.Static, [])))
    .Where(bench => bench.Run is not null)
    .OrderBy(bench => bench.Name)
    .ToList();
var chosen = benches.Where(bench => args.Any(name => name == "all" || name.Equals(bench.Name, StringComparison.OrdinalIgnoreCase))).ToList();
if (chosen.Count == 0)
{
    Console.WriteLine($"Tavoro.Bench all | {string.Join(" | ", benches.Select(bench => bench.Name))}");
    return 1;
}

foreach (var (name, run) in chosen)
{
    Console.WriteLine(name);
    run!.Invoke(null, null);
}

return 0;
